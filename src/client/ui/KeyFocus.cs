using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Lays its image around the control that takes the keys, from the first Tab until the pointer is used again.
/// </summary>
public sealed class KeyFocus : Component
{
    private const float Margin = 5;

    private bool _isWanted;

    protected override void OnStart() => Object.Get<Image>()!.Enabled = false;

    // Late, because a panel may just be moving.
    protected override void OnLateFrame(float seconds)
    {
        if (Input.WentDown(Key.Tab)) _isWanted = true;
        if (Input.PointerWentDown) _isWanted = false;

        var selected = _isWanted ? EventSystem.Selected : null;
        Object.Get<Image>()!.Enabled = selected.Exists();
        if (!selected.Exists()) return;

        var middle = selected.Rect.LocalMin + selected.Rect.Size / 2;
        Transform.Position = selected.Transform.ToWorldPoint(new Vector3(middle, 0));
        Object.Rect.SizeDelta = selected.Rect.Size + new Vector2(2 * Margin);
    }
}
