using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shows a particle object after a while, for a while, and again; no template of the game uses it.</summary>
public sealed class EffectDelay : Component
{
    private float _lifeLeft;
    private float _delayLeft;

    public SceneObject? particle { get; set; }

    /// <summary>Seconds before the first play.</summary>
    public float startDelay { get; set; }

    /// <summary>Seconds from one play to the next.</summary>
    public float loopDelay { get; set; }

    /// <summary>Plays that are left; below 0 without end.</summary>
    public int loopTimes { get; set; } = 1;

    /// <summary>Seconds of each play.</summary>
    public float lifeTime { get; set; }

    /// <summary>The end of a play is the end of the particle object.</summary>
    public bool killSelf { get; set; }

    /// <summary>Called at each end, also when the object is hidden to wait for its first play.</summary>
    public Action? onPlayEnd { get; set; }

    protected override void OnStart()
    {
        if (!particle.Exists()) return;
        if (lifeTime == 0)
        {
            Log.Error($"特效生命时间获取不到,请手动设置,effect name={particle.Name}");
            return;
        }

        if (loopTimes == 0) loopTimes = 1;
        (_lifeLeft, _delayLeft) = (lifeTime, startDelay);
        if (startDelay != 0) end();
        else particle.SetActive(true);
    }

    protected override void OnFrame(float seconds)
    {
        if (!particle.Exists() || loopTimes == 0) return;

        if (particle.IsActive) _lifeLeft -= seconds;
        else _delayLeft -= seconds;

        if (_lifeLeft <= 0)
        {
            (_lifeLeft, _delayLeft) = (lifeTime, loopDelay);
            if (loopTimes > 0) loopTimes--;
            end();
        }
        else if (_delayLeft <= 0)
        {
            particle.SetActive(true);
        }
    }

    private void end()
    {
        onPlayEnd?.Invoke();
        if (killSelf) particle!.Destroy();
        else particle!.SetActive(false);
    }
}
