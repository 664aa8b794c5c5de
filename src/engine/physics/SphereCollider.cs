/*
 * Solves the quadratic equation of a ray and a ball around zero, Collider.Hit having subtracted
 * Center.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>A ball; an unevenly scaled object makes it an egg.</summary>
public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    protected override float? Enter(Vector3 origin, Vector3 direction)
    {
        var a = direction.LengthSquared();
        var b = Vector3.Dot(origin, direction);
        var c = origin.LengthSquared() - Radius * Radius;
        // A quarter of the usual discriminant, because b is half the linear coefficient.
        var root = b * b - a * c;
        if (root < 0) return null;

        var distance = (-b - MathF.Sqrt(root)) / a;
        return distance >= 0 ? distance : null;
    }
}
