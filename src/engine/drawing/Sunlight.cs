using System.Numerics;

namespace Orveline.Engine;

/// <summary>The light in force as the shaders take it; a warm afternoon where the scene has no light.</summary>
internal readonly record struct Sunlight(
    Vector3 TowardsSun, Vector3 Sun, Vector3 Sky, Vector3 Ground, Vector3 Place, float Range, float ShadowArea, float GroundHeight)
{
    private static readonly Light Usual = new();

    internal static Sunlight Current
    {
        get
        {
            var light = Light.Current;
            var towards = light?.TowardsSun ?? Vector3.Normalize(new Vector3(-0.50f, 0.88f, -0.30f));
            var place = light?.Transform.Position ?? Vector3.Zero;
            light ??= Usual;
            return new Sunlight(towards, Of(light.Sun), Of(light.Sky), Of(light.Ground), place, light.Range, light.ShadowArea, light.GroundHeight);

            static Vector3 Of(Colour colour) => new(colour.R, colour.G, colour.B);
        }
    }
}
