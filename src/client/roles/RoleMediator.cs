using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Keeps the models of heroes that left the board, so that the next hero of the same kind takes one instead of
/// a new copy. The end of a fight empties it.
/// </summary>
public class RoleMediator : Mediator
{
    public const string NAME = "RoleMediator";

    // The name that a copy gets behind the one of its template.
    private const string CopyMark = "(Clone)";

    private readonly List<SceneObject> _roleResourcies = [];

    public RoleMediator() : base(NAME)
    {
    }

    public override void onRegister()
    {
        listen(FightEventType.ON_EXIT_FIGHT, cleanRoleResourcies);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, cleanRoleResourcies);
    }

    /// <summary>Takes out the model that has waited longest; none when there is none of this id.</summary>
    public SceneObject? getHaveRoleRes(string resId)
    {
        // Those that hung in a scene are gone with it.
        _roleResourcies.RemoveAll(static model => !model.Exists());
        var found = _roleResourcies.Find(model => model.Name == resId || model.Name == resId + CopyMark);
        if (found != null) _roleResourcies.Remove(found);
        return found;
    }

    /// <summary>The same, or else a copy of the loaded template.</summary>
    public SceneObject? getRoleResource(string resId) =>
        getHaveRoleRes(resId) ?? (getAssetById(resId) as Template)?.Create(null, resId);

    public void reciveRoleResource(SceneObject go)
    {
        go.SetActive(false);
        _roleResourcies.Add(go);
        Log.Info($"===== 资源加入对象池中{go.Name}{_roleResourcies.Count}");
    }

    public void cleanRoleResourcies()
    {
        for (var i = 0; i < _roleResourcies.Count; i++)
        {
            Log.Info($"===== 销毁 {i}");
            _roleResourcies[i].Destroy();
        }

        _roleResourcies.Clear();
    }
}
