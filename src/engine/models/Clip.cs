using System.Numerics;

namespace Orveline.Engine;

/// <summary>A recorded movement of an object and the objects below it.</summary>
public sealed record Clip(string Name, float Seconds, IReadOnlyList<ClipTrack> Tracks);

/// <summary>Which part of an object's place a track moves.</summary>
public enum ClipProperty
{
    Position,
    Rotation,
    Scale,
}

/// <summary>
/// The keys of one property of one object. <paramref name="node"/> is the path of names down from the
/// object that plays the clip, "" for itself; rotations are quaternions.
/// </summary>
public sealed class ClipTrack(string node, ClipProperty property, float[] times, Vector4[] values, bool isStepped = false)
{
    public string Node { get; } = node;

    public ClipProperty Property { get; } = property;

    internal Vector4 At(float seconds)
    {
        var next = Array.BinarySearch(times, seconds);
        if (next >= 0) return values[next];
        next = ~next;
        if (next == 0) return values[0];
        if (next == times.Length || isStepped) return values[next - 1];

        var part = (seconds - times[next - 1]) / (times[next] - times[next - 1]);
        return Blend(Property, values[next - 1], values[next], part);
    }

    internal static Vector4 Blend(ClipProperty property, Vector4 from, Vector4 to, float part)
    {
        if (property != ClipProperty.Rotation) return Vector4.Lerp(from, to, part);
        // The short way round. For steps as small as ours this equals the exact arc to the eye.
        if (Vector4.Dot(from, to) < 0) to = -to;
        return Vector4.Normalize(Vector4.Lerp(from, to, part));
    }
}
