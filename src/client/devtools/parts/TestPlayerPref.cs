using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>Lets its picture come and go until somebody clicks.</summary>
public sealed class TestPlayerPref : Component
{
    private const float Seconds = 0.5f;

    private Image image = null!;

    public SceneObject? button { get; set; }

    protected override void OnStart()
    {
        image = Object.Get<Image>()!;
        Tweens.Value(image, 1, 0, Seconds, alpha => image.Colour = image.Colour.WithAlpha(alpha)).SetEase(Ease.Linear).SetLoops(-1, LoopType.Yoyo);
        UIEventListener.Get(button)!.onClick = onClick;
    }

    private void onClick(SceneObject clicked)
    {
        Tweens.KillAllOf(image);
        image.Colour = Colour.White;
    }
}
