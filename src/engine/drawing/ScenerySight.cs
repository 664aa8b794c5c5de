using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// What makes one picture of the scenery different from another: where it is seen from, its size, and a
/// number that changes with anything about the scenery and its light.
/// </summary>
internal readonly record struct ScenerySight(Matrix4x4 ViewProjection, Vector2 Size, int Scenery)
{
    internal static ScenerySight Of(in CameraView view, Vector2 size, Colour background, IReadOnlyList<ModelRenderer> scenery)
    {
        var hash = new HashCode();
        hash.Add(background);
        hash.Add(Sunlight.Current);
        hash.Add((Fog.Colour, Fog.Mode, Fog.Density, Fog.Start, Fog.End));
        foreach (var part in scenery)
        {
            hash.Add(part.Mesh);
            hash.Add(part.Transform.WorldMatrix);
            foreach (var material in part.SharedMaterials) hash.Add((material, material.Shader, material.Changes));
        }

        return new ScenerySight(view.ViewProjection, size, hash.ToHashCode());
    }

    /// <summary>
    /// Whether this picture can stand in for another: it shows the same, from so near by that only narrow
    /// stripes at the edges are missing.
    /// </summary>
    internal bool CanReplace(in ScenerySight other)
    {
        const float FarthestOutside = 1.2f;
        if (Scenery != other.Scenery || Size != other.Size || !Matrix4x4.Invert(other.ViewProjection, out var toWorld)) return false;

        foreach (var corner in new[] { new Vector2(-1, -1), new Vector2(1, -1), new Vector2(-1, 1), new Vector2(1, 1) })
        {
            var seen = Vector4.Transform(new Vector4(GroundAt(corner, toWorld), 1), ViewProjection);
            if (seen.W <= 0 || MathF.Max(MathF.Abs(seen.X), MathF.Abs(seen.Y)) > FarthestOutside * seen.W) return false;
        }

        return true;
    }

    /// <summary>The point of the ground that a corner of the picture shows, or one far away above the horizon.</summary>
    private static Vector3 GroundAt(Vector2 corner, Matrix4x4 toWorld)
    {
        var (near, far) = (Unproject(-1), Unproject(1));
        var part = (Sunlight.Current.GroundHeight - near.Y) / (far.Y - near.Y);
        return part is > 0 and < 1 ? Vector3.Lerp(near, far, part) : far;

        Vector3 Unproject(float depth)
        {
            var point = Vector4.Transform(new Vector4(corner, depth, 1), toWorld);
            return point.AsVector3() / point.W;
        }
    }
}
