/*
 * Builds the quads of a particle system for one view. Each particle gets its colour and size from
 * its age, a middle in the world, and two half axes, across and along, that depend on the facing.
 * An outline, chosen once for the system, then says which parts of the picture become quads.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>Turns flying particles into quads that face the camera.</summary>
internal static class ParticleQuads
{
    /// <summary>Soft glowing dots, for systems without a material.</summary>
    internal static readonly Material[] UsualMaterials = [new("additive") { MainTexture = BasicTextures.Dot }];

    // Half the width of a picture as seen from distance 1; some 30 pixels in all on a usual screen.
    private const float LargeSlope = 0.02f;

    internal static void Add(ParticleSystem system, in CameraView view, QuadBuffer quads)
    {
        var (position, rotation) = system.Frame;
        var right = Vector3.Transform(Vector3.UnitX, view.Rotation);
        var up = Vector3.Transform(Vector3.UnitY, view.Rotation);
        if (system.Facing == ParticleFacing.Ground) (right, up) = (Vector3.UnitX, Vector3.UnitZ);

        var outline = OutlineOf(system);
        foreach (ref readonly var particle in system.Particles)
        {
            var age = particle.Age / particle.Life;
            PackedColour paint = particle.Colour * (system.ColourOverLife?.At(age) ?? Colour.White);
            // Tested after packing, so an alpha that rounds to 0 is skipped too.
            if (paint.A == 0) continue;

            var middle = position + Vector3.Transform(particle.Position, rotation);
            var half = particle.Size * (system.SizeOverLife?.At(age) ?? 1) / 2;
            if (system.TowardsCamera > 0 && system.Facing != ParticleFacing.Ground)
            {
                var distance = Vector3.Distance(middle, view.Eye);
                // Middle and size shrink towards the eye by the same factor, so the particle looks
                // as large as before but lies nearer. With a shift of 1 at distance 4, both keep
                // 0.75; the lower limit stops it from reaching or passing the eye.
                var kept = MathF.Max(0.1f, 1 - system.TowardsCamera / distance);
                (middle, half) = (Vector3.Lerp(view.Eye, middle, kept), half * kept);
            }

            Vector3 across, along;
            if (system.Facing == ParticleFacing.Way && particle.Velocity.LengthSquared() > 1e-8f)
            {
                var velocity = Vector3.Transform(particle.Velocity, rotation);
                across = Vector3.Normalize(Vector3.Cross(velocity, middle - view.Eye)) * half;
                // The stretch is shared between both ends: size 0.2, speed 4 and 0.1 seconds give
                // 0.1 + 0.2 each way, 0.6 in all.
                along = Vector3.Normalize(velocity) * half + velocity * system.StretchSeconds / 2;
            }
            else
            {
                var (sin, cos) = MathF.SinCos(particle.Angle * MathF.PI / 180);
                (across, along) = ((right * cos + up * sin) * half, (up * cos - right * sin) * half);
            }

            // Both lengths together reach at least as far as any corner of the full picture.
            if (!view.Sees(middle, across.Length() + along.Length())) continue;

            var places = half > Vector3.Distance(middle, view.Eye) * LargeSlope ? outline.Close : outline.Box;
            for (var i = 0; i < places.Length; i += 4)
                quads.Add(CornerAt(places[i]), CornerAt(places[i + 1]), CornerAt(places[i + 2]), CornerAt(places[i + 3]));

            // Places run from 0 to 1 with y down: (0, 0) lands at minus across plus along, (1, 1)
            // opposite.
            QuadCorner CornerAt(Vector2 place) => new(middle + across * (2 * place.X - 1) + along * (1 - 2 * place.Y), place, paint);
        }
    }

    /// <summary>Where particles show anything of their picture.</summary>
    private static PictureOutline OutlineOf(ParticleSystem system)
    {
        // These shaders leave clear what is clear in the picture.
        if (system.SharedMaterials is not [{ Shader.Name: "unlit" or "additive", MainTexture: { } picture } material]) return PictureOutline.Whole;
        // An outline fits only the picture as it is; scaled or shifted, other parts would show.
        var isWhole = material.GetVector("_MainTex_ST") == new Vector4(1, 1, 0, 0);
        return isWhole ? picture.Outline : PictureOutline.Whole;
    }
}
