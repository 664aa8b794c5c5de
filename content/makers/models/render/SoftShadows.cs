using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>
/// The shadows of a sun that is a disc, and of the sky. Each is lit from many points; every sample of a pixel asks only
/// some of them, and their mean is soft.
/// </summary>
internal sealed class SoftShadows
{
    private const int Points = 24;
    private const int SunSide = 1024;
    private const int SkySide = 512;

    private readonly ShadowMap[] _sun = new ShadowMap[Points];
    private readonly ShadowMap[] _sky = new ShadowMap[Points];

    /// <param name="softness">The radius of the sun as it is seen from a distance of 1.</param>
    public SoftShadows(Vector3[] corners, Vector3 sun, float softness)
    {
        var side = Vector3.Normalize(Vector3.Cross(sun, Vector3.UnitZ));
        var up = Vector3.Cross(sun, side);
        Parallel.For(0, Points, i =>
        {
            var onSun = Spread.OnDisc(i, Points) * softness;
            _sun[i] = new ShadowMap(corners, Vector3.Normalize(sun + side * onSun.X + up * onSun.Y), SunSide);

            // A disc under the dome: what stands higher in the sky lights the ground more.
            var onSky = Spread.OnDisc(i, Points) * 0.95f;
            _sky[i] = new ShadowMap(corners, new Vector3(onSky.X, MathF.Sqrt(1 - onSky.LengthSquared()), onSky.Y), SkySide);
        });
    }

    /// <summary>How much of the sun and of the sky a sample sees, from 0 to 1.</summary>
    public (float Sun, float Sky) At(Vector3 point, Vector3 normal, int sample, int ofSamples)
    {
        var (sun, sky, asked) = (0f, 0f, 0);
        for (var i = sample % Points; i < Points; i += ofSamples, asked++)
        {
            if (_sun[i].Reaches(point, normal)) sun++;
            if (_sky[i].Reaches(point, normal)) sky++;
        }

        return (sun / asked, sky / asked);
    }
}
