/*
 * Shows one hero model by its id: show wakes the model it already holds, else takes a waiting one
 * from the RoleMediator's pool, else loads the template. The last two meet in take, which reads
 * the server id, parent and position, so these have to be set before the model arrives. The
 * entrance clip then leads to idling through onAnimationComplete. At the end reset gives the model
 * back to the pool, and destory forgets the parent as well.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A hero's model beside the widgets of a screen, for the scripts; the hall and its rooms show finer ones by themselves.</summary>
[ScriptVisible]
public sealed class StoreRole
{
    private const int InterfaceLayer = 5;

    private readonly RoleAction _action = new();
    private string _modelId = "";
    private Transform? _parent;
    private Vector3 _position;
    private RoleBindler? _bindler;
    private uint? _waitingEffect;

    public string roleModelId
    {
        set => _modelId = value;
    }

    public uint index { get; set; }

    public uint serverId { get; set; }

    public uint configId { get; set; }

    public uint star { get; set; }

    /// <summary>Drawn with the interface, not with the heroes of the board.</summary>
    public bool isUI { get; set; } = true;

    public SceneObject? rootObject => _bindler.Exists() ? _bindler.Object : null;

    private static RoleMediator pool => GameFacade.instance.retrieve<RoleMediator>();

    public void show(bool isShowUI)
    {
        isUI = isShowUI;
        if (rootObject != null) bindlerShow();
        else if (pool.getRoleResource(_modelId) is { } waiting) take(waiting);
        else load();
    }

    public void setPosition(Vector3 rolePos)
    {
        // Only kept here: take applies it when a model arrives under a parent.
        _position = rolePos;
    }

    public void setParent(Transform t)
    {
        _parent = t;
        rootObject?.Transform.SetParent(t, keepsWorldPose: false);
    }

    /// <summary>Before there is a model the effect waits.</summary>
    public void playEffect(uint id)
    {
        // One effect can wait; a second call before the model comes replaces the first.
        if (rootObject is { } model) EffectManager.instance.play(id, model.Transform, null, null);
        else _waitingEffect = id;
    }

    /// <summary>Scripts call it; there is nothing to see.</summary>
    public void showUpgradeEffect()
    {
    }

    public void onClickRole() => _action.startAction("win", loop: false, onAnimationComplete);

    /// <summary>Stands again after a clip.</summary>
    public void onAnimationComplete(string clip) => _action.idle();

    public void death() => _action.death();

    public void hide() => _bindler?.hide();

    public void reset()
    {
        if (rootObject is { } model)
        {
            // The layer goes back before the pool gets the model, or its next user would find it
            // still among the interface.
            setLayer(model, RoleBindler.RoleLayer);
            _action.destory();
            pool.reciveRoleResource(model);
        }

        (_bindler, _modelId, _position) = (null, "", Vector3.Zero);
    }

    public void destory()
    {
        reset();
        _parent = null;
    }

    private void load()
    {
        // The id may change while loading, so the answer counts only if this one is still wanted
        // and no other load has brought a model meanwhile.
        var wanted = _modelId;
        Mediator.loadResourceByIds(_ =>
        {
            if (wanted == _modelId && rootObject == null && Mediator.getAssetById(wanted) is Template template) take(template.Create(null, wanted));
        }, LoadPanelType.NONE, 0, wanted);
    }

    private void take(SceneObject model)
    {
        _bindler = model.GetOrAdd<RoleBindler>();
        _bindler.serverId = serverId;
        // The box reaches from the feet to 3 units up (1.5 ± 1.5). A model that has a collider
        // keeps its own.
        if (model.Get<BoxCollider>() == null) model.Add(new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(2.5f, 3, 2.5f) });
        _action.setAnimatorPlayer(_bindler.animatorPlayer);
        // Without a parent the model is only held, and a later show makes it appear.
        if (_parent.Exists())
        {
            model.Transform.SetParent(_parent, keepsWorldPose: false);
            (model.Transform.LocalPosition, model.Transform.LocalScale) = (_position, Vector3.One);
            model.Transform.LocalEulerAngles = new Vector3(0, Role.FacingPlayer, 0);
            bindlerShow();
        }

        if (_waitingEffect is not { } effect) return;
        // Emptied first; the model exists by now, so playEffect plays it instead of storing it
        // again.
        _waitingEffect = null;
        playEffect(effect);
    }

    private void bindlerShow()
    {
        _bindler!.show();
        _bindler.recoveryOriginShader();
        setLayer(_bindler.Object, isUI ? InterfaceLayer : RoleBindler.RoleLayer);
        _action.startAction("born", loop: false, onAnimationComplete);
    }

    private static void setLayer(SceneObject model, int layer)
    {
        // A layer belongs to a single object, so hidden parts need it too, for when they are
        // switched on.
        foreach (var part in model.GetAllInChildren<Transform>(includesInactive: true)) part.Object.Layer = layer;
    }
}
