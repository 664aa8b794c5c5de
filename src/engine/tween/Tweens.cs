using System.Numerics;

namespace Orveline.Engine;

/// <summary>Starts tweens and steps them all, once a frame, in the order in which they were started.</summary>
public static class Tweens
{
    private static readonly List<Tween> Running = [];

    public static int Count => Running.Count(static tween => tween.IsRunning);

    /// <summary>The basis of all others: calls the setter with the eased progress from 0 to 1.</summary>
    public static Tween Run(object? target, float seconds, Action<float> set)
    {
        var tween = new Tween(target, seconds, set);
        Running.Add(tween);
        return tween;
    }

    public static Tween Value(object? target, float from, float to, float seconds, Action<float> set) =>
        Run(target, seconds, t => set(from + (to - from) * t));

    /// <summary>From where the target stands when the tween begins.</summary>
    public static Tween Move(Transform target, Vector3 to, float seconds)
    {
        var from = Vector3.Zero;
        return Run(target, seconds, t => target.Position = Vector3.Lerp(from, to, t)).OnStart(() => from = target.Position);
    }

    public static Tween AnchoredMove(RectTransform target, Vector2 to, float seconds)
    {
        var from = Vector2.Zero;
        return Run(target, seconds, t => target.AnchoredPosition = Vector2.Lerp(from, to, t)).OnStart(() => from = target.AnchoredPosition);
    }

    public static Tween Scale(Transform target, Vector3 to, float seconds)
    {
        var from = Vector3.One;
        return Run(target, seconds, t => target.LocalScale = Vector3.Lerp(from, to, t)).OnStart(() => from = target.LocalScale);
    }

    /// <summary>Turns the short way.</summary>
    public static Tween Rotate(Transform target, Vector3 toDegrees, float seconds)
    {
        var from = Quaternion.Identity;
        var to = Angles.FromEuler(toDegrees);
        return Run(target, seconds, t => target.Rotation = Quaternion.Slerp(from, to, t)).OnStart(() => from = target.Rotation);
    }

    /// <summary>Turns towards a point of the world, about the upright axis only.</summary>
    public static Tween LookAt(Transform target, Vector3 point, float seconds)
    {
        var (from, to) = (Quaternion.Identity, Quaternion.Identity);
        return Run(target, seconds, t => target.Rotation = Quaternion.Slerp(from, to, t)).OnStart(() =>
        {
            from = target.Rotation;
            var flat = (point - target.Position) with { Y = 0 };
            to = flat.LengthSquared() > 1e-12f ? Angles.LookAlong(flat) : from;
        });
    }

    /// <summary>One hop: straight and even over the ground, in an arc of this height above it.</summary>
    public static Tween Jump(Transform target, Vector3 to, float height, float seconds)
    {
        var from = Vector3.Zero;
        return Run(target, seconds, t => target.Position = Vector3.Lerp(from, to, t) + Vector3.UnitY * (height * 4 * t * (1 - t)))
            .SetEase(Ease.Linear)
            .OnStart(() => from = target.Position);
    }

    /// <summary>Shakes about the present place, fading out, and ends where it began.</summary>
    public static Tween Shake(Transform target, float seconds, float strength, int shakes)
    {
        var from = Vector3.Zero;
        return Run(target, seconds, t =>
        {
            var swing = strength * (1 - t) * MathF.Sin(t * shakes * MathF.PI);
            target.LocalPosition = from + new Vector3(swing, swing * 0.6f * MathF.Cos(t * shakes), 0);
        }).SetEase(Ease.Linear).OnStart(() => from = target.LocalPosition);
    }

    /// <summary>Calls back after so many seconds. Ends with its target.</summary>
    public static Tween After(object? target, float seconds, Action action) =>
        Run(target, 0, static _ => { }).SetDelay(seconds).OnComplete(action);

    /// <summary>Stops every tween of a target as it is, without completions.</summary>
    public static void KillAllOf(object target)
    {
        foreach (var tween in Running)
        {
            if (ReferenceEquals(tween.Target, target)) tween.Kill();
        }
    }

    public static void KillAll()
    {
        foreach (var tween in Running) tween.Kill();
    }

    internal static void Step(float scaledSeconds, float unscaledSeconds)
    {
        // A tween started by a callback takes its first step in the next frame.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (!tween.IsRunning) continue;
            try
            {
                tween.Step(scaledSeconds, unscaledSeconds);
            }
            catch (Exception exception)
            {
                tween.Kill();
                Log.Exception(exception, $"tween of {tween.Target}");
            }
        }

        foreach (var tween in Running)
        {
            if (!tween.IsRunning) tween.ForgetCallbacks();
        }

        Running.RemoveAll(static tween => !tween.IsRunning);
    }
}
