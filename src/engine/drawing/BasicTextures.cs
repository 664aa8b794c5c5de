/*
 * Computes two shared textures once per run, as white pixels in which only the alpha varies, by a
 * function of the distance from the middle.
 */
namespace Orveline.Engine;

/// <summary>Simple pictures that effects are made of.</summary>
public static class BasicTextures
{
    /// <summary>A white dot that fades out evenly.</summary>
    public static Texture Dot { get; } = Draw("dot", static distance => MathF.Pow(1 - distance, 2));

    /// <summary>A white ring with soft edges.</summary>
    public static Texture Ring { get; } = Draw("ring", static distance => MathF.Exp(-MathF.Pow((distance - 0.8f) / 0.07f, 2)));

    private static Texture Draw(string name, Func<float, float> alphaAt)
    {
        const int Side = 64;
        var pixels = new byte[Side * Side * 4];
        Array.Fill(pixels, (byte)255);
        for (var y = 0; y < Side; y++)
        {
            for (var x = 0; x < Side; x++)
            {
                // Taken at pixel centres, which keeps the picture symmetric: column 0 gives
                // -0.984, column 63 gives 0.984.
                var (right, down) = ((x + 0.5f) / Side * 2 - 1, (y + 0.5f) / Side * 2 - 1);
                // Corners lie about 1.39 from the middle; without the limit the dot's square would
                // rise again there, to an alpha of 39.
                var distance = MathF.Min(1, MathF.Sqrt(right * right + down * down));
                pixels[(y * Side + x) * 4 + 3] = (byte)(alphaAt(distance) * 255);
            }
        }

        return new Texture(name, Side, Side, pixels);
    }
}
