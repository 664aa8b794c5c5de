/*
 * Finds where a ray enters a box by narrowing one stretch of it axis by axis, in the local space
 * that Collider.Hit prepares.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>A box along the object's own axes.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    protected override float? Enter(Vector3 origin, Vector3 direction)
    {
        var (enter, leave) = (float.NegativeInfinity, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Size[axis] / 2;
            // Parallel to this pair of faces; dividing would give NaN for an origin exactly on
            // one.
            if (direction[axis] == 0)
            {
                if (MathF.Abs(origin[axis]) > half) return null;
                continue;
            }

            var a = (-half - origin[axis]) / direction[axis];
            var b = (half - origin[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }

        // Below 0 when the ray starts inside; beyond leave when the stretches don't overlap.
        return enter >= 0 && enter <= leave ? enter : null;
    }
}
