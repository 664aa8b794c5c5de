using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Starts the shell from the scene "Main". The scene gives the settings, above all which objects
/// survive a change of scene and a restart: this component's own object must be one of them.
/// </summary>
public sealed class Launch : Component
{
    private static readonly Singleton<Launch> m_instance = new();

    private ApplicationState? _applicationState;

    public static Launch? instance => m_instance.Current.OrNull();

    /// <summary>The login shows a list of servers from this machine instead of asking for one.</summary>
    public bool isLocalServerGroup
    {
        get => FrameworkCommon.isLocalServerGroup;
        set => FrameworkCommon.isLocalServerGroup = value;
    }

    /// <summary>Loose assets take their time too, as packaged ones do.</summary>
    public bool isEditorAsync
    {
        get => FrameworkCommon.isEditorAsync;
        set => FrameworkCommon.isEditorAsync = value;
    }

    /// <summary>Seconds that they take.</summary>
    public float asyncTime
    {
        get => FrameworkCommon.asyncTime;
        set => FrameworkCommon.asyncTime = value;
    }

    /// <summary>Seconds without the focus after which the server has given the player up.</summary>
    public float focusTime { get; set; } = 300;

    public SceneObject[] dontDestroyObjes { get; set; } = [];

    protected override void OnCreated()
    {
        m_instance.Current = this;
        SetScreenOrientation();
        initSdkBindler();
    }

    protected override void OnStart()
    {
        AppConst.LuaBundleMode = true;
        _applicationState ??= new ApplicationState(focusTime);
        new SceneObject("Main").Add<Main_New>().launch();
    }

    protected override void OnFocus(bool hasFocus)
    {
        _applicationState?.onApplicationFocus(hasFocus);
    }

    private static void SetScreenOrientation()
    {
        Device.Current.Orientation = ScreenOrientation.Landscape;
    }

    /// <summary>The phone's side of the game sends its messages to the object named "Canvas".</summary>
    private void initSdkBindler()
    {
        foreach (var kept in dontDestroyObjes)
        {
            if (kept.Name == "Canvas") kept.Add<AndroidMessageBindler>();
        }
    }
}
