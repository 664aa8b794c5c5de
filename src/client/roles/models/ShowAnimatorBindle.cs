using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Lets the figures of a showcase appear, each in its own time, and then stand idle; no template of the game uses it.</summary>
public sealed class ShowAnimatorBindle : Component
{
    /// <summary>Plays the entrance again, for the figures that are shown now.</summary>
    public void ChangeGroup()
    {
        foreach (var player in Object.GetAllInChildren<AnimatorPlayer>())
        {
            player.Play("born", loop: false, transitionDuration: 0);
            player.OnAnimationComplete = _ =>
            {
                player.OnAnimationComplete = null;
                player.Play("idle_1", loop: true, transitionDuration: 0);
            };
        }
    }

    protected override void OnCreated() => ChangeGroup();
}
