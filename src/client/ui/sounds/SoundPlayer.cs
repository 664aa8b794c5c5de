using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>When a <see cref="SoundPlayer"/> plays by itself.</summary>
public enum SoundPlayAction
{
    NONE,
    AWAKE,
    START,
    ENABLE,
    CLICK,
}

public enum ESoundPlayerType
{
    /// <summary>The node is a model.</summary>
    ANI,

    /// <summary>The node is an effect or a panel.</summary>
    EFF_UI,
}

/// <summary>Tells a <see cref="SoundPlayer"/> on the same node that it sits on a model.</summary>
public interface IMarksModel;

/// <summary>Tells a <see cref="SoundPlayer"/> on the same node that it sits on an effect.</summary>
public interface IMarksEffect;

/// <summary>Plays one of several sounds when its node appears, and one when it goes.</summary>
[ScriptVisible]
public class SoundPlayer : Component
{
    public ESoundPlayerType soundType { get; set; }

    /// <summary>Sounds to choose from by chance.</summary>
    public List<uint>? ids { get; set; }

    /// <summary>In milliseconds.</summary>
    public float delayTime { get; set; }

    public SoundPlayAction soundPlayAction { get; set; } = SoundPlayAction.ENABLE;

    /// <summary>0 for none.</summary>
    public int closeSoundId { get; set; }

    /// <summary>Plays one of the sounds, after the delay. Asked again before it is over, it begins anew.</summary>
    public void onSoundPlay()
    {
        if (ids == null) return;
        if (delayTime == 0) play(null);
        else Timmer.instance.addDelayCallBack(delayTime / 1000, play, null);
    }

    /// <summary>Plays one of the sounds of a list like "5001021,5001022". Clips and scripts call it.</summary>
    public void OnSound(string content)
    {
        if (content == "") return;
        var pieces = content.Split(',');
        SoundEvents.play(uint.Parse(pieces[Chance.Range(0, pieces.Length)], CultureInfo.InvariantCulture));
    }

    protected override void OnCreated()
    {
        var (isModel, isEffect) = (Object.Get<IMarksModel>() != null, Object.Get<IMarksEffect>() != null);
        if (isModel && isEffect)
        {
            Log.Error("错误！！！ 该物体又是棋子又是特效");
            return;
        }

        if (isModel) soundType = ESoundPlayerType.ANI;
        else if (isEffect || Object.Get<PanelBindle>() != null) soundType = ESoundPlayerType.EFF_UI;
        if (soundPlayAction == SoundPlayAction.AWAKE) onSoundPlay();
    }

    protected override void OnEnabled()
    {
        if (soundPlayAction == SoundPlayAction.ENABLE) onSoundPlay();
    }

    protected override void OnDisabled()
    {
        if (closeSoundId != 0) SoundEvents.play((uint)closeSoundId);
    }

    private void play(object? data)
    {
        if (ids is { Count: > 0 }) SoundEvents.playOneOf(ids);
    }
}
