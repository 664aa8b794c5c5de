using System.Numerics;

namespace Orveline.Content.Models;

/// <summary>What is done to a model once all its parts stand: unseen triangles go, and shade is painted into the colours.</summary>
public static class Finishing
{
    // Just off the middle and close to each corner, so that a triangle of which only a tip shows is kept.
    private static readonly Vector3[] _probes = [new(0.34f, 0.33f, 0.33f), new(0.9f, 0.05f, 0.05f), new(0.05f, 0.9f, 0.05f), new(0.05f, 0.05f, 0.9f)];

    /// <summary>
    /// Drops the triangles that nobody can see: those that lie inside other geometry of their own joint, which moves
    /// with them, and those that face the floor from above it. The sole stays: it shows when a figure falls over.
    /// </summary>
    /// <param name="keepsUndersides">For figures that lift their paws or lie on their back.</param>
    public static Mesh WithoutHidden(this Mesh mesh, bool keepsUndersides = false)
    {
        // The board is looked at from above: few rays go down.
        var directions = Spread.Directions(40, lowest: -0.35f);
        var corners = Array.ConvertAll(mesh.Indices, i => mesh.Vertices[i]);
        var trees = corners.Chunk(3).GroupBy(triangle => triangle[0].Joint)
            .ToDictionary(joint => joint.Key, joint => new TriangleTree([.. joint.SelectMany(triangle => triangle).Select(corner => corner.Position)]));

        var seen = new bool[mesh.TriangleCount];
        Parallel.For(0, seen.Length, i =>
        {
            var (a, b, c) = (corners[3 * i].Position, corners[3 * i + 1].Position, corners[3 * i + 2].Position);
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            if (!keepsUndersides && normal.Y < -0.93f && a.Y > 0.001f) return;

            var tree = trees[corners[3 * i].Joint];
            seen[i] = _probes.Any(probe =>
            {
                var origin = a * probe.X + b * probe.Y + c * probe.Z + normal * 0.002f;
                return directions.Any(direction => Vector3.Dot(direction, normal) > 0.02f && !tree.IsBlocked(origin, direction, float.MaxValue));
            });
        });

        return mesh.Keep(seen);
    }

    /// <summary>Darker at the foot, lighter at the top; and darker where other parts keep the light out.</summary>
    public static Mesh Shaded(this Mesh mesh)
    {
        const float Strength = 0.75f;
        var hidden = HiddenParts(mesh);
        var vertices = mesh.Vertices.Select((vertex, i) =>
        {
            // Rims and team parts are white until the game colours them: the height must not tint them.
            var byHeight = vertex.Paint.Surface is Surface.Rim or Surface.Team ? 1 : 0.84f + 0.24f * Math.Clamp(vertex.Position.Y, 0, 1.1f);
            return vertex with { Paint = vertex.Paint.Shade(byHeight * (1 - Strength * hidden[i])) };
        });
        return mesh with { Vertices = [.. vertices] };
    }

    /// <summary>For each vertex, how much of the light above it other parts keep out.</summary>
    private static float[] HiddenParts(Mesh mesh)
    {
        const float Reach = 0.8f;
        const float Buried = 0.93f;
        var directions = Spread.Directions(32, lowest: -1);
        var tree = TriangleTree.Of(mesh);
        var parts = new float[mesh.Vertices.Length];
        Parallel.For(0, parts.Length, i =>
        {
            var vertex = mesh.Vertices[i];
            var origin = vertex.Position + vertex.Normal * 0.008f;
            var (hidden, total) = (0f, 1e-3f);
            foreach (var direction in directions)
            {
                var weight = Vector3.Dot(direction, vertex.Normal);
                if (weight < 0.05f) continue;

                var toFloor = origin.Y > 0 && direction.Y < -0.01f ? -origin.Y / direction.Y : Reach;
                var open = tree.Distance(origin, direction, MathF.Min(Reach, toFloor));
                hidden += weight * (1 - open / Reach);
                total += weight;
            }

            parts[i] = hidden / total;
        });

        // A corner inside another part is black, and would darken all that shows of its triangle: it takes the
        // shade of the corners outside.
        var outside = new (float Sum, int Count)[parts.Length];
        foreach (var triangle in mesh.Indices.Chunk(3))
        {
            foreach (var corner in triangle)
            {
                foreach (var other in triangle)
                {
                    if (parts[other] < Buried) outside[corner] = (outside[corner].Sum + parts[other], outside[corner].Count + 1);
                }
            }
        }

        return [.. parts.Select((part, i) => part < Buried || outside[i].Count == 0 ? part : outside[i].Sum / outside[i].Count)];
    }

    private static Mesh Keep(this Mesh mesh, bool[] triangles)
    {
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        var places = new Dictionary<int, int>();
        foreach (var old in mesh.Indices.Where((_, i) => triangles[i / 3]))
        {
            if (!places.TryGetValue(old, out var place))
            {
                place = places[old] = vertices.Count;
                vertices.Add(mesh.Vertices[old]);
            }

            indices.Add(place);
        }

        return new Mesh([.. vertices], [.. indices]);
    }
}
