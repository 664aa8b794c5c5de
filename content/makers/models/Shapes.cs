/*
 * Computes the points and outward normals of basic solids and adds them to a MeshBuilder, which
 * applies the place, paint and joint set before the call. Curved shapes describe themselves as a
 * function of row and column for AddGrid; flat ones are put together from Face, Corner or single
 * triangles. Normals need no unit length, as AddVertex normalizes them, but they must point
 * outward, because AddTriangle picks the winding from them. Lathe and Tube first pass their
 * outline through Smooth, and each shape returns the builder for chaining.
 */
using System.Numerics;

namespace Orveline.Content.Models;

/// <summary>The shapes that all models are made of. Sizes are in cells; segments are scaled by the builder's detail.</summary>
public static class Shapes
{
    /// <summary>A turned shape: its outline from bottom to top, swept around the y axis.</summary>
    /// <param name="smooth">Points in each span of the outline; 1 keeps its corners.</param>
    public static MeshBuilder Lathe(this MeshBuilder builder, int segments, int smooth, params ReadOnlySpan<(double Radius, double Height)> outline)
    {
        var points = Smooth(outline, builder.Steps(smooth));
        // The outline needs at least two points, and neighbouring points must differ, or a span
        // has no direction.
        var normals = new Vector2[points.Count];
        for (var i = 0; i < points.Count; i++)
        {
            // Adding the directions of the spans before and after a point gives it a slope between
            // both. At the ends Direction returns the same span twice.
            var along = Direction(points, i - 1) + Direction(points, i);
            // Turning the direction by a quarter gives the outside: straight up (0, 1) becomes (1,
            // 0), away from the axis. That is why the outline must run from bottom to top. On the
            // axis there is no sideways direction, so the first point looks down and a later one
            // up.
            normals[i] = points[i].X < 1e-4f ? new Vector2(0, i == 0 ? -1 : 1) : new Vector2(along.Y, -along.X);
        }

        segments = builder.Segments(segments);
        builder.AddGrid(points.Count - 1, segments, (row, column) =>
        {
            // The last column repeats the place of the first to close the circle. Where the radius
            // is 0 a whole row falls into one point, and AddTriangle drops the empty triangles.
            var (sin, cos) = MathF.SinCos(column * MathF.Tau / segments);
            var (point, normal) = (points[row], normals[row]);
            return (new(point.X * cos, point.Y, point.X * sin), new(normal.X * cos, normal.Y, normal.X * sin));
        });
        return builder;
    }

    /// <summary>An ellipsoid, given by its three radii.</summary>
    public static MeshBuilder Ball(this MeshBuilder builder, double x, double y, double z, int segments = 12, int rings = 8)
    {
        var radii = new Vector3((float)x, (float)y, (float)z);
        segments = builder.Segments(segments);
        rings = builder.Segments(rings);
        builder.AddGrid(rings, segments, (row, column) =>
        {
            var (sin, cos) = MathF.SinCos(column * MathF.Tau / segments);
            // The angle runs from −π/2 to π/2, so row 0 is the bottom pole, the middle row the
            // equator and the last row the top pole.
            var (height, radius) = MathF.SinCos(MathF.PI * row / rings - MathF.PI / 2);
            var onSphere = new Vector3(radius * cos, height, radius * sin);
            // Dividing by the radii keeps normals upright to a stretched surface: with radii (2,
            // 1, 1) the direction (0.7, 0.7, 0) gives the normal (0.35, 0.7, 0), which leans
            // towards the short axis. No radius may be 0.
            return (onSphere * radii, onSphere / radii);
        });
        return builder;
    }

    public static MeshBuilder Ball(this MeshBuilder builder, double radius, int segments = 12, int rings = 8) =>
        builder.Ball(radius, radius, radius, segments, rings);

    /// <summary>A lying ring. <paramref name="flatness"/> below 1 presses it flat.</summary>
    public static MeshBuilder Ring(this MeshBuilder builder, double radius, double thickness, int segments = 18, int sides = 5, double flatness = 1)
    {
        segments = builder.Segments(segments);
        // Steps, unlike Segments, has no minimum of five, so a ring may have three or four sides.
        sides = builder.Steps(sides);
        builder.AddGrid(sides, segments, (row, column) =>
        {
            var (sin, cos) = MathF.SinCos(column * MathF.Tau / segments);
            var (up, outward) = MathF.SinCos(row * MathF.Tau / sides);
            // Thickness is the radius of the cross-section: radius 1 and thickness 0.2 reach from
            // 0.8 to 1.2.
            var distance = (float)(radius + thickness * outward);
            return (new(distance * cos, (float)(thickness * flatness) * up, distance * sin), new(outward * cos, up, outward * sin));
        });
        return builder;
    }

    /// <summary>A bent tube through points, each with its radius.</summary>
    public static MeshBuilder Tube(this MeshBuilder builder, int sides, params ReadOnlySpan<(double X, double Y, double Z, double Radius)> points)
    {
        // The radius travels as the fourth coordinate, so that it is smoothed along with the
        // centre.
        var given = new Vector4[points.Length];
        for (var i = 0; i < given.Length; i++)
            given[i] = new Vector4((float)points[i].X, (float)points[i].Y, (float)points[i].Z, (float)points[i].Radius);
        var rings = Smooth(given, builder.IsFine ? 4 : 1);

        // Each cross-section takes over the turn of the one before, so that the tube doesn't twist.
        var frames = new (Vector3 Side, Vector3 Up)[rings.Count];
        // The starting up must not be parallel to the tube, or the cross product below vanishes; a
        // tube that starts nearly upright takes x instead. At least two points are needed.
        var up = MathF.Abs(Vector3.Normalize(Centre(1) - Centre(0)).Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY;
        for (var i = 0; i < frames.Length; i++)
        {
            // Inner rings stand across the line between their neighbours, which halves each bend;
            // the end rings use their only span.
            var along = Vector3.Normalize(Centre(Math.Min(i + 1, frames.Length - 1)) - Centre(Math.Max(i - 1, 0)));
            var side = Vector3.Normalize(Vector3.Cross(up, along));
            up = Vector3.Cross(along, side);
            frames[i] = (side, up);
        }

        sides = builder.Segments(sides);
        // The ends stay open unless their radius is 0, which draws the ring into a point.
        builder.AddGrid(rings.Count - 1, sides, (row, column) =>
        {
            var (sin, cos) = MathF.SinCos(column * MathF.Tau / sides);
            var outward = frames[row].Side * cos + frames[row].Up * sin;
            return (Centre(row) + outward * rings[row].W, outward);
        });
        return builder;

        Vector3 Centre(int ring) => new(rings[ring].X, rings[ring].Y, rings[ring].Z);
    }

    /// <summary>A flat outline in x and y that swells to both sides in its middle: blades, ears, feathers, shields.</summary>
    public static MeshBuilder Leaf(this MeshBuilder builder, double thickness, params ReadOnlySpan<(double X, double Y)> outline)
    {
        var edge = new Vector3[outline.Length];
        for (var i = 0; i < edge.Length; i++)
            edge[i] = new Vector3((float)outline[i].X, (float)outline[i].Y, 0);
        // The average of the corners is the foot of both peaks, so the outline needs at least one
        // corner, and each edge should be visible from that point.
        var middle = edge.Aggregate(Vector3.Add) / edge.Length;

        foreach (var side in Sides)
        {
            // Each side swells by the full thickness, so the leaf is twice that deep in its
            // middle.
            var top = middle with { Z = (float)thickness * side };
            for (var i = 0; i < edge.Length; i++)
            {
                // The remainder joins the last corner to the first. The outline may run either way
                // round, because the normal is flipped to its own side below.
                var (from, to) = (edge[i], edge[(i + 1) % edge.Length]);
                var normal = Vector3.Normalize(Vector3.Cross(from - top, to - top));
                if (normal.Z * side < 0) normal = -normal;
                // Halving x and y tilts the normal at the peak towards z, which softens the ridges
                // where the facets meet.
                var topNormal = new Vector3(normal.X / 2, normal.Y / 2, normal.Z);
                var (fromNormal, toNormal) = (normal, normal);
                // From near, only blades have ridges.
                if (builder.IsRound) (topNormal, fromNormal, toNormal) = (Vector3.UnitZ * side, Bulge(from, side), Bulge(to, side));
                // Each triangle has vertices of its own, so that neighbouring facets can keep
                // different normals and a sharp edge between them.
                builder.AddTriangle(builder.AddVertex(top, topNormal), builder.AddVertex(from, fromNormal), builder.AddVertex(to, toNormal));
            }
        }

        return builder;

        // Outward and sideways count equally, so the normal at the rim slants by 45 degrees. It
        // depends only on corner and side, so neighbouring triangles agree on it and look smooth.
        Vector3 Bulge(Vector3 corner, int side) => Vector3.Normalize(corner - middle) + Vector3.UnitZ * side;
    }

    /// <summary>A box around its middle, with cut edges when <paramref name="bevel"/> is given.</summary>
    public static MeshBuilder Box(this MeshBuilder builder, double width, double height, double depth, double bevel = 0)
    {
        var half = new Vector3((float)width, (float)height, (float)depth) / 2;
        // Faces shrink by the bevel to leave room for the cut edges, so the bevel must stay below
        // half the smallest size.
        var inner = half - new Vector3((float)bevel);

        foreach (var a in Sides)
        {
            builder.Face(new(a * half.X, 0, 0), new(0, inner.Y, 0), new(0, 0, inner.Z));
            builder.Face(new(0, a * half.Y, 0), new(inner.X, 0, 0), new(0, 0, inner.Z));
            builder.Face(new(0, 0, a * half.Z), new(inner.X, 0, 0), new(0, inner.Y, 0));
            if (bevel <= 0) continue;

            // A cut edge is centred half a bevel inside both faces and reaches half a bevel each
            // way. With half sizes 0.5 and bevel 0.1 its centre is (0.45, 0.45), and it runs from
            // (0.5, 0.4) to (0.4, 0.5), just where the faces end.
            var cut = (float)bevel / 2;
            foreach (var b in Sides)
            {
                builder.Face(new(a * (half.X - cut), b * (half.Y - cut), 0), new(a * cut, -b * cut, 0), new(0, 0, inner.Z));
                builder.Face(new(a * (half.X - cut), 0, b * (half.Z - cut)), new(a * cut, 0, -b * cut), new(0, inner.Y, 0));
                builder.Face(new(0, a * (half.Y - cut), b * (half.Z - cut)), new(0, a * cut, -b * cut), new(inner.X, 0, 0));
                foreach (var c in Sides)
                    builder.Corner(new(a, b, c), half, inner);
            }
        }

        return builder;
    }

    /// <summary>A rectangle lying at height 0, for what is only seen from above. Its slanting edges run down by depth.</summary>
    public static MeshBuilder Slab(this MeshBuilder builder, double width, double length, double bevel = 0, double depth = 0.01)
    {
        var (x, z) = ((float)width / 2, (float)length / 2);
        var (cut, down) = ((float)bevel, (float)depth);
        // The factors 2 * row − 1 and 2 * column − 1 turn 0 and 1 into −1 and 1, the two ends of
        // each side.
        builder.AddGrid(1, 1, (row, column) => (new((2 * row - 1) * (x - cut), 0, (2 * column - 1) * (z - cut)), Vector3.UnitY));
        if (bevel <= 0) return builder;

        foreach (var side in Sides)
        {
            // Low 0 is the inner edge at height 0, low 1 the full outline at −depth. The slope
            // goes out by cut and down by down, so (down, cut) is at right angles to it.
            builder.AddGrid(1, 1, (low, along) => (
                new(side * (x - cut * (1 - low)), -down * low, (2 * along - 1) * (z - cut * (1 - low))), new(side * down, cut, 0)));
            builder.AddGrid(1, 1, (low, along) => (
                new((2 * along - 1) * (x - cut * (1 - low)), -down * low, side * (z - cut * (1 - low))), new(0, cut, side * down)));
        }

        return builder;
    }

    /// <summary>For parts that come in pairs: −1 is the model's right side, 1 its left.</summary>
    public static ReadOnlySpan<int> Sides => [-1, 1];

    // A rectangle whose outside looks away from the middle of the box.
    private static void Face(this MeshBuilder builder, Vector3 middle, Vector3 across, Vector3 along)
    {
        // Across and along are half the rectangle's sides. The order of the two doesn't matter,
        // since the normal is turned away from the origin; middle must therefore be measured from
        // the box's centre and not be zero.
        var normal = Vector3.Normalize(Vector3.Cross(across, along));
        if (Vector3.Dot(normal, middle) < 0) normal = -normal;

        builder.AddGrid(1, 1, (row, column) => (middle + across * (2 * row - 1) + along * (2 * column - 1), normal));
    }

    // The small triangle where three cut edges meet.
    private static void Corner(this MeshBuilder builder, Vector3 outside, Vector3 half, Vector3 inner) => builder.AddTriangle(
        builder.AddVertex(outside * (inner with { X = half.X }), outside),
        builder.AddVertex(outside * (inner with { Y = half.Y }), outside),
        builder.AddVertex(outside * (inner with { Z = half.Z }), outside));

    private static List<Vector2> Smooth(ReadOnlySpan<(double Radius, double Height)> outline, int steps)
    {
        var given = new Vector4[outline.Length];
        for (var i = 0; i < given.Length; i++)
            given[i] = new Vector4((float)outline[i].Radius, (float)outline[i].Height, 0, 0);
        // The curve can swing past its points: radii 1, 0, 0, 1 dip to −0.125 halfway between the
        // zeros. Such values are held at the axis.
        return Smooth(given, steps).ConvertAll(point => new Vector2(MathF.Max(point.X, 0), point.Y));
    }

    /// <summary>Puts points between the given ones, on a curve through all of them.</summary>
    private static List<Vector4> Smooth(Vector4[] given, int steps)
    {
        var points = new List<Vector4>();
        for (var i = 0; i + 1 < given.Length; i++)
        {
            // Each span adds its start but not its end, so no point is doubled; 4 points with 3
            // steps give 10. With one step only the given points remain. At both ends the missing
            // neighbour is replaced by the end point itself.
            for (var step = 0; step < steps; step++)
                points.Add(CatmullRom(given[Math.Max(i - 1, 0)], given[i], given[i + 1], given[Math.Min(i + 2, given.Length - 1)], step / (float)steps));
        }

        points.Add(given[^1]);
        return points;
    }

    /// <summary>
    /// Gives from at t = 0 and to at t = 1. The slope at from is half of to − before, so adjoining
    /// spans meet without a kink.
    /// </summary>
    private static Vector4 CatmullRom(Vector4 before, Vector4 from, Vector4 to, Vector4 after, float t) =>
        0.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * t * t + (3 * from - before - 3 * to + after) * t * t * t);

    private static Vector2 Direction(List<Vector2> points, int span)
    {
        // Clamping lets callers ask for the span before the first point or after the last and get
        // the nearest real one.
        span = Math.Clamp(span, 0, points.Count - 2);
        return Vector2.Normalize(points[span + 1] - points[span]);
    }
}
