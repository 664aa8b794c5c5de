using System.Numerics;

namespace Orveline.Engine;

/// <summary>Turns flying particles into quads that face the camera.</summary>
internal static class ParticleQuads
{
    /// <summary>Soft glowing dots, for systems without a material.</summary>
    internal static readonly Material[] UsualMaterials = [new("additive") { MainTexture = BasicTextures.Dot }];

    internal static void Add(ParticleSystem system, in CameraView view, QuadBuffer quads)
    {
        var (position, rotation) = system.Frame;
        var right = Vector3.Transform(Vector3.UnitX, view.Rotation);
        var up = Vector3.Transform(Vector3.UnitY, view.Rotation);
        if (system.Facing == ParticleFacing.Ground) (right, up) = (Vector3.UnitX, Vector3.UnitZ);

        foreach (ref readonly var particle in system.Particles)
        {
            var age = particle.Age / particle.Life;
            var middle = position + Vector3.Transform(particle.Position, rotation);
            var half = particle.Size * (system.SizeOverLife?.At(age) ?? 1) / 2;
            if (system.TowardsCamera > 0 && system.Facing != ParticleFacing.Ground)
            {
                var distance = Vector3.Distance(middle, view.Eye);
                var kept = MathF.Max(0.1f, 1 - system.TowardsCamera / distance);
                (middle, half) = (Vector3.Lerp(view.Eye, middle, kept), half * kept);
            }

            var paint = particle.Colour * (system.ColourOverLife?.At(age) ?? Colour.White);

            Vector3 across, along;
            if (system.Facing == ParticleFacing.Way && particle.Velocity.LengthSquared() > 1e-8f)
            {
                var velocity = Vector3.Transform(particle.Velocity, rotation);
                across = Vector3.Normalize(Vector3.Cross(velocity, middle - view.Eye)) * half;
                along = Vector3.Normalize(velocity) * half + velocity * system.StretchSeconds / 2;
            }
            else
            {
                var (sin, cos) = MathF.SinCos(particle.Angle * MathF.PI / 180);
                (across, along) = ((right * cos + up * sin) * half, (up * cos - right * sin) * half);
            }

            quads.Add(
                new QuadCorner(middle - across - along, new Vector2(0, 1), paint),
                new QuadCorner(middle + across - along, new Vector2(1, 1), paint),
                new QuadCorner(middle + across + along, new Vector2(1, 0), paint),
                new QuadCorner(middle - across + along, new Vector2(0, 0), paint));
        }
    }
}
