using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Materials to lie under open frames: cropped, never stretched, and repeating without a seam.
/// Measures are pixels of the file, because fibres and pores are as fine as it can show.
/// </summary>
internal static class Fills
{
    public static (string Name, Func<Picture> Paint)[] All =>
    [
        ("fill-walnut", () => Wood(1024, 256, Colours.Walnut, seed: 5)),
        ("fill-planks", () => Planks(1280, 640, 4, Colours.Hex("5A3521"), seed: 15)),
        ("fill-felt", () => Felt(256, Colours.Felt, seed: 1)),
        ("fill-felt-dark", () => Felt(256, Colours.DarkFelt, seed: 2)),
        ("fill-felt-red", () => Felt(256, Colours.RedFelt, seed: 3)),
        ("fill-paper", () => Paper(512, seed: 7)),
    ];

    private static Picture Wood(int width, int height, Vector3 colour, int seed) =>
        Picture.Paint(width, height, (x, y) => Opaque(colour * Board(x, y, width, height, seed)));

    private static Picture Planks(int width, int height, int count, Vector3 colour, int seed)
    {
        var plankHeight = height / count;
        return Picture.Paint(width, height, (x, y) =>
        {
            var plank = y / plankHeight;
            var row = y % plankHeight;
            var tone = 0.94f + 0.03f * (plank * 7 % 5);
            var joint = row < 2 ? 0.5f : row < 4 ? 1.12f : 1;
            return Opaque(colour * Board(x, row, width, plankHeight, seed + plank) * tone * joint);
        });
    }

    // Long bent year rings and fine pores, as the brightness of the wood.
    private static float Board(int x, int y, int width, int height, int seed)
    {
        var place = new Vector2(x / (float)width, y / (float)height);
        var bend = Noise.Smooth(place, 3, 3, seed) * 2.2f + Noise.Smooth(place, 5, 7, seed + 50) * 0.5f;
        var phase = (bend * 3 + place.Y * 4) % 1;
        var ring = Math.Clamp(phase / 0.75f, 0, 1) * (1 - Math.Clamp((phase - 0.82f) / 0.18f, 0, 1));
        var pore = Noise.Smooth(place, width / 60, height / 2, seed + 90);
        return 0.76f + 0.24f * (0.62f * ring + 0.38f * pore);
    }

    // Short fibres that cross each other, below soft clouds.
    private static Picture Felt(int size, Vector3 colour, int seed)
    {
        const int reach = 3;
        return Picture.Paint(size, size, (x, y) =>
        {
            var fibres = 0f;
            for (var i = -reach; i <= reach; i++)
                fibres += Speck(x - i, y - i) + Speck(x + i, y - i);

            // The sum of 14 specks, of which the middle one counts twice: mean 7, deviation 1.15.
            fibres = (fibres - 7) / 1.15f;
            var clouds = Noise.Smooth(new Vector2(x, y) / size, 5, 5, seed) - 0.5f;
            return Opaque(colour * (1 + 0.032f * fibres + 0.10f * clouds));
        });

        float Speck(int x, int y) => Noise.Grain((x + size) % size, (y + size) % size, seed);
    }

    // Broad stains that also turn the sheet yellow, and faint long fibres.
    private static Picture Paper(int size, int seed) =>
        Picture.Paint(size, size, (x, y) =>
        {
            var place = new Vector2(x, y) / size;
            var stain = Noise.Smooth(place, 4, 4, seed) * 0.6f + Noise.Smooth(place, 17, 17, seed + 1) * 0.4f;
            var fibre = Noise.Smooth(place, size / 9, size / 2, seed + 2) - 0.5f;
            var yellowed = Vector3.One - new Vector3(0, 0.012f, 0.035f) * stain;
            return Opaque(Colours.Paper * (1 - 0.055f * stain + 0.018f * fibre) * yellowed);
        });

    private static Vector4 Opaque(Vector3 colour) => new(colour, 1);
}
