using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Orveline.Engine;

/// <summary>A line of a text: its letters from First up to, without, End.</summary>
/// <param name="Start">Where the first letter begins, from the pivot of the label.</param>
/// <param name="Top">The upper edge, from the pivot of the label; y up.</param>
internal readonly record struct TextLine(int First, int End, float Width, float Height, float FontSize, float Start = 0, float Top = 0);

/// <summary>
/// Divides the letters of a text into lines and finds their places. Everything is in units of the canvas, and the same with and
/// without a window.
/// </summary>
internal sealed class TextLayout
{
    // Texts that are too long become this much smaller before they lose their end.
    private const float LeastScale = 0.85f;

    private readonly List<Letter> _letters = [];

    internal List<TextLine> Lines { get; } = [];

    internal Span<Letter> Letters => CollectionsMarshal.AsSpan(_letters);

    /// <summary>By how much the text was made smaller to fit.</summary>
    internal float Scale { get; private set; } = 1;

    internal Vector2 Size { get; private set; }

    internal void Build(List<Letter> letters, float lineSpacing, float maxWidth)
    {
        Scale = 1;
        Take(letters);
        Break(lineSpacing, maxWidth);
    }

    /// <summary>Makes the text smaller when it doesn't fit, and ends it in "…" when that isn't enough.</summary>
    internal void BuildToFit(List<Letter> letters, float lineSpacing, Vector2 room, bool wraps)
    {
        Take(letters);
        for (Scale = 1; ; Scale = Math.Max(LeastScale, Scale - 0.03f))
        {
            Break(lineSpacing, wraps ? room.X : float.PositiveInfinity);
            if (Fits()) return;
            if (Scale <= LeastScale) break;
        }

        while (_letters.Count > 1 && !Fits())
        {
            // The last letter becomes the dots, so that each round loses one letter.
            _letters.RemoveAt(_letters.Count - 1);
            while (_letters.Count > 1 && _letters[^2].Character.Value is ' ') _letters.RemoveAt(_letters.Count - 1);
            Letters[^1].Character = new Rune('…');
            Letters[^1].Sprite = -1;
            Measure(ref Letters[^1]);
            Break(lineSpacing, wraps ? room.X : float.PositiveInfinity);
        }

        // Half a unit of tolerance: rounding must not shrink a text that was measured for its box.
        bool Fits() => Size.X <= room.X + 0.5f && (Lines.Count == 1 || Size.Y <= room.Y + 0.5f);
    }

    /// <summary>Puts the lines into their rectangle.</summary>
    internal void Align(Vector2 min, Vector2 room, TextAlignment alignment)
    {
        // The names go through the places row by row.
        var (row, column) = Math.DivRem((int)alignment, 3);
        var top = min.Y + room.Y - (room.Y - Size.Y) * row / 2f;
        for (var i = 0; i < Lines.Count; i++)
        {
            Lines[i] = Lines[i] with { Start = min.X + (room.X - Lines[i].Width) * column / 2f, Top = top };
            top -= Lines[i].Height;
        }
    }

    /// <summary>Upper end of the caret before a letter, and its height.</summary>
    internal (Vector2 Top, float Height) CaretAt(int index)
    {
        var line = Lines.Find(line => index < line.End);
        if (line.End > 0) return (new Vector2(line.Start + Letters[index].X, line.Top), line.Height);

        line = Lines[^1];
        return (new Vector2(line.Start + (line.End > line.First ? EndOf(Letters[line.End - 1]) : 0), line.Top), line.Height);
    }

    /// <summary>The letter before which a press sets the caret.</summary>
    internal int NearestLetter(Vector2 point)
    {
        var line = Lines.Find(line => point.Y >= line.Top - line.Height);
        if (line.Height == 0) line = Lines[^1];
        for (var i = line.First; i < line.End; i++)
        {
            if (point.X < line.Start + (Letters[i].X + EndOf(Letters[i])) / 2) return i;
        }

        return line.End;
    }

    /// <summary>The letter that lies under a point; -1 for none.</summary>
    internal int LetterAt(Vector2 point)
    {
        foreach (var line in Lines)
        {
            if (point.Y > line.Top || point.Y <= line.Top - line.Height) continue;
            for (var i = line.First; i < line.End; i++)
            {
                if (point.X >= line.Start + Letters[i].X && point.X < line.Start + EndOf(Letters[i])) return i;
            }
        }

        return -1;
    }

    private float EndOf(in Letter letter) => letter.X + letter.Advance * Scale;

    private void Take(List<Letter> letters)
    {
        _letters.Clear();
        _letters.AddRange(letters);
        foreach (ref var letter in Letters) Measure(ref letter);
    }

    private static void Measure(ref Letter letter)
    {
        // A picture's own width is set by who knows it.
        if (letter.Sprite >= 0) return;
        letter.Advance = letter.Character.Value == '\n' ? 0 : Fonts.AdvanceOf(letter.Character, letter.Size);
    }

    private void Break(float lineSpacing, float maxWidth)
    {
        Lines.Clear();
        var letters = Letters;
        var (first, lastBreak, x) = (0, 0, 0f);
        for (var i = 0; i < letters.Length; i++)
        {
            ref var letter = ref letters[i];
            if (i > first && LineBreaks.IsAllowed(letters[i - 1].Character, letter.Character)) lastBreak = i;

            var advance = letter.Advance * Scale;
            if (x + advance > maxWidth + 0.01f && i > first && letter.Character.Value is not (' ' or '\n'))
            {
                // A word longer than the line is cut where it meets the edge.
                var end = lastBreak > first ? lastBreak : i;
                AddLine(first, end, lineSpacing);
                (first, lastBreak, x) = (end, end, 0);
                i = end - 1;
                continue;
            }

            letter.X = x;
            x += advance;
            if (letter.Character.Value != '\n') continue;
            AddLine(first, i + 1, lineSpacing);
            (first, lastBreak, x) = (i + 1, i + 1, 0);
        }

        AddLine(first, letters.Length, lineSpacing);
        var size = Vector2.Zero;
        foreach (var line in Lines) size = new Vector2(Math.Max(size.X, line.Width), size.Y + line.Height);
        Size = size;
    }

    private void AddLine(int first, int end, float lineSpacing)
    {
        var letters = Letters[first..end];
        var (width, fontSize) = (0f, 0f);
        foreach (ref readonly var letter in letters)
        {
            fontSize = Math.Max(fontSize, letter.Size);
            // Spaces at the end of a line don't count when it is aligned.
            if (letter.Character.Value is not (' ' or '\n')) width = letter.X + letter.Advance * Scale;
        }

        if (letters.Length == 0) fontSize = _letters.Count > 0 ? _letters[^1].Size : EmptySize;
        fontSize *= Scale;
        Lines.Add(new TextLine(first, end, width, fontSize * lineSpacing, fontSize));
    }

    /// <summary>Font size of a text without letters.</summary>
    internal float EmptySize { get; set; }
}
