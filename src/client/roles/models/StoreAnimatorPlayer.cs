using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Plays the clips of a model beside the store in turn. The first is an opening: the others go round after it; no template
/// of the game uses it.
/// </summary>
public sealed class StoreAnimatorPlayer : Component
{
    private readonly RoleAction _action = new();
    private int _timesLeft;
    private int _index;

    public AniClip1[] animationClips1 { get; set; } = [];

    public void Play()
    {
        if (_index >= animationClips1.Length) return;

        var (clip, times) = (animationClips1[_index].clip, animationClips1[_index].times);
        if (_timesLeft < 1) _timesLeft = times;
        _action.startAction(clip, loop: false, onAnimationComplete);
    }

    protected override void OnCreated() => _action.setAnimatorPlayer(Object.Get<ClipPlayer>());

    protected override void OnDestroyed() => _action.destory();

    private void onAnimationComplete(object? clip)
    {
        if (--_timesLeft <= 0 && ++_index >= animationClips1.Length) _index = 1;
        Play();
    }
}

/// <summary>A clip, and how often it is played before the next one.</summary>
public sealed class AniClip1
{
    public string clip { get; set; } = "";

    public int times { get; set; }
}
