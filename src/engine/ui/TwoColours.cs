using System.Runtime.InteropServices;

namespace Orveline.Engine.UI;

/// <summary>Colours a graphic from above to below, as for the numbers of a fight. Comes before outline and shadow.</summary>
public sealed class TwoColours : MeshEffect
{
    private Colour _top = Colour.White;
    private Colour _bottom = Colour.White;

    public Colour Top { get => _top; set => Set(ref _top, value); }

    public Colour Bottom { get => _bottom; set => Set(ref _bottom, value); }

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        var (low, high) = (float.MaxValue, float.MinValue);
        foreach (var vertex in vertices) (low, high) = (Math.Min(low, vertex.Position.Y), Math.Max(high, vertex.Position.Y));

        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices))
        {
            var colour = high > low ? Colour.Lerp(_bottom, _top, (vertex.Position.Y - low) / (high - low)) : _top;
            vertex.Colour = colour.WithAlpha(colour.A * vertex.Colour.A / 255f);
        }
    }
}
