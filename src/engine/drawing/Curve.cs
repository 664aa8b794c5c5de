using System.Globalization;

namespace Orveline.Engine;

/// <summary>A value that changes over time: straight lines between keys, which are in the order of their times.</summary>
public sealed class Curve(params (float Time, float Value)[] keys)
{
    public IReadOnlyList<(float Time, float Value)> Keys => keys;

    /// <summary>From a text like "0: 1, 0.5: 2, 1: 0".</summary>
    public static Curve Parse(string text) => new([.. KeyText.Read(text, static value => float.Parse(value, CultureInfo.InvariantCulture))]);

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (time < to.Time) return from.Value + (to.Value - from.Value) * (time - from.Time) / (to.Time - from.Time);
        }

        return keys[^1].Value;
    }
}
