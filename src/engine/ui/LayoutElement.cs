using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Tells the layout group above how large its object is to be. Negative values leave a size to the content.</summary>
public sealed class LayoutElement : Component
{
    private Vector2 _preferred = new(-1);

    public float PreferredWidth { get => _preferred.X; set => Set(_preferred with { X = value }); }

    public float PreferredHeight { get => _preferred.Y; set => Set(_preferred with { Y = value }); }

    protected override void OnEnabled() => LayoutQueue.Add(Object.Rect);

    protected override void OnDisabled() => LayoutQueue.Add(Object.Rect);

    private void Set(Vector2 value)
    {
        _preferred = value;
        if (Object != null) LayoutQueue.Add(Object.Rect);
    }
}
