using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>Light and dust for effects, white to be tinted, and the light that lies over whole screens.</summary>
internal static class Effects
{
    private const string MagicCircle =
        "M12 1.200a10.800 10.800 0 1 0 0 21.600 10.800 10.800 0 0 0 0-21.600M12 3.200a8.800 8.800 0 1 0 0 17.600 8.800 8.800 0 0 0 0-17.600"
        + "M12 3.200l7.600 13.200H4.400zM12 20.800L4.400 7.600h15.200zM12 9.400a2.600 2.600 0 1 0 0 5.200 2.600 2.600 0 0 0 0-5.200";

    private static readonly (string Name, Shape Shape)[] Things =
    [
        ("fx-leaf", Shape.Solid("M12 1.500C18 6 19 13 12 22.500 5 13 6 6 12 1.500z")),
        ("fx-feather", Shape.Solid("M5 21c-.5-7 2-14 13-18.500 1.500 8-2 14-9.500 16l-2 3z")),
        ("fx-thorn", Shape.Solid("M12 1l3 21-3-3-3 3z")),
        ("fx-drop", Shape.Solid("M12 2c3.500 5 6.500 8.500 6.500 12.500a6.500 6.500 0 0 1-13 0C5.500 10.500 8.500 7 12 2z")),
        ("fx-claw", Shape.Solid("M6 2c-2 7-1 14 2.500 20C8 15 7 8.500 6 2zM12 1.500c-1 7 0 14.500 3.500 21C15 15.500 13.500 8 12 1.500zM18 2c-.5 6.500.5 13 3.500 18.500C21 14 19.500 8 18 2z")),
        ("fx-jaw", Shape.Solid("M1 14C3 5 21 5 23 14l-2.500-.5-2 4-2.500-5-2 4.500L12 12l-2 5-2-4.500-2.500 5-2-4z")),
        ("fx-moon", Shape.Solid("M16 2.500A9.800 9.800 0 1 0 21.500 17 8.200 8.200 0 0 1 16 2.500z")),
        ("fx-sword", Shape.Solid("M12 23l-2.200-3.500V8.500h-4V6h4V1.800h4.400V6h4v2.500h-4v11z")),
        ("fx-lantern", Shape.Solid("M8 2h8v2h2.500c2 4.500 2 11 0 15.500H16V22H8v-2.500H5.500c-2-4.500-2-11 0-15.500H8z")),
        ("fx-bell", Shape.Solid("M12 1.800a2 2 0 0 1 2 2c3.500 1 5 4 5 7.700 0 3.500 1 5 2.500 6.500v1.500h-19V18C4 16.500 5 15 5 11.500c0-3.700 1.500-6.700 5-7.700a2 2 0 0 1 2-2zM9.500 20.500h5a2.500 2.200 0 0 1-5 0z")),
        ("fx-bang", Shape.Solid("M9.500 2h5l-1.200 13h-2.600zM12 17a2.500 2.500 0 1 1 0 5 2.500 2.500 0 0 1 0-5z")),
        ("fx-coin", Shape.WithHoles("M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zM10.500 7h3v10h-3z")),
        ("fx-shield", IconShapes.Get("knight")),
        ("fx-skull", IconShapes.Get("bone")),
        ("fx-tusks", IconShapes.Get("orc")),
        ("fx-note", IconShapes.Get("music")),
    ];

    public static IEnumerable<Drawing> All =>
    [
        Round("fx-glow", distance => Soft(1 - distance) * Soft(1 - distance)),
        Round("fx-spark", (place, distance) =>
            MathF.Min(1, 0.045f / (MathF.Abs(place.X) + 0.03f) * 0.045f / (MathF.Abs(place.Y) + 0.03f) * 9) * Soft(1 - distance)),
        Round("fx-smoke", (place, _) => Smoke(place)),
        Round("fx-ring", distance => Bump(distance, 0.8f, 0.06f) + 0.35f * Bump(distance, 0.7f, 0.16f) * Soft((1 - distance) * 4)),
        Round("fx-flame", (place, _) => Flame(place)),
        Ray(),
        Streak(),
        PaperBit(),
        Star(),

        // A blade's way through the air, the column of light over somebody, a stroke of lightning.
        Round("fx-slash", (place, distance) => Slash(place, distance)),
        Round("fx-beam", (place, _) => Soft(1 - MathF.Abs(place.X) * 2.6f) * Soft((1 + place.Y) * 1.5f) * Soft((1 - place.Y) * 10)),
        Glowing("fx-bolt", Shape.Lines("M13.5 0L9 6.5l4.500 2.500-5.500 6 5 2-3.500 7M8 15l-4 3.500M13.500 9l4.500 3-1 3", 0.5f), 1.1f),
        Glowing("fx-rune", Shape.Lines(MagicCircle, 0.35f), 0.4f),
        Glowing("fx-crack", Shape.Lines("M12 12L9 8l1-3-3-4M12 12l5-3 1.500-4L22 4M12 12l4 4-1 3.500 3 3M12 12l-4.500 3-1.500 4-4 1.500M12 12l-6-1.500-4.500 1M12 12l7 1 3.500-1M9 8L5.500 7M16 16l4 .5", 0.5f), 0.35f),
        Glowing("fx-flake", Shape.Lines("M12 2v20M3.300 7l17.400 10M3.300 17L20.700 7M9.500 4L12 6.500 14.500 4M9.500 20l2.500-2.500 2.500 2.500M3 10.500l3.500-1-1-3.500M21 13.500l-3.500 1 1 3.500M3 13.500l3.500 1-1 3.500M21 10.500l-3.500-1 1-3.500", 0.9f), 0.5f),

        // Things that fly about: white, to be coloured, and a little darker at their foot.
        .. Things.Select(thing => Thing(thing.Name, thing.Shape)),

        Shade("shade-top", 8, 64, place => 1 - place.Y),
        Shade("shade-side", 64, 8, place => place.X),
        Shade("row-fade", 64, 8, place => 0.85f - 0.52f * place.X, Colours.White),
        Shade("vignette", 160, 90, place => MathF.Pow(Math.Clamp(((place - new Vector2(0.5f)) * 1.3f).Length() - 0.25f, 0, 1), 1.6f)),
        Shade("spotlight", 150, 240, Beam, Colours.Hex("FFE7B0")),
    ];

    private static Drawing Round(string name, Func<float, float> strength) => Round(name, (_, distance) => strength(distance));

    // The strength depends on the place (-1 to 1 both ways) and its distance from the centre.
    private static Drawing Round(string name, Func<Vector2, float, float> strength)
    {
        const int size = 64;
        return new Drawing(name, size, size, point =>
        {
            var place = point / size * 2 - Vector2.One;
            return Layers.None.Cover(Colours.White, strength(place, place.Length()));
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

        var clear = 1f;
        foreach (var (x, y, radius) in balls)
            clear *= 1 - 0.88f * Soft((1 - Vector2.Distance(place, new Vector2(x, y)) / radius) * 1.5f);
        return 0.95f * (1 - clear);
    }

    // A tongue of fire: a drop with a bent tip, brightest low in the middle.
    private static float Flame(Vector2 place)
    {
        var height = (0.9f - place.Y) / 1.8f;
        if (height is <= 0 or >= 1) return 0;

        var halfWidth = 1.15f * MathF.Sqrt(height) * (1 - height);
        var middle = 0.22f * height * height * MathF.Sin(height * 5);
        var inside = 1 - MathF.Abs(place.X - middle) / halfWidth;
        return Soft(inside * 1.6f) * (1 - 0.5f * height);
    }

    // A ray of light that begins at the left edge and widens.
    private static Drawing Ray() => new("fx-ray", 128, 32, point =>
    {
        var along = point.X / 128;
        var aside = MathF.Abs(point.Y / 16 - 1);
        var width = 0.15f + 0.75f * along;
        return Layers.None.Cover(Colours.White, Soft(1 - aside / width) * Soft(along * 8) * (1 - along));
    });

    // The trail of a thrown thing: bright at the right end.
    private static Drawing Streak() => new("fx-streak", 64, 16, point =>
    {
        var along = point.X / 64;
        var aside = MathF.Abs(point.Y / 8 - 1);
        return Layers.None.Cover(Colours.White, Soft(1 - aside) * along * along * Soft((1 - along) * 12));
    });

    private static Drawing PaperBit()
    {
        var bit = Shape.Solid("M3 1.5L11 0.8 13 22.5 5 23.2z");
        return new Drawing("fx-paper", 16, 24, point => Layers.None.Fill(bit.Inside(point), Colours.White * (1 - 0.2f * point.Y / 24)));
    }

    private static Drawing Star()
    {
        var star = IconShapes.Get("star").Place(32 / IconShapes.Size, 0, 0);
        return new Drawing("fx-star", 32, 32, point => Layers.None
            .Cover(Colours.White, Blur(star.Inside(point) - 1.5f, 0.9f)));
    }

    // A crescent, thickest on the right and brightest outside.
    private static float Slash(Vector2 place, float distance)
    {
        var (outside, inside) = (0.94f - distance, Vector2.Distance(place, new Vector2(-0.36f, 0)) - 0.86f);
        return Soft(outside * 14) * Soft(inside * 2.6f);
    }

    private static Drawing Glowing(string name, Shape shape, float glow)
    {
        const int size = 64;
        var placed = shape.Place(size / IconShapes.Size, 0, 0);
        return new Drawing(name, size, size, point =>
        {
            var inside = placed.Inside(point) / size * IconShapes.Size;
            return Layers.None.Cover(Colours.White, inside > 0 ? 1 : 0.8f * MathF.Exp(inside / glow * 1.5f));
        });
    }

    private static Drawing Thing(string name, Shape shape)
    {
        const int size = 32;
        var placed = shape.Place(size / IconShapes.Size, 0, 0);
        return new Drawing(name, size, size, point => Layers.None.Fill(placed.Inside(point), Colours.White * (1 - 0.3f * point.Y / size)));
    }

    private static Drawing Shade(string name, int width, int height, Func<Vector2, float> strength, Vector3? colour = null) =>
        new(name, width, height, point =>
            Layers.None.Cover(colour ?? Colours.Shadow, strength(point / new Vector2(width, height))));

    // Falls from above on the lot for which bids are taken.
    private static float Beam(Vector2 place)
    {
        var halfWidth = 0.1f + 0.4f * place.Y;
        var inside = halfWidth - MathF.Abs(place.X - 0.5f);
        var strength = place.Y < 0.7f ? place.Y / 0.7f : (1 - place.Y) / 0.3f;
        return 0.2f * strength * Blur(inside - 0.03f, 0.02f);
    }

    private static float Soft(float x)
    {
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - 2 * x);
    }
}
