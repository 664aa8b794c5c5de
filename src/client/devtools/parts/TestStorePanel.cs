using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A store in the scene whose only clip opens it; backwards it closes.</summary>
public sealed class TestStorePanel : Component
{
    private ClipPlayer animator = null!;
    private string clipInfo = "";

    public Text? text { get; set; }

    public void open() => play(speed: 1);

    public void close() => play(speed: -1);

    public void printHitName(string name) => text!.Content = name;

    protected override void OnStart()
    {
        animator = Object.Get<ClipPlayer>()!;
        clipInfo = animator.Clips[0].Name;
    }

    private void play(float speed)
    {
        animator.Speed = speed;
        animator.Play(clipInfo);
    }
}
