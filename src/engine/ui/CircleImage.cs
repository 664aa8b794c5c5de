/*
 * Draws a sprite, or plain colour without one, as an ellipse that fills the rectangle. BuildMesh
 * lays a solid polygon and a fading rim around it, both from points that At computes. Contains
 * tests the same ellipse, so the corners of the rectangle don't count as hits.
 */
using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Shows a sprite cut to a circle.</summary>
public sealed class CircleImage : Graphic
{
    private Sprite? _sprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set => Set(ref _sprite, value);
    }

    /// <summary>
    /// Must choose by IsInAtlas just as BuildMesh does for its map, or the coordinates would belong
    /// to another texture.
    /// </summary>
    public override Texture? Texture => _sprite == null || IsInAtlas ? Atlas.Texture : _sprite.Texture;

    private bool IsInAtlas => _sprite != null && Atlas.Find(_sprite) != null;

    public override bool Contains(Vector2 localPoint)
    {
        var size = Rect.Size;
        // Half sizes become 1, so a unit circle test also fits an ellipse; the tiny minimum
        // prevents division by zero.
        var fromMiddle = (localPoint - Rect.LocalMin - size / 2) / Vector2.Max(size / 2, new Vector2(1e-6f));
        return fromMiddle.LengthSquared() <= 1;
    }

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        var radius = Rect.Size / 2;
        if (radius.X <= 0 || radius.Y <= 0) return;

        var middle = Rect.LocalMin + radius;
        var map = _sprite == null ? new SpriteMap() : new SpriteMap(_sprite, IsInAtlas);
        IsPictureSmall = map.IsSmallOn(Rect.Size * Place.Scale);
        if (IsPictureSmall) _sprite!.Texture.HasMipmaps = true;
        // The last half pixel fades out: a cut edge would show steps.
        var soft = 0.75f / Math.Max(1, Math.Min(radius.X, radius.Y) * Place.Scale);
        // More pixels need more corners: a horizontal radius of 25 pixels gives 40 steps.
        var steps = Math.Clamp((int)(MathF.Sqrt(radius.X * Place.Scale) * 8), 16, 96);
        Fill(0, steps);
        for (var i = 0; i < steps; i++) Quads.Add(vertices, Outside(i), Outside(i + 1), Edge(i + 1), Edge(i));

        // A large piece in the middle, then smaller ones around it: many thin ones that meet in the middle take much longer to draw.
        void Fill(int first, int last)
        {
            if (last - first < 2) return;
            // Splits the arc into thirds: 0 to 40 gives 13 and 27. With two steps both cuts
            // coincide, leaving a triangle.
            var (second, third) = (first + (last - first + 1) / 3, last - (last - first + 1) / 3);
            Quads.Add(vertices, Edge(first), Edge(second), Edge(third), Edge(last));
            Fill(first, second);
            Fill(second, third);
            Fill(third, last);
        }

        UiVertex Edge(int step) => At(step, 1 - soft, Colour);

        UiVertex Outside(int step) => At(step, 1 + soft, Colour.WithAlpha(0));

        UiVertex At(int step, float distance, Colour colour)
        {
            var (x, y) = MathF.SinCos(step / (float)steps * MathF.Tau);
            var hand = new Vector2(x, y) * distance;
            // Step 0 is at the top, where the picture's y is 0, hence the flip. Clamping keeps the
            // outer rim from reading beyond the sprite.
            var pixel = map.Size * (Vector2.One + Vector2.Clamp(hand, -Vector2.One, Vector2.One) * new Vector2(1, -1)) / 2;
            return new UiVertex(new Vector3(middle + radius * hand, 0), colour, map.At(pixel));
        }
    }
}
