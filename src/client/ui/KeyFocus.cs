using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Lays its image around the control that has the keys, while the player goes by keys.</summary>
public sealed class KeyFocus : Component
{
    private const float Margin = 6;

    /// <summary>The ring of round buttons. All else has that of the image itself.</summary>
    public Sprite? Round { get; set; }

    protected override void OnStart() => Object.Get<Image>()!.Enabled = false;

    // Late, because a panel may just be moving.
    protected override void OnLateFrame(float seconds)
    {
        var selected = EventSystem.IsKeyFocusShown ? EventSystem.Selected : null;
        var ring = Object.Get<Image>()!;
        ring.Enabled = selected.Exists();
        if (!selected.Exists()) return;

        var isRound = selected.Get<Image>() is { Kind: ImageKind.Simple } && selected.Rect.Width == selected.Rect.Height;
        (ring.OverrideSprite, ring.Kind) = isRound ? (Round, ImageKind.Simple) : (null, ImageKind.Sliced);

        var middle = selected.Rect.LocalMin + selected.Rect.Size / 2;
        Transform.Position = selected.Transform.ToWorldPoint(new Vector3(middle, 0));
        Object.Rect.SizeDelta = selected.Rect.Size + new Vector2(2 * Margin);
    }
}
