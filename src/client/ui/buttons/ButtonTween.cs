using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Brings its node to one size and then to another at each press; no template of the game uses it.</summary>
public sealed class ButtonTween : Component
{
    private const float Seconds = 0.2f;

    [Stored]
    private Vector3 zoomOut { get; set; }

    [Stored]
    private Vector3 zoomIn { get; set; }

    protected override void OnEnabled() => UIEventListener.Get(Object)!.onDown += onDown;

    protected override void OnDisabled() => UIEventListener.Get(Object)!.onDown -= onDown;

    private void onDown(SceneObject go)
    {
        Tweens.Scale(Transform, zoomOut, Seconds).OnComplete(() => Tweens.Scale(Transform, zoomIn, Seconds));
    }
}
