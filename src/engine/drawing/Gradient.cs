namespace Orveline.Engine;

/// <summary>Colours from 0 to 1: even blends between keys, which are in the order of their places.</summary>
public sealed class Gradient(params (float Place, Colour Colour)[] keys)
{
    public IReadOnlyList<(float Place, Colour Colour)> Keys => keys;

    /// <summary>From a text like "0: FFE090, 1: FF400000".</summary>
    public static Gradient Parse(string text) => new([.. KeyText.Read(text, Colour.Parse)]);

    public Colour At(float place)
    {
        if (keys.Length == 0) return Colour.White;
        if (place <= keys[0].Place) return keys[0].Colour;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (place < to.Place) return Colour.Lerp(from.Colour, to.Colour, (place - from.Place) / (to.Place - from.Place));
        }

        return keys[^1].Colour;
    }
}
