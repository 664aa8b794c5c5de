using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Tells the layout group above how large its object is to be. Negative values leave a size to the content.</summary>
public sealed class LayoutElement : Component
{
    private Vector2 _preferred = new(-1);
    private Vector2 _flexible;
    private bool _isIgnored;

    public float PreferredWidth { get => _preferred.X; set => Set(ref _preferred, _preferred with { X = value }); }

    public float PreferredHeight { get => _preferred.Y; set => Set(ref _preferred, _preferred with { Y = value }); }

    /// <summary>Share of the room that is left over in the group; 0 takes none.</summary>
    public float FlexibleWidth { get => _flexible.X; set => Set(ref _flexible, _flexible with { X = value }); }

    public float FlexibleHeight { get => _flexible.Y; set => Set(ref _flexible, _flexible with { Y = value }); }

    /// <summary>Whether the group leaves this object alone.</summary>
    public bool IsIgnored { get => _isIgnored; set => Set(ref _isIgnored, value); }

    internal Vector2 Flexible => _flexible;

    protected override void OnEnabled() => LayoutQueue.Add(Object.Rect);

    protected override void OnDisabled() => LayoutQueue.Add(Object.Rect);

    private void Set<T>(ref T field, T value)
    {
        field = value;
        if (Object != null) LayoutQueue.Add(Object.Rect);
    }
}
