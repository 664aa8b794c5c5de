using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// What makes one picture of the scenery different from another: where it is seen from, its size, and a
/// number that changes with anything about the scenery and its light.
/// </summary>
internal readonly record struct ScenerySight(Matrix4x4 ViewProjection, Vector2 Size, int Scenery)
{
    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)];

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
        if (!ShowsSame(other) || !Matrix4x4.Invert(other.ViewProjection, out var toWorld)) return false;

        foreach (var corner in Corners)
        {
            if (PlaceOf(corner, toWorld) is not { } place || MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Y)) > FarthestOutside) return false;
        }

        return true;
    }

    /// <summary>
    /// How places in another picture move to the same thing in this one, if both are seen from nearly the same place, as while the
    /// camera shakes: then the whole picture moves as one, and nobody sees that high things should move a little further. Both
    /// pictures reach from 0 to 1.
    /// </summary>
    internal Matrix3x2? WayFrom(in ScenerySight other)
    {
        const float Farthest = 0.04f, MostBent = 0.002f;
        if (!ShowsSame(other) || !Matrix4x4.Invert(other.ViewProjection, out var toWorld)) return null;

        Span<Vector2> places = stackalloc Vector2[Corners.Length];
        for (var i = 0; i < Corners.Length; i++)
        {
            if (PlaceOf(Corners[i], toWorld) is not { } place || Vector2.Distance(place, Corners[i]) > Farthest) return null;
            places[i] = place;
        }

        var (right, up) = (places[1] - places[0], places[2] - places[0]);
        if (Vector2.Distance(places[0] + right + up, places[3]) > MostBent) return null;
        var start = (places[0] + Vector2.One) / 2;
        return new Matrix3x2(right.X / 2, right.Y / 2, up.X / 2, up.Y / 2, start.X, start.Y);
    }

    private bool ShowsSame(in ScenerySight other) => Scenery == other.Scenery && Size == other.Size;

    /// <summary>Where this picture shows the ground that another one has in a corner; none if that lies behind the eye.</summary>
    private Vector2? PlaceOf(Vector2 corner, Matrix4x4 toWorld)
    {
        var seen = Vector4.Transform(new Vector4(GroundAt(corner, toWorld), 1), ViewProjection);
        return seen.W > 0 ? new Vector2(seen.X, seen.Y) / seen.W : null;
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
