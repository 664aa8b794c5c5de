/*
 * Describes white or shaded pictures for effects as Drawings, whose paint functions run later, in
 * ToPicture. Round works on places from -1 to 1, Shade on places from 0 to 1, and Glowing and
 * Thing scale a Shape from the 24 square of IconShapes to pixels. The helpers that return a float
 * give a strength, which becomes the opacity of one colour. Shapes and letters are set up before
 * the paint function is made, so they are not built again for every point.
 */
using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>Light and dust for effects, white to be tinted, and the light that lies over whole screens.</summary>
internal static class Effects
{
    /// <summary>
    /// Path data in the 24 square. The second string opens with its own M, so the two join without
    /// a blank between them.
    /// </summary>
    private const string MagicCircle =
        "M12 1.2a10.8 10.8 0 1 0 0 21.6 10.8 10.8 0 0 0 0-21.6M12 3.2a8.8 8.8 0 1 0 0 17.6 8.8 8.8 0 0 0 0-17.6"
        + "M12 3.2l7.6 13.2H4.4zM12 20.8L4.4 7.6h15.2zM12 9.4a2.6 2.6 0 1 0 0 5.2 2.6 2.6 0 0 0 0-5.2";

    /// <summary>
    /// Built once, when the class is first used. An icon name that IconShapes lacks would throw
    /// here and make the whole class unusable, so rename such icons in both places.
    /// </summary>
    private static readonly (string Name, Shape Shape)[] Things =
    [
        ("fx-leaf", Shape.Solid("M12 1.5C18 6 19 13 12 22.5 5 13 6 6 12 1.5z")),
        ("fx-feather", Shape.Solid("M5 21c-.5-7 2-14 13-18.5 1.5 8-2 14-9.5 16l-2 3z")),
        ("fx-thorn", Shape.Solid("M12 1l3 21-3-3-3 3z")),
        ("fx-drop", Shape.Solid("M12 2c3.5 5 6.5 8.5 6.5 12.5a6.5 6.5 0 0 1-13 0C5.5 10.5 8.5 7 12 2z")),
        ("fx-claw", Shape.Solid("M6 2c-2 7-1 14 2.5 20C8 15 7 8.5 6 2zM12 1.5c-1 7 0 14.5 3.5 21C15 15.5 13.5 8 12 1.5zM18 2c-.5 6.5.5 13 3.5 18.5C21 14 19.5 8 18 2z")),
        ("fx-jaw", Shape.Solid("M1 14C3 5 21 5 23 14l-2.5-.5-2 4-2.5-5-2 4.5L12 12l-2 5-2-4.5-2.5 5-2-4z")),
        ("fx-moon", Shape.Solid("M16 2.5A9.8 9.8 0 1 0 21.5 17 8.2 8.2 0 0 1 16 2.5z")),
        ("fx-sword", Shape.Solid("M12 23l-2.2-3.5V8.5h-4V6h4V1.8h4.4V6h4v2.5h-4v11z")),
        ("fx-lantern", Shape.Solid("M8 2h8v2h2.5c2 4.5 2 11 0 15.5H16V22H8v-2.5H5.5c-2-4.5-2-11 0-15.5H8z")),
        ("fx-bell", Shape.Solid("M12 1.8a2 2 0 0 1 2 2c3.5 1 5 4 5 7.7 0 3.5 1 5 2.5 6.5v1.5h-19V18C4 16.5 5 15 5 11.5c0-3.7 1.5-6.7 5-7.7a2 2 0 0 1 2-2zM9.5 20.5h5a2.5 2.2 0 0 1-5 0z")),
        ("fx-bang", Shape.Solid("M9.5 2h5l-1.2 13h-2.6zM12 17a2.5 2.5 0 1 1 0 5 2.5 2.5 0 0 1 0-5z")),
        ("fx-coin", Shape.WithHoles("M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM10.5 7h3v10h-3z")),
        ("fx-shield", IconShapes.Get("knight")),
        ("fx-skull", IconShapes.Get("bone")),
        ("fx-tusks", IconShapes.Get("orc")),
        ("fx-note", IconShapes.Get("music")),
    ];

    /// <summary>
    /// Makes new Drawings on every read, so a caller should keep the result if it needs it twice.
    /// In the spark, the product of two steep falls leaves rays along the axes: at (0.5, 0) the
    /// strength is 0.5, at (0.5, 0.5) about 0.01.
    /// </summary>
    public static IEnumerable<Drawing> All =>
    [
        Round("fx-glow", distance => Ease(1 - distance) * Ease(1 - distance)),
        Round("fx-spark", (place, distance) =>
            MathF.Min(1, 0.045f / (MathF.Abs(place.X) + 0.03f) * 0.045f / (MathF.Abs(place.Y) + 0.03f) * 9) * Ease(1 - distance)),
        Round("fx-smoke", (place, _) => Smoke(place)),
        Round("fx-ring", distance => Bump(distance, 0.8f, 0.06f) + 0.35f * Bump(distance, 0.7f, 0.16f) * Ease((1 - distance) * 4)),
        Cell(),
        Board(),
        Round("fx-bubble", (place, distance) =>
            0.16f * Ease((1 - distance) * 9) + 0.75f * Bump(distance, 0.93f, 0.05f) + 0.5f * Bump(Vector2.Distance(place, new(-0.4f, -0.42f)), 0, 0.16f)),
        .. Enumerable.Range(1, 3).Select(Count),
        Round("fx-flame", (place, _) => Flame(place)),
        Streak(),
        PaperBit(),
        Star(),

        // A blade's way through the air, the column of light over somebody, a stroke of lightning.
        Round("fx-slash", Slash),
        Round("fx-beam", (place, _) => Ease(1 - MathF.Abs(place.X) * 2.6f) * Ease((1 + place.Y) * 1.5f) * Ease((1 - place.Y) * 10)),
        Glowing("fx-bolt", Shape.Lines("M13.5 0L9 6.5l4.5 2.5-5.5 6 5 2-3.5 7M8 15l-4 3.5M13.5 9l4.5 3-1 3", 0.5f), 1.1f),
        Glowing("fx-rune", Shape.Lines(MagicCircle, 0.35f), 0.4f),
        Glowing("fx-crack", Shape.Lines("M12 12L9 8l1-3-3-4M12 12l5-3 1.5-4L22 4M12 12l4 4-1 3.5 3 3M12 12l-4.5 3-1.5 4-4 1.5M12 12l-6-1.5-4.5 1M12 12l7 1 3.5-1M9 8L5.5 7M16 16l4 .5", 0.5f), 0.35f),
        Glowing("fx-flake", Shape.Lines("M12 2v20M3.3 7l17.4 10M3.3 17L20.7 7M9.5 4L12 6.5 14.5 4M9.5 20l2.5-2.5 2.5 2.5M3 10.5l3.5-1-1-3.5M21 13.5l-3.5 1 1 3.5M3 13.5l3.5 1-1 3.5M21 10.5l-3.5-1 1-3.5", 0.9f), 0.5f),

        // Things that fly about: white, to be coloured, and a little darker at their foot.
        .. Things.Select(thing => Thing(thing.Name, thing.Shape)),

        Shade("shade-top", 8, 64, place => 1 - place.Y),
        Shade("shade-side", 64, 8, place => place.X),
        Shade("row-fade", 64, 8, place => 0.85f - 0.52f * place.X, Colours.White),
        Shade("vignette", 160, 90, place => MathF.Pow(Math.Clamp(((place - new Vector2(0.5f)) * 1.3f).Length() - 0.25f, 0, 1), 1.6f)),
        Shade("fx-spot", 96, 96, place => Beam(place with { X = (place.X - 0.5f) * 1.6f + 0.5f }), Colours.Hex("FFE7B0")),
    ];

    private static Drawing Round(string name, Func<float, float> strength) => Round(name, (_, distance) => strength(distance));

    // The strength depends on the place (-1 to 1 both ways) and its distance from the centre.
    private static Drawing Round(string name, Func<Vector2, float, float> strength)
    {
        const int size = 64;
        return new Drawing(name, size, size, point =>
        {
            // The middle becomes (0, 0) and the point (48, 32) becomes (0.5, 0), with y growing
            // downwards. Corners lie at distance 1.41, so a strength should reach 0 by distance 1
            // or the square edge will show.
            var place = point / size * 2 - Vector2.One;
            return Layers.None.Cover(Colours.White, strength(place, place.Length()));
        });
    }

    // A square of the board in soft light, brightest along its edge.
    private static Drawing Cell()
    {
        const int size = 64;
        var box = new RoundBox(size - 4, size - 4, 5);
        return new Drawing("fx-cell", size, size, point =>
        {
            var inside = box.Find(point - new Vector2(2)).Depth;
            // The opacity is 0.92 at the edge, about 0.6 five pixels in and close to 0.42 in the
            // middle. Max keeps the exponent from growing on points outside the box.
            return Layers.None.Fill(inside, Colours.White, 0.42f + 0.5f * MathF.Exp(-MathF.Max(inside, 0) / 5)).Line(inside - 1, 2, Colours.White);
        });
    }

    // The whole board as if there were embers below it: they shine through its edge, and beyond it.
    private static Drawing Board()
    {
        const int size = 128, rim = 14;
        var box = new RoundBox(size - 2 * rim, size - 2 * rim, 2);
        return new Drawing("fx-board", size, size, point =>
        {
            var inside = box.Find(point - new Vector2(rim)).Depth;
            // Both branches give 1 at the edge, so they meet without a step. Eight pixels inside
            // it is 0.46, in the middle about 0.15; outside it falls to 0 after 14 pixels, just
            // where the picture ends.
            var strength = inside > 0 ? 0.15f + 0.85f * MathF.Exp(-inside / 8) : Ease(1 + inside / rim) * MathF.Exp(inside / 6);
            return Layers.None.Cover(Colours.White, strength);
        });
    }

    // The last seconds before something begins.
    private static Drawing Count(int number)
    {
        const int size = 96;
        var text = number.ToString();
        // Takes the first letter alone, which is enough for 1 to 3; a number of two digits would
        // lose its second one.
        var digit = Letters.Set(text, size, (size - Letters.Measure(text, size)) / 2, y: 80)[0];
        return new Drawing($"fx-count-{number}", size, size, point =>
        {
            var inside = digit.Inside(point);
            // The same digit, widened by 5 pixels, lies below as its outline.
            return Layers.None.Fill(inside + 5, Colours.Outline).Fill(inside, Vector3.Lerp(Colours.Hex("FFF6D8"), Colours.Hex("F3B950"), point.Y / size));
        });
    }

    // Balls of different sizes that melt into one cloud.
    private static float Smoke(Vector2 place)
    {
        (float X, float Y, float Radius)[] balls =
        [
            (0, 0.05f, 0.7f), (-0.45f, 0.2f, 0.5f), (0.45f, 0.22f, 0.52f), (0.26f, -0.34f, 0.54f),
            (-0.3f, -0.28f, 0.56f), (0.02f, 0.45f, 0.45f),
        ];

        // What still shines through after each ball. Centre plus or minus radius stays within -1
        // to 1 for these balls, so the cloud fades before the picture ends; keep to that when
        // moving one.
        var clear = 1f;
        foreach (var (x, y, radius) in balls)
            clear *= 1 - 0.88f * Ease((1 - Vector2.Distance(place, new Vector2(x, y)) / radius) * 1.5f);
        // Multiplying what is left lets balls overlap without passing the limit: the core of one
        // ball gives 0.84, two cores 0.94, and more can only approach 0.95.
        return 0.95f * (1 - clear);
    }

    // A tongue of fire: a drop with a bent tip, brightest low in the middle.
    private static float Flame(Vector2 place)
    {
        // 0 at the foot (y = 0.9) and 1 at the tip (y = -0.9).
        var height = (0.9f - place.Y) / 1.8f;
        // Beyond the ends the root or the width would turn negative, and at the ends the width is
        // 0 and would be divided by.
        if (height is <= 0 or >= 1) return 0;

        // Widest a third of the way up, at about 0.44, and 0 at both ends.
        var halfWidth = 1.15f * MathF.Sqrt(height) * (1 - height);
        // The sine changes its sign at a height of 0.63: below that the flame leans slightly
        // right, above it the tip bends left.
        var middle = 0.22f * height * height * MathF.Sin(height * 5);
        var inside = 1 - MathF.Abs(place.X - middle) / halfWidth;
        return Ease(inside * 1.6f) * (1 - 0.5f * height);
    }

    // The trail of a thrown thing: bright at the right end.
    private static Drawing Streak() => new("fx-streak", 64, 16, point =>
    {
        var along = point.X / 64;
        var aside = MathF.Abs(point.Y / 8 - 1);
        // The square of the way makes the tail fade out on the left, and the last factor rounds
        // off the head within the final twelfth, about 5 pixels.
        return Layers.None.Cover(Colours.White, Ease(1 - aside) * along * along * Ease((1 - along) * 12));
    });

    private static Drawing PaperBit()
    {
        var bit = Shape.Solid("M3 1.5L11 0.8 13 22.5 5 23.2z");
        return new Drawing("fx-paper", 16, 24, point => Layers.None.Fill(bit.Inside(point), Colours.White * (1 - 0.2f * point.Y / 24)));
    }

    private static Drawing Star()
    {
        var star = IconShapes.Get("star").Place(32 / IconShapes.Size, 0, 0);
        // The blur is centred 1.5 pixels inside the outline, so the strength is down to about 0.06
        // at the outline itself.
        return new Drawing("fx-star", 32, 32, point => Layers.None
            .Cover(Colours.White, Blur(star.Inside(point) - 1.5f, 0.9f)));
    }

    // A crescent, thickest on the right and brightest outside.
    private static float Slash(Vector2 place, float distance)
    {
        // Both are positive within the crescent: inside the circle of radius 0.94 and outside a
        // second one shifted left. At y = 0 it spans x from 0.5 to 0.94; on the left the second
        // circle covers the first.
        var (outside, inside) = (0.94f - distance, Vector2.Distance(place, new Vector2(-0.36f, 0)) - 0.86f);
        return Ease(outside * 14) * Ease(inside * 2.6f);
    }

    private static Drawing Glowing(string name, Shape shape, float glow)
    {
        const int size = 64;
        var placed = shape.Place(size / IconShapes.Size, 0, 0);
        return new Drawing(name, size, size, point =>
        {
            // Turned back from pixels into units of the 24 square, so that the glow is given in
            // the same measure as the path: 8 pixels are 3 units.
            var inside = placed.Inside(point) / size * IconShapes.Size;
            // Full on the line, 0.8 just beside it, and about 0.18 at the distance of the glow.
            return Layers.None.Cover(Colours.White, inside > 0 ? 1 : 0.8f * MathF.Exp(inside / glow * 1.5f));
        });
    }

    private static Drawing Thing(string name, Shape shape)
    {
        const int size = 32;
        var placed = shape.Place(size / IconShapes.Size, 0, 0);
        return new Drawing(name, size, size, point => Layers.None.Fill(placed.Inside(point), Colours.White * (1 - 0.3f * point.Y / size)));
    }

    /// <summary>
    /// Each axis runs from 0 to 1 whatever the proportions, so a strength needs no sizes. Without a
    /// colour it is the dark Shadow.
    /// </summary>
    private static Drawing Shade(string name, int width, int height, Func<Vector2, float> strength, Vector3? colour = null) =>
        new(name, width, height, point =>
            Layers.None.Cover(colour ?? Colours.Shadow, strength(point / new Vector2(width, height))));

    // Falls from above on the lot for which bids are taken.
    private static float Beam(Vector2 place)
    {
        var halfWidth = 0.1f + 0.4f * place.Y;
        var inside = halfWidth - MathF.Abs(place.X - 0.5f);
        // Rises from 0 at the top to full at 0.7 of the height and falls to 0 at the foot, so
        // neither end shows a hard edge. The peak opacity is 0.2.
        var strength = place.Y < 0.7f ? place.Y / 0.7f : (1 - place.Y) / 0.3f;
        return 0.2f * strength * Blur(inside - 0.03f, 0.02f);
    }
}
