/*
 * Splits a string into letters that each carry the style in force where they stand. Read walks the
 * text once with a running style; at a '<' it hands the tag to Apply, which changes that style or
 * passes a closing tag to Close. Both answer false for a tag they can't use, and Read then takes
 * the '<' as an ordinary character. The lists are cleared and refilled by each Read, so results
 * last only until the next one.
 */
using System.Globalization;
using System.Text;

namespace Orveline.Engine;

/// <summary>
/// Turns a text with tags into its letters. It knows color, size, b, link and sprite; what isn't a
/// known tag stays in the text as it is written.
/// </summary>
internal sealed class Markup
{
    /// <summary>
    /// Tags not yet closed, each with the whole style from just before it, so that Close can put
    /// back the one property that tag changed.
    /// </summary>
    private readonly List<(string Tag, Letter Before)> _open = [];

    internal List<Letter> Letters { get; } = [];

    /// <summary>The ids of all links, in order.</summary>
    internal List<string> Links { get; } = [];

    internal void Read(string text, float fontSize, bool hasTags)
    {
        Letters.Clear();
        Links.Clear();
        _open.Clear();
        var style = new Letter { Size = fontSize, Link = -1, Sprite = -1 };
        for (var i = 0; i < text.Length;)
        {
            if (hasTags && text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && Apply(text[(i + 1)..end], ref style, i))
            {
                i = end + 1;
                continue;
            }

            // Half of a surrogate pair gives the replacement character and a length of 1, so the
            // loop still moves on.
            if (Rune.DecodeFromUtf16(text.AsSpan(i), out var character, out var length) != System.Buffers.OperationStatus.Done)
                character = Rune.ReplacementChar;
            // Without '\r', a "\r\n" makes one line break. Index counts UTF-16 units of the tagged
            // text.
            if (character.Value != '\r') Letters.Add(style with { Character = character, Index = i });
            i += length;
        }
    }

    private bool Apply(string tag, ref Letter style, int index)
    {
        if (tag.StartsWith('/')) return Close(tag[1..].Trim(), ref style);

        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim().Trim('"', '\'');
        var before = style;
        switch (name.ToLowerInvariant())
        {
            case "color" when TryParseColour(value, out var colour):
                style.Colour = colour;
                break;
            case "size" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && size is > 0 and < 1000:
                style.Size = size;
                break;
            case "b" when equals < 0:
                style.IsBold = true;
                break;
            case "link" when equals > 0:
                // The count before adding is the place the id gets in Links: 0 for the first link.
                style.Link = Links.Count;
                Links.Add(value);
                break;
            case "sprite" when int.TryParse(value, CultureInfo.InvariantCulture, out var number) && number >= 0:
                // A picture is a letter at once and never goes into _open, so a "</sprite>" stays
                // as text.
                Letters.Add(style with { Sprite = number, Index = index });
                return true;
            default:
                return false;
        }

        _open.Add((name.ToLowerInvariant(), before));
        return true;
    }

    private bool Close(string name, ref Letter style)
    {
        // Tags may overlap: in "<b><size=20></b>x" the x is no longer bold but keeps size 20.
        var last = _open.FindLastIndex(open => open.Tag.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (last < 0) return false;

        var before = _open[last].Before;
        switch (_open[last].Tag)
        {
            case "color":
                style.Colour = before.Colour;
                break;
            case "size":
                style.Size = before.Size;
                break;
            case "b":
                style.IsBold = before.IsBold;
                break;
            // Only "link" is left here, as Apply puts just four names into _open.
            default:
                style.Link = before.Link;
                break;
        }

        _open.RemoveAt(last);
        return true;
    }

    private static bool TryParseColour(string text, out PackedColour colour)
    {
        colour = default;
        if (!text.StartsWith('#') || text.Length is not (7 or 9)) return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out _)) return false;
        colour = Colour.Parse(text);
        return true;
    }
}
