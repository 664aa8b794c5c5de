/*
 * Describes the backs of cards, tiles and portraits as Drawings: a name, a size and a function
 * that gives the layers at one point. Those functions run when ToPicture hands them to the
 * Painter, so going through All paints nothing yet. Most of them measure how deep a point lies in
 * a shape, positive inside, and stack layers on Layers.None, a later one over an earlier one.
 * Colours supplies the colours, and Curves the soft edges.
 */
using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>What lies behind heroes and equipment: the coloured backs of cards, tiles and portraits.</summary>
internal static class Cards
{
    public static IEnumerable<Drawing> All
    {
        get
        {
            // Counts from 1 because the number goes into the file name, while the array starts at
            // 0. A sixth colour in Colours.Quality would add three more pictures by itself.
            for (var quality = 1; quality <= Colours.Quality.Length; quality++)
            {
                yield return CardBack($"card-back-{quality}", Colours.Quality[quality - 1]);
                yield return Tile($"tile-{quality}", Colours.Quality[quality - 1]);
                yield return Swatch($"swatch-{quality}", Colours.Quality[quality - 1]);
            }

            yield return SoldCard();
            yield return Advice();
            yield return Pip("copy-on", Colours.Hex("FFD45E"), 1);
            yield return Pip("copy-off", Colours.Black, 0.35f);
            yield return PortraitBack();
            yield return PortraitRing();
        }
    }

    private static Drawing CardBack(string name, Vector3 colour)
    {
        const int width = 104;
        const int height = 124;
        var box = new RoundBox(width, height, 5);
        var below = Vector3.Lerp(Colours.Outline, colour, 0.62f);
        var lamp = new Vector2(width * 0.5f, height * 0.38f);

        return new Drawing(name, width, height, point =>
        {
            var depth = box.Find(point).Depth;
            // 1 at the lamp and 0 at 62 % of the way to a lower corner: that corner is 92.8 pixels
            // away, so the light ends at 57.5. Farther out the value is negative, hence the Max
            // before it becomes an opacity.
            var glow = 1 - Vector2.Distance(point, lamp) / (lamp - new Vector2(width, height)).Length() / 0.62f;
            // The rim's 1.5 - depth is also positive outside the box, so Within comes last to crop
            // it at the rounded corners. The shade at the foot has half its strength at y = 110.
            return Layers.None
                .Cover(Vector3.Lerp(colour, below, point.Y / height))
                .Cover(Colours.White, 0.53f * MathF.Max(glow, 0))
                .Cover(Colours.Black, 0.2f * Blur(point.Y - height + 14, 9))
                .Fill(1.5f - depth, Colours.Outline, 0.4f)
                .Within(depth);
        });
    }

    public static Drawing Tile(string name, Vector3 colour)
    {
        const int size = 48;
        var box = new RoundBox(size, size, 6);
        var lamp = new Vector2(size * 0.5f, size * 0.3f);

        return new Drawing(name, size, size, point =>
        {
            var depth = box.Find(point).Depth;
            // The same falling light as on the cards, ending 28.9 pixels from the lamp: 70 % of
            // the 41.3 to a lower corner.
            var glow = 1 - Vector2.Distance(point, lamp) / (lamp - new Vector2(size)).Length() / 0.7f;
            return Layers.None
                .Cover(colour)
                .Cover(Colours.White, 0.33f * MathF.Max(glow, 0))
                .Cover(Colours.Black, 0.2f * Blur(point.Y - size + 7, 4))
                .Fill(1.7f - depth, Colours.Black, 0.27f)
                .Within(depth);
        });
    }

    // The small square before a chance in the store.
    private static Drawing Swatch(string name, Vector3 colour)
    {
        var box = new RoundBox(12, 12, 3);
        // The colour starts 1.5 pixels deeper than the outline below it, which leaves a dark
        // border of that width.
        return new Drawing(name, 12, 12, point => Layers.None
            .Fill(box.Find(point).Depth, Colours.Outline)
            .Fill(box.Find(point).Depth - 1.5f, colour));
    }

    // The place that a bought card leaves: a dashed edge.
    private static Drawing SoldCard()
    {
        const int width = 115;
        const int height = 166;
        var box = new RoundBox(width, height, 9);
        return new Drawing("card-sold", width, height, point =>
        {
            var spot = box.Find(point);
            // Where the way inwards is mostly sideways, the edge runs up and down, so the dashes
            // are counted along y; elsewhere along x. The change comes at about 45 degrees in the
            // corners.
            var along = MathF.Abs(spot.Inwards.X) > 0.7f ? point.Y - height / 2f : point.X - width / 2f;
            // The remainder runs from -4.5 to 4.5, which gives dashes of 6 pixels and gaps of 3.
            // Counting from the middle of the side puts a dash there and makes both halves mirror
            // each other: 2 and -2 are drawn, 4 and -4 are not.
            var dash = MathF.Abs(MathF.IEEERemainder(along, 9)) < 3 ? 0.33f : 0;
            return Layers.None.Line(spot.Depth - 1, 2, Colours.Hex("D9BF96"), dash);
        });
    }

    // The flag behind "Advised": flat where it meets the card's edge.
    private static Drawing Advice()
    {
        const int height = 20;
        // The box is twice as wide as the picture, and the shift by 30 shows its right half, so
        // the left side is cut straight. The slice equals the corner radius, which keeps the
        // corners round when the flag is stretched.
        var box = new RoundBox(60, height, 9);
        return new Drawing("card-flag", 30, height, point =>
            Layers.None.Fill(box.Find(point + new Vector2(30, 0)).Depth, Colours.Hex("2F7D57")), Slice: 9);
    }

    // How many copies of a card's hero the player has.
    private static Drawing Pip(string name, Vector3 colour, float opacity)
    {
        const int size = 10;
        return new Drawing(name, size, size, point =>
        {
            var inside = size / 2f - Vector2.Distance(point, new Vector2(size / 2f));
            // The disc ends at radius 4.25, hidden below an outline from 3.3 to 4.9. The opacity
            // applies to the disc alone, so an unlit pip keeps its full outline.
            return Layers.None.Fill(inside - 0.75f, colour, opacity).Line(inside - 0.9f, 1.6f, Colours.Outline);
        });
    }

    private static Drawing PortraitBack()
    {
        const int size = 56;
        var colour = Colours.Hex("7D6350");
        var centre = new Vector2(size / 2f);
        return new Drawing("portrait-back", size, size, point =>
        {
            var glow = 1 - Vector2.Distance(point, new Vector2(size * 0.5f, size * 0.3f)) / (size * 0.7f);
            return Layers.None.Fill(24.5f - Vector2.Distance(point, centre), colour * (1 + 0.25f * MathF.Max(glow, 0)));
        });
    }

    // White, to be tinted with the quality or the side; the outline around it stays dark.
    private static Drawing PortraitRing()
    {
        const int size = 56;
        var centre = new Vector2(size / 2f);
        return new Drawing("portrait-ring", size, size, point =>
        {
            // Zero at radius 24. Both lines start there: white reaches 26.2 and the outline 27.7,
            // so 1.5 dark pixels remain outside. The portrait's back reaches 24.5, half a pixel
            // below the ring, which closes the seam when both are laid on each other.
            var inside = 24 - Vector2.Distance(point, centre);
            return Layers.None
                .Line(inside + 1.85f, 3.7f, Colours.Outline, 0.8f)
                .Line(inside + 1.1f, 2.2f, Colours.White);
        });
    }
}
