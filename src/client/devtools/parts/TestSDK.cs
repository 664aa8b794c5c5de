using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>Shows what the device says about itself. Only phones do.</summary>
public sealed class TestSDK : Component
{
    public Text? imeiText { get; set; }

    public SceneObject? getBtn { get; set; }

    public SceneObject? oaidBtn { get; set; }

    /// <summary>The answer of a phone.</summary>
    public void getJavaMsg(string text) => imeiText!.Content = $"oaid:{text}";

    protected override void OnStart()
    {
        if (!imeiText.Exists() || !getBtn.Exists() || !oaidBtn.Exists())
        {
            Log.Error("文本或者按钮不存在");
            return;
        }

        UIEventListener.Get(getBtn)!.onClick = _ => imeiText.Content = $"iemi:{Util.getImei()}";
        UIEventListener.Get(oaidBtn)!.onClick = _ => Util.getOAID();
    }
}
