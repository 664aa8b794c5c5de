using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>Light and dust for effects, white to be tinted, and the light that lies over whole screens.</summary>
internal static class Effects
{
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
