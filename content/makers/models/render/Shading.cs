using System.Numerics;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>
/// The look of the surfaces, as the game's shaders draw them: warm sun, ambient light from brown below to pale blue
/// above, sharp highlights on glaze, sky in metal, and for figures a warm rim. Colours are squared to amounts of light
/// and back, which is close to what screens do and cheap.
/// </summary>
internal static class Shading
{
    private static readonly Vector3 _white = Vector3.One;

    /// <summary>Figures throw shadows but take none: faces stay clear below a hat.</summary>
    /// <param name="view">Points towards the eye.</param>
    public static Vector3 Figure(Paint paint, Vector3 normal, Vector3 view, Vector3 sunDirection)
    {
        var colour = paint.Colour * paint.Colour;
        var isMetal = paint.Surface.IsMetal();
        var gloss = paint.Surface switch { Surface.Team => 0.65f, Surface.Rim => Surface.Metal.Gloss(), _ => paint.Surface.Gloss() };

        var diffuse = MathF.Max(Vector3.Dot(normal, sunDirection) * 0.8f + 0.2f, 0);
        var ambient = Vector3.Lerp(new(0.36f, 0.24f, 0.16f), new(0.40f, 0.44f, 0.54f), normal.Y * 0.5f + 0.5f);
        var skyward = Vector3.Reflect(-view, normal).Y;
        var edge = 1 - MathF.Max(Vector3.Dot(normal, view), 0);
        edge *= edge;

        var lit = colour * (ambient + new Vector3(1.55f, 1.30f, 1.02f) * diffuse);
        if (isMetal) lit *= 0.45f + 0.55f * Curves.Ease(skyward, -0.05f, 0.75f);

        var toSun = MathF.Max(Vector3.Dot(normal, Vector3.Normalize(sunDirection + view)), 0);
        var toSun8 = Squared(toSun, times: 3);
        var broad = toSun8 * (0.10f * gloss + (isMetal ? 0.45f : 0));
        var sharp = Squared(toSun8, times: 3) * gloss * 1.5f;
        var sky = Curves.Ease(skyward, -0.1f, 0.9f) * (edge * edge * 0.6f * gloss + (isMetal ? 0.45f : 0));
        lit += (isMetal ? colour : _white) * (sharp + broad + sky);

        return ToScreen(lit + new Vector3(0.95f, 0.72f, 0.48f) * (edge * edge * (0.25f + 0.45f * MathF.Max(normal.Y, 0))));
    }

    /// <param name="view">Points towards the eye.</param>
    /// <param name="sun">How much of the sun reaches the point, from 0 to 1; <paramref name="sky"/> tells the same of the sky.</param>
    public static Vector3 Scenery(Paint paint, Vector3 point, Vector3 normal, Vector3 view, Light light, float sun, float sky)
    {
        var colour = paint.Colour * paint.Colour;
        if (paint.Surface == Surface.Flame) return ToScreen(colour * 2.5f);

        colour *= Grain.Of(paint.Surface, point);
        var isMetal = paint.Surface.IsMetal();
        var gloss = paint.Surface.Gloss();
        var diffuse = MathF.Max(Vector3.Dot(normal, light.Sun), 0) * sun;
        var ambient = Vector3.Lerp(new(0.26f, 0.18f, 0.13f), new(0.30f, 0.30f, 0.36f), normal.Y * 0.5f + 0.5f) * float.Lerp(0.3f, 1, sky);

        var toSun = MathF.Max(Vector3.Dot(normal, Vector3.Normalize(light.Sun + view)), 0);
        var shine = Squared(toSun, times: 5) * gloss * 0.5f * sun;
        if (isMetal) shine += 0.35f * MathF.Max(Vector3.Reflect(-view, normal).Y, 0);

        var fromPool = (new Vector2(point.X, point.Z) - light.PoolCentre) / light.PoolSize;
        var pool = float.Lerp(0.30f, 1, MathF.Exp(-fromPool.LengthSquared() * 1.15f));
        return ToScreen((colour * (ambient + new Vector3(1.62f, 1.34f, 1.0f) * diffuse) + (isMetal ? colour : _white) * shine) * pool);
    }

    // Bright colours come close to white but don't burn out.
    private static Vector3 ToScreen(Vector3 lit)
    {
        lit *= (_white + lit * 0.11f) / (_white + lit * 0.62f);
        return Vector3.Clamp(Vector3.SquareRoot(lit), Vector3.Zero, _white);
    }

    // Highlights are high powers, which this gives much faster than the general function.
    private static float Squared(float value, int times)
    {
        for (var i = 0; i < times; i++)
            value *= value;
        return value;
    }
}
