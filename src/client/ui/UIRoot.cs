using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Names the layers that everything else attaches its panels to. It sits on the root of the whole
/// interface, which stays as long as the game runs.
/// </summary>
[ScriptVisible]
public class UIRoot : Component
{
    // Out of the way of the scene's own models.
    private static readonly Vector3 _place = new(-220, 0, 0);

    private CanvasScaleTool? _canvasScaleTool;
    private bool _wasFullScreen;

    /// <summary>Sees the scene.</summary>
    public Camera? mainCamera { get; set; }

    public Camera? UICamera { get; set; }

    public SceneObject? loadingPanel { get; set; }

    public SceneObject? messagePanel { get; set; }

    /// <summary>Carries the loader that shows nothing.</summary>
    public SceneObject? loaderNoPanel { get; set; }

    public Text? versionLable { get; set; }

    /// <summary>Parent of the health bars.</summary>
    public Transform? HeroHeadRoot { get; set; }

    public Transform? bgCanvas { get; set; }

    /// <summary>What the player drags is shown here.</summary>
    public Canvas? moveCanvas { get; set; }

    public Transform? LoadingCanvas { get; set; }

    public Canvas? mainCanvas { get; set; }

    /// <summary>Parent of ordinary panels.</summary>
    public Transform? normalRoot { get; set; }

    /// <summary>Parent of tips and questions.</summary>
    public Transform? tipsRoot { get; set; }

    /// <summary>Parent of what lies above all else.</summary>
    public Transform? top { get; set; }

    /// <summary>Whether the screen is narrower than 16:9.</summary>
    public bool isPad => _canvasScaleTool is { matchWidthOrHeight: 0 };

    /// <summary>A layer by the number that the scripts know it by.</summary>
    public SceneObject? GetUIRoot(int rootType) => rootType switch
    {
        2 => normalRoot?.Object,
        3 => tipsRoot?.Object,
        4 => bgCanvas?.Object,
        5 => top?.Object,
        _ => null,
    };

    protected override void OnCreated()
    {
        var common = BindlerCommon.instance;
        (common.uiRoot, common.mainCamera, common.uiCamera) = (this, mainCamera, UICamera);
        FrameworkCommon.messagePanel = messagePanel;
    }

    protected override void OnStart()
    {
        Transform.Position = _place;
        if (bgCanvas.Exists()) bgCanvas.Position = _place;
        _canvasScaleTool = Object.Get<CanvasScaleTool>();
    }

    protected override void OnFrame(float seconds)
    {
        var isResized = _canvasScaleTool.Exists() && _canvasScaleTool.checkCanvas();
        if (isResized) CanvasScaleTool.calculateAll(Device.Current.ScreenSize);
        if (!isResized && Window.IsFullScreen == _wasFullScreen) return;
        _wasFullScreen = Window.IsFullScreen;
        Facade.instance.dispatch(SystemEventType.SCREEN_CHANGED, toLua: true);
    }
}
