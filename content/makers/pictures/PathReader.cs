/*
 * Reads path text from left to right and collects the edges that it describes. Read runs ReadAll,
 * which picks the command letters and has Draw fetch the numbers that each one needs. Curves and
 * arcs are cut into short pieces, and each edge goes through LineTo, which also moves the pen. The
 * place in the text, the pen, the start of the part and the last handle are shared state, so
 * numbers must be read in the order of the text.
 */
using System.Globalization;
using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>Turns path text into straight edges.</summary>
internal ref struct PathReader
{
    /// <summary>How far a straight edge may lie from the curve that it stands for.</summary>
    private const float Tolerance = 0.04f;

    private readonly ReadOnlySpan<char> _text;
    private readonly bool _close;
    private readonly List<(Vector2, Vector2)> _edges = [];
    private int _at;
    private Vector2 _start;
    private Vector2 _pen;
    private Vector2 _lastHandle;

    private PathReader(string text, bool close)
    {
        _text = text;
        _close = close;
    }

    /// <param name="path">the path text</param>
    /// <param name="close">whether each part ends where it began, as a filled shape needs</param>
    public static (Vector2 From, Vector2 To)[] Read(string path, bool close)
    {
        var reader = new PathReader(path, close);
        reader.ReadAll();
        return [.. reader._edges];
    }

    private void ReadAll()
    {
        // Text that begins with numbers is read as a move; a letter stays in force until the next
        // one.
        var command = 'M';
        while (SkipSpace())
        {
            if (char.IsLetter(_text[_at])) command = _text[_at++];
            Draw(command);

            // Further pairs of numbers after a move are lines.
            if (command == 'M') command = 'L';
            if (command == 'm') command = 'l';
        }

        if (_close) LineTo(_start);
    }

    private void Draw(char command)
    {
        // Taken before the pen moves, so all points of a lower-case curve count from where the
        // curve began.
        var origin = char.IsLower(command) ? _pen : Vector2.Zero;
        var handle = _pen;
        switch (char.ToUpperInvariant(command))
        {
            case 'M':
                // Closes the part before. At the first move pen and start are both zero, so
                // nothing is added.
                if (_close) LineTo(_start);
                _pen = _start = origin + Pair();
                break;
            case 'L': LineTo(origin + Pair()); break;
            case 'H': LineTo(new Vector2(origin.X + Number(), _pen.Y)); break;
            case 'V': LineTo(new Vector2(_pen.X, origin.Y + Number())); break;
            case 'Z': LineTo(_start); break;
            case 'C':
                var first = origin + Pair();
                handle = origin + Pair();
                CurveTo(first, handle, origin + Pair());
                break;
            case 'S':
                // Goes on smoothly from the curve before.
                var mirrored = 2 * _pen - _lastHandle;
                handle = origin + Pair();
                CurveTo(mirrored, handle, origin + Pair());
                break;
            case 'Q':
                var middle = origin + Pair();
                var end = origin + Pair();
                // The same curve as a cubic: its handles lie two thirds of the way from each end
                // to the middle point.
                CurveTo(Vector2.Lerp(_pen, middle, 2 / 3f), Vector2.Lerp(end, middle, 2 / 3f), end);
                break;
            case 'A':
                var radius = Pair();
                Number(); // the slant of the ellipse: none of ours has one
                // Both flags are read as ordinary numbers, so they must stand apart: "0 1", as
                // "01" would be a single 1.
                var large = Number() != 0;
                var clockwise = Number() != 0;
                ArcTo(radius, large, clockwise, origin + Pair());
                break;
            default:
                throw new FormatException($"path \"{_text}\": unknown letter '{command}'");
        }

        // After anything but C or S the handle is the pen itself, so a following S starts without
        // a mirrored bend.
        _lastHandle = char.ToUpperInvariant(command) is 'C' or 'S' ? handle : _pen;
    }

    private void LineTo(Vector2 end)
    {
        // Filled shapes drop edges without length; open lines keep them, so "M5 5L5 5" still
        // leaves a dot.
        if (end != _pen || !_close) _edges.Add((_pen, end));
        _pen = end;
    }

    private void CurveTo(Vector2 first, Vector2 second, Vector2 end)
    {
        var start = _pen;
        var bend = MathF.Max((start - 2 * first + second).Length(), (first - 2 * second + end).Length());
        // The gap to a chord is at most 0.75 * bend / steps², so a bend of 3 takes 8 steps and a
        // straight, even curve 1.
        var steps = 1 + (int)MathF.Sqrt(0.75f * bend / Tolerance);
        for (var i = 1; i < steps; i++)
        {
            var t = i / (float)steps;
            var rest = 1 - t;
            LineTo(rest * rest * rest * start + 3 * rest * rest * t * first + 3 * rest * t * t * second + t * t * t * end);
        }

        LineTo(end);
    }

    private void ArcTo(Vector2 radius, bool large, bool clockwise, Vector2 end)
    {
        // On a circle of radius 1 the centre lies beside the middle of the chord.
        var from = _pen / radius;
        var to = end / radius;
        var half = (to - from) / 2;
        var length = half.Length();
        if (length > 1)
        {
            // Too small to reach the end: the arc grows to a half circle.
            radius *= length;
            (from, to, half, length) = (from / length, to / length, half / length, 1);
        }

        // A quarter turn from the chord, as long as the centre is away from it: half a chord of
        // 0.6 gives 0.8.
        var side = new Vector2(-half.Y, half.X) / length * MathF.Sqrt(1 - length * length);
        var centre = (from + to) / 2 + (large == clockwise ? -side : side);

        var startAngle = MathF.Atan2(from.Y - centre.Y, from.X - centre.X);
        var turn = MathF.Atan2(to.Y - centre.Y, to.X - centre.X) - startAngle;
        // Angles grow clockwise, as y points down; a full turn more or less gives the way round
        // that was asked for.
        if (clockwise && turn < 0) turn += MathF.Tau;
        if (!clockwise && turn > 0) turn -= MathF.Tau;

        // A piece of angle a strays by about radius * a² / 8, so a half circle of radius 8 takes
        // 16 steps.
        var steps = 1 + (int)(MathF.Abs(turn) * MathF.Sqrt(MathF.Max(radius.X, radius.Y) / (8 * Tolerance)));
        for (var i = 1; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(startAngle + turn * i / steps);
            LineTo((centre + new Vector2(cos, sin)) * radius);
        }

        // Ends on the exact point, free of rounding from the angles.
        LineTo(end);
    }

    private Vector2 Pair() => new(Number(), Number());

    // Numbers stand without a space where a sign or a second point parts them: "1.5.8-2".
    private float Number()
    {
        SkipSpace();
        var start = _at;
        var point = false;
        while (_at < _text.Length && (char.IsAsciiDigit(_text[_at]) || _text[_at] == '-' && _at == start || _text[_at] == '.' && !point))
            point |= _text[_at++] == '.';

        // An empty piece fails here too, so a missing number ends in the exception.
        if (!float.TryParse(_text[start.._at], NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
            throw new FormatException($"path \"{_text}\": a number is missing at {start}");
        return number;
    }

    /// <summary>
    /// Skips only spaces and commas, and returns false at the end of the text, which ends ReadAll.
    /// </summary>
    private bool SkipSpace()
    {
        while (_at < _text.Length && _text[_at] is ' ' or ',') _at++;
        return _at < _text.Length;
    }
}
