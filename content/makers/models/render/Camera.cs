using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>Where a picture is taken from. The field of view is the angle from its lower to its upper edge, in degrees.</summary>
public sealed record Camera(Vector3 Eye, Vector3 Target, float FieldOfView)
{
    /// <summary>The eye's own axes: x to its right, y up, z ahead.</summary>
    internal (Vector3 Right, Vector3 Up, Vector3 Ahead) Axes
    {
        get
        {
            var ahead = Vector3.Normalize(Target - Eye);
            var right = Vector3.Normalize(Vector3.Cross(ahead, Vector3.UnitY));
            return (right, Vector3.Cross(right, ahead), ahead);
        }
    }

    /// <summary>Half the height of what is seen at a distance of 1.</summary>
    internal float HalfHeight => MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>From the same place, with so many times the height in view.</summary>
    public Camera Widened(float times) => this with { FieldOfView = MathF.Atan(HalfHeight * times) * 360 / MathF.PI };

    /// <summary>Where a point in front of the camera appears in a picture of this size.</summary>
    public Vector2 ToPicture(Vector3 point, int width, int height)
    {
        var (right, up, ahead) = Axes;
        var offset = point - Eye;
        var scale = height / (2 * HalfHeight * Vector3.Dot(offset, ahead));
        return new Vector2(width / 2f + Vector3.Dot(offset, right) * scale, height / 2f - Vector3.Dot(offset, up) * scale);
    }
}
