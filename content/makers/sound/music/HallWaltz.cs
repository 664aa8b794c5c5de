/*
 * Writes a waltz in three parts as text and records it in stereo. Play seats five instruments in
 * one Ensemble, gives them notes placed by beat, and calls Record last; the celesta leads the
 * outer parts and the viol the middle one. Melody bars and chord patterns come to three beats,
 * which keeps the layers together.
 */
using static Orveline.Content.Sound.Music.Score;

namespace Orveline.Content.Sound.Music;

/// <summary>Login, hall and preparing: a calm waltz in D major, 24 bars in 48 seconds.</summary>
public static class HallWaltz
{
    private const string TuneChords = "D A/C# Bm7 D/A | G D/F# Em7 A7";
    private const string MiddleChords = "G A F#m Bm | Em Bm/D G A7";
    /// <summary>
    /// Seven chords, not eight: the last bar stays open, so that bass and soft viols can add a
    /// plain D while the lute stops its wave.
    /// </summary>
    private const string LastChords = "D A/C# Bm7 D/A | G D/F# A7/E";

    private const string Tune = """
        F#5:1.5 E5:.5 D5 | E5:2 A4 | D5:1.5 C#5:.5 B4 | A4:2 B4:.5 C#5:.5
        D5:1.5 E5:.5 G5  | F#5:2 D5 | E5:1.5 F#5:.5 G5 | E5:3
        """;
    private const string Middle = """
        B3 D4 G4         | A4:2 E4 | F#4:1.5 E4:.5 C#4 | D4:2 F#4
        G4:1.5 F#4:.5 E4 | F#4:2 D4 | G4:1.5 E4:.5 B3  | A3 C#4 E4
        """;
    private const string LastTune = """
        F#5:1.5 E5:.5 D5 | E5:2 C#5 | D5:1.5 C#5:.5 B4 | A4:2 D5:.5 E5:.5
        G5:1.5 F#5:.5 D5 | A5:2 F#5 | G5 E5 C#5        | D5:3
        """;

    public static StereoSound Play()
    {
        const int part = 24;
        var band = new Ensemble(beatsPerMinute: 90, beats: 3 * part, seed: 1);
        var celesta = band.Seat(Instruments.Celesta, loudness: 0.34, side: 0.25, echo: 0.4);
        var lute = band.Seat(Instruments.Lute, loudness: 0.26, side: -0.35, softly: 0.75);
        var bass = band.Seat(Instruments.Bass, loudness: 0.42, echo: 0.1);
        var viol = band.Seat(Instruments.Viols(rise: 0.16), loudness: 0.32, side: 0.15, echo: 0.5, softly: 0.5);
        var softViols = band.Seat(Instruments.Viols(rise: 0.5), loudness: 0.08, side: 0.4, echo: 0.5);

        celesta.Play(Melody(Tune));
        viol.Play(Melody(Middle), fromBeat: part);
        celesta.Play(Melody(LastTune), fromBeat: 2 * part);
        viol.Play(Melody(LastTune).Select(note => note with { IsSoft = true }), fromBeat: 2 * part, transpose: -12);

        // A wave up the chord and down again, which comes to rest in the last bar.
        const string wave = "1 (2) (3) (4) (3) (2)";
        lute.Play(Accompaniment($"{TuneChords} {MiddleChords} {LastChords}", wave, lowest: "A3", step: 0.5));
        // The wave over 8 + 8 + 7 = 23 chords ends on beat 69; this soft chord fills the three
        // beats left.
        lute.Play(Melody("(D3+F#3+A3+D4+F#4):3"), fromBeat: 3 * part - 3);

        bass.Play(Accompaniment($"{TuneChords} {MiddleChords} {LastChords} D", "B:3", lowest: "D2"));
        // Sixteen chords of three beats, 8 + 7 and the added D, fill beats 24 to 72.
        softViols.Play(Accompaniment($"{MiddleChords} {LastChords} D", "1+2:3", lowest: "D3"), fromBeat: part);

        return band.Record(hallSeconds: 1.9);
    }
}
