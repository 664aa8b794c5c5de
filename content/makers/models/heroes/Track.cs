using System.Numerics;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// Three numbers that change over time, given by keys. Between keys the way is smooth; it comes to rest where it turns
/// back, and never swings past a key, so that what is written is what is seen.
/// </summary>
public sealed class Track
{
    private readonly (float Time, Vector3 Value)[] _keys;
    private readonly Vector3[] _speeds;

    /// <param name="loops">The last key is the first again: the way goes on smoothly from one to the other.</param>
    public Track((float Time, Vector3 Value)[] keys, bool loops)
    {
        for (var i = 1; i < keys.Length; i++)
        {
            if (keys[i].Time <= keys[i - 1].Time)
                throw new ArgumentException($"the key at {keys[i].Time} s must come after the one at {keys[i - 1].Time} s");
        }

        _keys = keys;
        _speeds = new Vector3[keys.Length];
        for (var i = 1; i + 1 < keys.Length; i++)
            _speeds[i] = SpeedBetween(Slope(i - 1), Slope(i));
        if (loops && keys.Length > 2)
            _speeds[0] = _speeds[^1] = SpeedBetween(Slope(keys.Length - 2), Slope(0));
    }

    public Vector3 At(float time)
    {
        if (time <= _keys[0].Time) return _keys[0].Value;
        if (time >= _keys[^1].Time) return _keys[^1].Value;

        var i = Array.FindLastIndex(_keys, key => key.Time <= time);
        var span = _keys[i + 1].Time - _keys[i].Time;
        var t = (time - _keys[i].Time) / span;
        var done = t * t * (3 - 2 * t);
        return Vector3.Lerp(_keys[i].Value, _keys[i + 1].Value, done)
            + span * t * (1 - t) * (_speeds[i] * (1 - t) - _speeds[i + 1] * t);
    }

    private Vector3 Slope(int i) => (_keys[i + 1].Value - _keys[i].Value) / (_keys[i + 1].Time - _keys[i].Time);

    // The harmonic mean of both slopes stays below three times the smaller one: more would swing past a key.
    private static Vector3 SpeedBetween(Vector3 before, Vector3 after)
    {
        return new Vector3(Mean(before.X, after.X), Mean(before.Y, after.Y), Mean(before.Z, after.Z));

        static float Mean(float a, float b) => a * b <= 0 ? 0 : 2 * a * b / (a + b);
    }
}
