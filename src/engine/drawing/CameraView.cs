using System.Numerics;

namespace Orveline.Engine;

/// <summary>Where a picture is drawn from.</summary>
internal readonly record struct CameraView(Matrix4x4 ViewProjection, Vector3 Eye, Quaternion Rotation)
{
    /// <summary>Straight along a direction, without perspective: what the sun sees of an area.</summary>
    internal static CameraView Straight(Vector3 middle, Vector3 direction, float width)
    {
        var rotation = Angles.LookAlong(direction);
        var view = Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));
        return new CameraView(view * Matrix4x4.CreateScale(2 / width, 2 / width, 1 / width), middle, rotation);
    }

    /// <summary>The same view moved by a part of its picture, 2 being the whole width.</summary>
    internal CameraView Shift(Vector2 part) => this with { ViewProjection = ViewProjection * Matrix4x4.CreateTranslation(part.X, part.Y, 0) };

    /// <summary>Whether any of a ball may be in the picture.</summary>
    internal bool Sees(Vector3 middle, float radius)
    {
        var m = ViewProjection;
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        return IsInFront(w, middle, radius) && IsInFront(w + x, middle, radius) && IsInFront(w - x, middle, radius)
            && IsInFront(w + y, middle, radius) && IsInFront(w - y, middle, radius);
    }

    private static bool IsInFront(Vector4 plane, Vector3 middle, float radius) =>
        Vector4.Dot(plane, new Vector4(middle, 1)) > -radius * plane.AsVector3().Length();
}
