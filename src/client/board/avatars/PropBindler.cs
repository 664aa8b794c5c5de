using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A prop of a board: it makes an entrance, and then idles; no template of the game uses it.</summary>
[ScriptVisible]
public sealed class PropBindler : Component
{
    public AnimatorPlayer? _animatorPlayer { get; set; }

    public uint serverId { get; set; }

    public void born()
    {
        if (_animatorPlayer is not { } player) return;
        player.Play("born", loop: false, transitionDuration: 0);
        player.OnAnimationComplete = bronEnd;
    }

    public void bronEnd(Clip clip)
    {
        _animatorPlayer!.OnAnimationComplete = static _ => { };
        idle();
    }

    public void idle() => _animatorPlayer?.Play("idle_1", loop: true, transitionDuration: 0);
}
