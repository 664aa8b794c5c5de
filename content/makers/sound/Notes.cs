namespace Orveline.Content.Sound;

/// <summary>Names of notes and chords. A key counts semitones; A4, at 440 Hz, is key 69.</summary>
public static class Notes
{
    private const int Octave = 12;

    public static double Pitch(int key) => 440 * Math.Pow(2, (key - 69) / (double)Octave);

    public static double Pitch(string note) => Pitch(Key(note));

    /// <summary>The key of a note such as "F#5" or "Bb3".</summary>
    public static int Key(string note)
    {
        if (!char.IsAsciiDigit(note[^1]))
            throw new ArgumentException($"Note \"{note}\" has no octave, such as the 5 in \"F#5\".");
        return Step(note[..^1]) + Octave * (note[^1] - '0' + 1);
    }

    /// <summary>The keys of a chord such as "Bm", "A7" or "D/F#", upwards from the lowest key allowed.</summary>
    public static IEnumerable<int> Chord(string chord, int lowestKey)
    {
        var root = chord.Split('/')[0];
        var kind = root.TrimStart("ABCDEFG".ToCharArray()).TrimStart('#', 'b');
        int[] steps = kind switch
        {
            "" => [0, 4, 7],
            "m" => [0, 3, 7],
            "7" => [0, 4, 7, 10],
            "m7" => [0, 3, 7, 10],
            _ => throw new ArgumentException($"Chord \"{chord}\": its kind \"{kind}\" is none of m, 7 and m7."),
        };
        var rootStep = Step(root[..^kind.Length]);
        return Enumerable.Range(lowestKey, 3 * Octave).Where(key => steps.Contains(Above(rootStep, key)));
    }

    /// <summary>The bass note of a chord: what stands after the slash, or else its root.</summary>
    public static int Bass(string chord, int lowestKey)
    {
        var note = chord.Split('/')[^1].TrimEnd('m', '7');
        return lowestKey + Above(lowestKey, Step(note));
    }

    /// <summary>How many semitones to go up from one note to the other, whatever their octaves.</summary>
    private static int Above(int from, int to) => ((to - from) % Octave + Octave) % Octave;

    private static int Step(string name)
    {
        var step = name.Length == 0 ? -1 : "C D EF G A B".IndexOf(name[0]);
        return (step, name.Length < 2 ? "" : name[1..]) switch
        {
            ( >= 0, "") => step,
            ( >= 0, "#") => step + 1,
            ( >= 0, "b") => step - 1,
            _ => throw new ArgumentException($"\"{name}\" is no note: A to G, then # or b, were expected."),
        };
    }
}
