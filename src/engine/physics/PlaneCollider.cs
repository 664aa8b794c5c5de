using System.Numerics;

namespace Orveline.Engine;

/// <summary>A flat rectangle that lies in the object's x and z axes, hit from both sides.</summary>
public sealed class PlaneCollider : Collider
{
    /// <summary>Along x and z. Endless unless set.</summary>
    public Vector2 Size { get; set; } = new(float.PositiveInfinity);

    protected override float? Enter(Vector3 origin, Vector3 direction)
    {
        if (direction.Y == 0) return null;

        var distance = -origin.Y / direction.Y;
        var point = origin + direction * distance;
        var isInside = MathF.Abs(point.X) <= Size.X / 2 && MathF.Abs(point.Z) <= Size.Y / 2;
        return distance >= 0 && isInside ? distance : null;
    }
}
