using System.Runtime.InteropServices;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Colours a whole graphic with one gradient, from below to above or from left to right.</summary>
[ScriptVisible]
public class UIGradient : MeshEffect
{
    private Type _gradientType;
    private float _offset;
    private Gradient _gradient = new((0, Colour.White), (1, Colour.White));

    public enum Type
    {
        Vertical,
        Horizontal,
    }

    public Type GradientType { get => _gradientType; set => Set(ref _gradientType, value); }

    /// <summary>Moves the gradient up or to the right, by this part of the graphic's size.</summary>
    public float Offset { get => _offset; set => Set(ref _offset, value); }

    public Gradient gradient { get => _gradient; set => Set(ref _gradient, value); }

    /// <summary>Shows the settings of now.</summary>
    public void Done() => MarkDirty();

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        if (!Enum.IsDefined(_gradientType)) return;

        var (low, high) = (float.MaxValue, float.MinValue);
        foreach (var vertex in vertices) (low, high) = (Math.Min(low, placeOf(vertex)), Math.Max(high, placeOf(vertex)));

        var size = high > low ? high - low : 1;
        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices))
            vertex.Colour = _gradient.At((placeOf(vertex) - low) / size - _offset);
    }

    private float placeOf(UiVertex vertex) => _gradientType == Type.Vertical ? vertex.Position.Y : vertex.Position.X;
}
