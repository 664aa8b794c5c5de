using System.Numerics;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// A movement of a figure, of a hero unless another skeleton is given. Keys start with their time in seconds. A joint without keys rests; a first key later than 0
/// holds from the start.
/// </summary>
public sealed class Clip(string name, double seconds, bool loops = false, Skeleton? skeleton = null)
{
    private readonly Dictionary<Joint, Track> _turns = [];
    private readonly Dictionary<Joint, Track> _moves = [];
    private readonly Dictionary<Joint, Track> _sizes = [];

    public string Name { get; } = name;
    public float Seconds { get; } = (float)seconds;
    public bool Loops { get; } = loops;
    public Skeleton Skeleton { get; } = skeleton ?? Joints.Hero;

    /// <summary>When the blow lands or the shot leaves, in seconds.</summary>
    public float[] Hits { get; private set; } = [];

    public Clip Hit(params double[] times)
    {
        Hits = Array.ConvertAll(times, time => (float)time);
        return this;
    }

    /// <summary>In degrees: bow leans forward (an arm: down), turn looks to the hero's left, lean tips to its right.</summary>
    public Clip Turn(Joint joint, params (double Time, double Bow, double Turn, double Lean)[] keys) => Add(_turns, joint, keys);

    /// <summary>In cells, away from where the joint rests.</summary>
    public Clip Move(Joint joint, params (double Time, double X, double Y, double Z)[] keys) => Add(_moves, joint, keys);

    /// <summary>Stretches upwards and keeps the volume: above 1 tall and thin, below 1 low and wide.</summary>
    public Clip Stretch(Joint joint, params (double Time, double Height)[] keys) =>
        Add(_sizes, joint, Array.ConvertAll(keys, key => (key.Time, 1 / Math.Sqrt(key.Height), key.Height, 1 / Math.Sqrt(key.Height))));

    public Clip Size(Joint joint, params (double Time, double Size)[] keys) =>
        Add(_sizes, joint, Array.ConvertAll(keys, key => (key.Time, key.Size, key.Size, key.Size)));

    public Quaternion TurnAt(Joint joint, float time)
    {
        if (!_turns.TryGetValue(joint, out var track)) return Quaternion.Identity;

        var angles = track.At(time) * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }

    public Vector3 MoveAt(Joint joint, float time) => _moves.TryGetValue(joint, out var track) ? track.At(time) : Vector3.Zero;

    public Vector3 SizeAt(Joint joint, float time) => _sizes.TryGetValue(joint, out var track) ? track.At(time) : Vector3.One;

    /// <summary>What brings each joint's vertices from the resting figure to this moment, by the number of the joint.</summary>
    public Matrix4x4[] PoseAt(float time)
    {
        var pose = new Matrix4x4[(int)Skeleton.Joints.Max() + 1];
        foreach (var joint in Skeleton.Joints)
        {
            var pivot = Skeleton.Pivot(joint);
            var local = Matrix4x4.CreateTranslation(-pivot)
                * Matrix4x4.CreateScale(SizeAt(joint, time))
                * Matrix4x4.CreateFromQuaternion(TurnAt(joint, time))
                * Matrix4x4.CreateTranslation(pivot + MoveAt(joint, time));
            pose[(int)joint] = Skeleton.Parent(joint) is { } parent ? local * pose[(int)parent] : local;
        }

        return pose;
    }

    private Clip Add(Dictionary<Joint, Track> tracks, Joint joint, (double Time, double X, double Y, double Z)[] keys)
    {
        if (keys[^1].Time > Seconds + 1e-4)
            throw new ArgumentException($"{Name}, {joint}: a key at {keys[^1].Time} s in a clip of {Seconds} s");

        if (Loops && keys[^1].Time < Seconds - 1e-4)
            throw new ArgumentException($"{Name}, {joint}: the last key of a loop must stand at its end, {Seconds} s");

        tracks[joint] = new Track(Array.ConvertAll(keys, key => ((float)key.Time, new Vector3((float)key.X, (float)key.Y, (float)key.Z))), Loops);
        return this;
    }
}
