using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Sun and sky on the scenery, each with the shadows of the scenery itself. One sharp shadow from a point
/// of the sun, and one from a point of the sky, make half a light; many of them, averaged, make a soft one.
/// </summary>
internal sealed class SceneryLight : IDisposable
{
    private const int SunSide = 1024;
    private const int SkySide = 512;

    // Half the sun's width as seen from the ground, far larger than the real one: shadows of a warm lamp.
    private const float SunSize = 0.045f;

    // Slots above those of the materials' own textures.
    private const int SunSlot = 6;
    private const int SkySlot = 7;

    private readonly ShadowMap _sun = new(SunSide);
    private readonly ShadowMap _sky = new(SkySide);

    /// <summary>Light from the middle of the sun and straight from above.</summary>
    internal void AimMiddle(Painter painter, IReadOnlyList<ModelRenderer> scenery) =>
        Aim(painter, scenery, Vector2.Zero, new Vector2(0.05f, 0.05f));

    /// <summary>Light from one of many points; all of them are spread evenly.</summary>
    internal void Aim(Painter painter, IReadOnlyList<ModelRenderer> scenery, int point, int ofPoints) =>
        Aim(painter, scenery, Spread.OnDisc(point, ofPoints) * SunSize, Spread.OnDisc(point * 7 % ofPoints, ofPoints) * 0.95f);

    public void Dispose()
    {
        _sun.Dispose();
        _sky.Dispose();
    }

    internal void SetOn(ShaderProgram program)
    {
        var light = Sunlight.Current;
        _sun.SetOn(program, "sunShadow", SunSlot);
        _sky.SetOn(program, "skyShadow", SkySlot);
        program.Set("shadowGrain", light.ShadowArea / SkySide);
        program.Set("lamp", new Vector4(light.Place, light.Range > 0 ? 1 / light.Range : 0));
    }

    private void Aim(Painter painter, IReadOnlyList<ModelRenderer> scenery, Vector2 onSun, Vector2 onSky)
    {
        var light = Sunlight.Current;
        var side = Vector3.Normalize(Vector3.Cross(light.TowardsSun, Vector3.UnitX));
        var up = Vector3.Cross(light.TowardsSun, side);
        var towardsSun = Vector3.Normalize(light.TowardsSun + side * onSun.X + up * onSun.Y);
        // A disc under the dome: what stands higher in the sky lights the ground more.
        var towardsSky = new Vector3(onSky.X, MathF.Sqrt(1 - onSky.LengthSquared()), onSky.Y);

        _sun.Draw(painter, scenery, towardsSun, light.Place, light.ShadowArea);
        _sky.Draw(painter, scenery, towardsSky, light.Place, light.ShadowArea);
    }
}
