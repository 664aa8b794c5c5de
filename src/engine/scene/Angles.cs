using System.Numerics;

namespace Orveline.Engine;

/// <summary>Degrees to quaternions and back, in the engine's order: z first, then x, then y.</summary>
public static class Angles
{
    private const float ToRadians = MathF.PI / 180;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    /// <summary>Each angle from 0 up to 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sinX = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1f, 1f);
        float y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Looking straight up or down, y and z turn about the same axis: all goes to y.
            y = MathF.Atan2(-2 * (q.X * q.Z - q.W * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z));
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }

        return new Vector3(Turn(MathF.Asin(sinX)), Turn(y), Turn(z));
    }

    /// <summary>The rotation whose forward axis points this way, upright.</summary>
    public static Quaternion LookAlong(Vector3 direction)
    {
        var flat = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        var yaw = flat < 1e-6f ? 0 : MathF.Atan2(direction.X, direction.Z);
        return Quaternion.CreateFromYawPitchRoll(yaw, -MathF.Atan2(direction.Y, flat), 0);
    }

    private static float Turn(float radians)
    {
        var degrees = radians / ToRadians;
        return degrees < 0 ? (degrees + 360) % 360 : degrees;
    }
}
