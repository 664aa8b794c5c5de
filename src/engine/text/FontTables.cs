using System.Buffers.Binary;
using System.Text;

namespace Orveline.Engine;

/// <summary>
/// Reads from a TrueType file which characters it has and how wide they are. So texts are measured
/// exactly and alike with and without a window.
/// </summary>
internal sealed class FontTables
{
    private readonly MappedFile _file;
    private readonly int _widths;
    private readonly int _widthCount;
    private readonly int _characters;
    private readonly bool _hasLongCharacters;

    internal FontTables(MappedFile file)
    {
        _file = file;
        UnitsPerEm = UInt16(FindTable("head") + 18);
        var header = FindTable("hhea");
        Ascent = Int16(header + 4);
        Descent = -Int16(header + 6);
        _widthCount = UInt16(header + 34);
        _widths = FindTable("hmtx");
        (_characters, _hasLongCharacters) = FindCharacters();
        if (UnitsPerEm == 0 || _widthCount == 0) throw new InvalidDataException("no sizes in the font");
    }

    internal int UnitsPerEm { get; }

    /// <summary>From the base line up to the top of the line, in font units.</summary>
    internal int Ascent { get; }

    /// <summary>From the base line down to the bottom of the line, in font units.</summary>
    internal int Descent { get; }

    /// <summary>Number of the character's glyph; 0 when the font doesn't have it.</summary>
    internal int FindGlyph(Rune character) =>
        _hasLongCharacters ? FindInGroups(character.Value) : FindInSegments(character.Value);

    /// <summary>How far the pen goes on after a glyph, as a part of the font size.</summary>
    internal float AdvanceOf(int glyph) => UInt16(_widths + 4 * Math.Min(glyph, _widthCount - 1)) / (float)UnitsPerEm;

    private int FindTable(string name)
    {
        var count = UInt16(4);
        for (var at = 12; at < 12 + 16 * count; at += 16)
        {
            if (Encoding.ASCII.GetString(_file.Bytes.Slice(at, 4)) == name) return Int32(at + 8);
        }

        throw new InvalidDataException($"table \"{name}\" is missing in the font");
    }

    private (int At, bool IsLong) FindCharacters()
    {
        var table = FindTable("cmap");
        var shortForm = 0;
        for (var i = 0; i < UInt16(table + 2); i++)
        {
            var at = table + Int32(table + 4 + 8 * i + 4);
            var format = UInt16(at);
            if (format == 12) return (at, true);
            if (format == 4) shortForm = at;
        }

        return shortForm != 0 ? (shortForm, false) : throw new InvalidDataException("no Unicode characters in the font");
    }

    // Format 12: groups of neighbouring characters, sorted.
    private int FindInGroups(int character)
    {
        var (low, high) = (0, Int32(_characters + 12) - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var group = _characters + 16 + 12 * middle;
            if (character < Int32(group)) high = middle - 1;
            else if (character > Int32(group + 4)) low = middle + 1;
            else return Int32(group + 8) + character - Int32(group);
        }

        return 0;
    }

    // Format 4: segments for characters up to FFFF; four arrays, one after the other.
    private int FindInSegments(int character)
    {
        var length = UInt16(_characters + 6);
        var ends = _characters + 14;
        for (var i = 0; i < length; i += 2)
        {
            if (character > UInt16(ends + i)) continue;

            var start = UInt16(ends + length + 2 + i);
            if (character < start) return 0;
            var delta = UInt16(ends + 2 * length + 2 + i);
            var offsetAt = ends + 3 * length + 2 + i;
            var offset = UInt16(offsetAt);
            if (offset == 0) return (character + delta) & 0xFFFF;
            var glyph = UInt16(offsetAt + offset + 2 * (character - start));
            return glyph == 0 ? 0 : (glyph + delta) & 0xFFFF;
        }

        return 0;
    }

    private int UInt16(int at) => BinaryPrimitives.ReadUInt16BigEndian(_file.Bytes[at..]);

    private int Int16(int at) => BinaryPrimitives.ReadInt16BigEndian(_file.Bytes[at..]);

    private int Int32(int at) => BinaryPrimitives.ReadInt32BigEndian(_file.Bytes[at..]);
}
