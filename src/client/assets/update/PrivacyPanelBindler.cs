using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Says at the first start what the game keeps and sends, and goes on when the player agrees.</summary>
public sealed class PrivacyPanelBindler : Component
{
    private const string Agreement = "UserPrivacyAgreement";

    private Action? _argeeAction;

    public SceneObject? refuseBtn { get; set; }

    public SceneObject? agreeBtn { get; set; }

    /// <summary>Opens the whole policy, and goes back from it.</summary>
    public SceneObject? policyBtn { get; set; }

    public SceneObject? backBtn { get; set; }

    /// <summary>What is seen first, with the buttons.</summary>
    public SceneObject? points { get; set; }

    public SceneObject? policy { get; set; }

    /// <summary>A scene for developers is shown: nobody is asked.</summary>
    public static bool isSkipped { get; set; }

    /// <summary>Whether this player has agreed, now or earlier.</summary>
    public static bool isAgreed => isSkipped || Preferences.GetInt(Agreement) == 1;

    public void open(Action action)
    {
        _argeeAction = action;
        Object.SetActive(true);
    }

    public void close() => Object.SetActive(false);

    protected override void OnStart()
    {
        if (!refuseBtn.Exists() || !agreeBtn.Exists())
        {
            Log.Error("隐私政策界面出现问题，按钮绑定为空");
            return;
        }

        UIEventListener.Get(refuseBtn)!.onClick = _ => Device.Current.Quit();
        UIEventListener.Get(agreeBtn)!.onClick = agree;
        if (!policyBtn.Exists() || !backBtn.Exists()) return;
        UIEventListener.Get(policyBtn)!.onClick = _ => showPolicy(true);
        UIEventListener.Get(backBtn)!.onClick = _ => showPolicy(false);
    }

    private void showPolicy(bool isShown)
    {
        points?.SetActive(!isShown);
        policy?.SetActive(isShown);
    }

    private void agree(SceneObject go)
    {
        Preferences.Set(Agreement, 1);
        close();
        _argeeAction?.Invoke();
    }
}
