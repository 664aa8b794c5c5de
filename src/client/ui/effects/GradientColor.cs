using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Colours each letter of a text, or each piece of an image, with a whole gradient: from above to below or
/// from left to right. A gradient of one colour leaves nothing to see; no template of the game uses it.
/// </summary>
public sealed class GradientColor : MeshEffect
{
    private const int QuadVertices = 6;

    private Gradient _gradientColor = new((0, Colour.White), (1, Colour.White));
    private bool _isVertical = true;
    private bool _isMultiplyTextColor;

    public Gradient gradientColor { get => _gradientColor; set => Set(ref _gradientColor, value); }

    public bool isVertical { get => _isVertical; set => Set(ref _isVertical, value); }

    /// <summary>Whether the graphic's own colour still counts.</summary>
    public bool isMultiplyTextColor { get => _isMultiplyTextColor; set => Set(ref _isMultiplyTextColor, value); }

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        var quads = vertices.ToArray();
        vertices.Clear();
        for (var i = 0; i + QuadVertices <= quads.Length; i += QuadVertices)
        {
            // The corners from the top left clockwise are 0, 1, 2 and 4.
            if (_isVertical) addBands(vertices, quads[i], quads[i + 1], quads[i + 4], quads[i + 2]);
            else addBands(vertices, quads[i], quads[i + 4], quads[i + 1], quads[i + 2]);
        }
    }

    /// <summary>Fills a quad from the edge a–b to the edge c–d, a band from each key to the next.</summary>
    private void addBands(List<UiVertex> vertices, UiVertex a, UiVertex b, UiVertex c, UiVertex d)
    {
        var keys = _gradientColor.Keys;
        if (keys.Count < 2) return;

        a.Colour = colourOf(a, keys[0].Colour);
        b.Colour = colourOf(b, keys[0].Colour);
        foreach (var (place, _) in keys.Skip(1).SkipLast(1))
        {
            var (nextA, nextB) = (between(a, c, place), between(b, d, place));
            vertices.AddRange([a, b, nextB, nextB, nextA, a]);
            (a, b) = (nextA, nextB);
        }

        c.Colour = colourOf(c, keys[^1].Colour);
        d.Colour = colourOf(d, keys[^1].Colour);
        vertices.AddRange([a, b, d, d, c, a]);
    }

    private UiVertex between(UiVertex from, UiVertex to, float place)
    {
        var t = Math.Clamp(place, 0, 1);
        var colour = _gradientColor.At(place);
        if (_isMultiplyTextColor) colour = multiply(Colour.Lerp(from.Colour, to.Colour, t), colour);
        return new UiVertex(Vector3.Lerp(from.Position, to.Position, t), colour, Vector2.Lerp(from.TextureCoordinate, to.TextureCoordinate, t));
    }

    private PackedColour colourOf(UiVertex vertex, Colour key) => _isMultiplyTextColor ? multiply(vertex.Colour, key) : key;

    private static PackedColour multiply(PackedColour a, PackedColour b) =>
        new((byte)(a.R * b.R / 256), (byte)(a.G * b.G / 256), (byte)(a.B * b.B / 256), (byte)(a.A * b.A / 256));
}
