/*
 * Walks a line's points twice: once to measure it, once to set a left and a right corner at each
 * point. Each pair after the first closes a quad with the pair before it, so neighbouring
 * stretches share corners.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>Turns a line into quads, one a stretch, whose ends meet.</summary>
internal static class LineQuads
{
    /// <summary>Plain colour, for lines without a material.</summary>
    internal static readonly Material[] UsualMaterials = [new("unlit")];

    internal static void Add(LineRenderer line, in CameraView view, QuadBuffer quads)
    {
        var points = line.Points;
        if (points.Count < 2) return;

        var toWorld = line.IsLocal ? line.Transform.WorldMatrix : Matrix4x4.Identity;
        // Measured before the move to world space, as is the running sum below, so an object's
        // scale doesn't change how often the texture repeats.
        var length = 0f;
        for (var i = 1; i < points.Count; i++) length += Vector3.Distance(points[i - 1], points[i]);

        var done = 0f;
        var last = default((QuadCorner Left, QuadCorner Right));
        for (var i = 0; i < points.Count; i++)
        {
            if (i > 0) done += Vector3.Distance(points[i - 1], points[i]);
            var part = length > 0 ? done / length : 0;
            var point = Vector3.Transform(points[i], toWorld);
            // At a bend the edges run halfway between both directions.
            var way = Vector3.TransformNormal(points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)], toWorld);
            var side = Vector3.Cross(way, point - view.Eye);
            // Half the width goes to each side: widths 0.2 to 0.1 give 0.075 at the middle. A way
            // that points at the eye, or has no length, has no side to normalize.
            if (side.LengthSquared() > 1e-12f) side = Vector3.Normalize(side) * (line.StartWidth + (line.EndWidth - line.StartWidth) * part) / 2;

            PackedColour paint = line.Colours?.At(part) ?? Colour.White;
            var along = line.TextureLength > 0 ? done / line.TextureLength : part;
            var now = (new QuadCorner(point - side, new Vector2(along, 0), paint), new QuadCorner(point + side, new Vector2(along, 1), paint));
            // A stretch is left out only if both its ends are clear, so fades still show.
            var isSeen = paint.A > 0 || last.Left.Paint.A > 0;
            if (i > 0 && isSeen) quads.Add(last.Left, last.Right, now.Item2, now.Item1);
            last = now;
        }
    }
}
