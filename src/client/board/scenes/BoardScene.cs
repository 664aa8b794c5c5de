using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shows a player's board, as it was loaded, and looks at it with the board's own camera.</summary>
public abstract class BoardScene(CopyMediator mediator)
{
    private CameraPositionSetter? _view;

    public SceneObject? rootObject { get; private set; }

    public CopySceneBindler? bindler { get; private set; }

    protected CopyMediator _mediator { get; } = mediator;

    protected ISceneData? _sceneData { get; private set; }

    /// <summary>False when the board lacks something.</summary>
    protected bool showBoard(object? value)
    {
        _sceneData = value as ISceneData;
        rootObject?.SetActive(false);
        if (_sceneData == null)
        {
            Log.Error("No board is known that could be shown");
            return false;
        }

        var resId = _sceneData.getMapsResId();
        rootObject = _mediator.getSceneObjectByResId(resId);
        rootObject.Transform.Position = Vector3.Zero;
        rootObject.SetActive(true);
        bindler = rootObject.Get<CopySceneBindler>();
        if (bindler == null)
        {
            Log.Error($"场景资源没挂载CopySceneBindler脚本，场景资源的名字:{resId}");
            return false;
        }

        bindler.initScene();
        _view = rootObject.GetInChildren<CameraPositionSetter>(includesInactive: true);
        if (_view == null)
        {
            Log.Error($"场景资源没挂载相机位置设置脚本，场景资源的名字:{resId}");
            return false;
        }

        _view.setCameraPosition();
        moveCamera();
        return true;
    }

    /// <summary>Goes close to a fight, or back to where all is seen, as the player has it now.</summary>
    internal void moveCamera() => _view?.comeClose(_mediator.watchesClosely);

    protected void hideBoard() => rootObject?.SetActive(false);
}
