using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets clicks be heard in a scene without scripts, and opens a panel.</summary>
public sealed class UISoundTest : Component
{
    private TestConfigManager configManager = null!;
    private TestAssetManager assetManager = null!;
    private TestAudioManager audioManager = null!;
    private SceneObject? bindlerObj;

    public SceneObject? canvas { get; set; }

    /// <summary>What the panel is copied from.</summary>
    public PanelBindle? panelBindleBase { get; set; }

    public void onOpen()
    {
        bindlerObj ??= panelBindleBase!.Object.Copy(canvas);
        bindlerObj.SetActive(true);
    }

    public void onClose() => bindlerObj?.SetActive(false);

    protected override void OnStart()
    {
        configManager = new TestConfigManager();
        assetManager = new TestAssetManager();
        audioManager = new TestAudioManager(Object);
        GameFacade.instance.listen(SoundEvent.PLAY_SOUND, onSound);
    }

    protected override void OnDestroyed() => GameFacade.instance.unlisten(SoundEvent.PLAY_SOUND, onSound);

    private void onSound(uint id)
    {
        if (configManager.getSoundDataById(id) is not { } row) Log.Error($"===== 检查音效表，配置的id不存在：{id}");
        else if (assetManager.getAudioAssetById(row.audioName) is { } clip) audioManager.play(clip);
    }
}
