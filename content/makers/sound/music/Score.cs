using System.Globalization;

namespace Orveline.Content.Sound.Music;

/// <summary>A note to be played. A soft one accompanies; the others carry the beat or the tune.</summary>
public readonly record struct Note(int Key, double Beat, double Beats, bool IsSoft);

/// <summary>
/// Reads music written as text. A word is a note and its length in beats, "F#5:1.5"; without a length it lasts one step.
/// "A3+C#4" sounds together, "(A3)" is soft, "-" is a rest, and "|" only helps the eye.
/// </summary>
public static class Score
{
    /// <summary>A line of notes with names.</summary>
    public static List<Note> Melody(string text, double step = 1)
    {
        var notes = new List<Note>();
        Read(text, step, startBeat: 0, Notes.Key, notes);
        return notes;
    }

    /// <summary>
    /// Plays a pattern once for each chord. Its notes are numbers, which count the chord's notes from below,
    /// and "B" for the bass note or "B^" for the octave above it.
    /// </summary>
    public static List<Note> Accompaniment(string chords, string pattern, string lowest, double step = 1)
    {
        var lowestKey = Notes.Key(lowest);
        var notes = new List<Note>();
        double beat = 0;
        foreach (var chord in Words(chords))
            beat = Read(pattern, step, beat, word => KeyInChord(chord, word, lowestKey), notes);
        return notes;
    }

    private static int KeyInChord(string chord, string word, int lowestKey) => word switch
    {
        "B" => Notes.Bass(chord, lowestKey),
        "B^" => Notes.Bass(chord, lowestKey) + 12,
        _ => Notes.Chord(chord, lowestKey).ElementAt(int.Parse(word, CultureInfo.InvariantCulture) - 1),
    };

    /// <summary>Adds the notes of a text and returns the beat on which it ends.</summary>
    private static double Read(string text, double step, double startBeat, Func<string, int> keyOf, List<Note> notes)
    {
        var beat = startBeat;
        foreach (var word in Words(text))
        {
            var parts = word.Split(':');
            var beats = parts.Length == 1 ? step : double.Parse(parts[1], CultureInfo.InvariantCulture);
            var isSoft = parts[0].StartsWith('(');

            if (parts[0] != "-")
                foreach (var name in parts[0].Trim('(', ')').Split('+'))
                    notes.Add(new Note(keyOf(name), beat, beats, isSoft));
            beat += beats;
        }
        return beat;
    }

    private static string[] Words(string text) =>
        text.Split([' ', '|', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries);
}
