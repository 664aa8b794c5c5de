using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets something swell and sink at a click.</summary>
public sealed class TestDoScale : Component
{
    private const float Seconds = 0.3f;

    public SceneObject? button { get; set; }

    public SceneObject? cude { get; set; }

    protected override void OnStart() => UIEventListener.Get(button)!.onClick = click;

    private void click(SceneObject clicked) => scaleTo(0.13f).OnComplete(() => scaleTo(0.08f));

    private Tween scaleTo(float height)
    {
        var target = cude!.Transform;
        return Tweens.Scale(target, target.LocalScale with { Y = height }, Seconds);
    }
}
