/*
 * Splits a text at commas and each key at its colon, and hands out places with converted values in
 * the text's order, neither sorted nor checked for range.
 */
using System.Globalization;

namespace Orveline.Engine;

/// <summary>Reads keys written as "0: VALUE, 1: VALUE", as templates have them.</summary>
internal static class KeyText
{
    /// <summary>
    /// Runs lazily: a malformed key throws only once the caller's loop reaches it.
    /// </summary>
    internal static IEnumerable<(float Place, T Value)> Read<T>(string text, Func<string, T> readValue)
    {
        foreach (var key in text.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = key.Split(':', StringSplitOptions.TrimEntries);
            if (parts.Length != 2 || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var place))
                throw new FormatException($"\"{key.Trim()}\": a place from 0 to 1, a colon and a value expected");
            yield return (place, readValue(parts[1]));
        }
    }
}
