/*
 * Writes two pieces on one eight-bar tune as text and records them in stereo. Play lays out tune,
 * middle and tune again, and leaves harmony and drums to PlayChords and PlayDrums; PressOn has a
 * single part with its own bass and lute, but shares the drums. Both seat instruments in an
 * Ensemble, give them notes placed by beat, and call Record last. The layers stay together because
 * a chord's pattern and a bar of melody both come to four beats.
 */
using static Orveline.Content.Sound.Music.Score;

namespace Orveline.Content.Sound.Music;

/// <summary>The fight: D minor in eighths, stressed 3 + 3 + 2, 24 bars in 45 seconds.</summary>
public static class FightMarch
{
    /// <summary>
    /// One chord lasts one bar, as the patterns played over it fill four beats; eight chords make
    /// the 32 beats of a part.
    /// </summary>
    private const string TuneChords = "Dm Dm Bb C | Dm F Gm A";
    private const string MiddleChords = "Bb C Dm Am/C | Gm Dm/F Eb A7";

    /// <summary>
    /// Read with a step of one beat, the hits fall on beats 0, 1.5 and 3 of the bar, and 1.5 + 1.5
    /// + 1 fills it.
    /// </summary>
    private const string Stabs = "1+2+3:1.5 1+2+3:1.5 1+2+3";

    private const string Tune = """
        D5:1.5 F5:1.5 E5 | D5:1.5 A4:1.5 C5 | D5:1.5 F5:1.5 D5  | E5:1.5 G5:1.5 E5
        D5:1.5 F5:1.5 A5 | C6:1.5 A5:1.5 F5 | Bb5:1.5 G5:1.5 D5 | C#5:1.5 E5:1.5 A4
        """;
    private const string Middle = """
        F4:3 D4       | G4:3 E4   | A4:3 F4            | E4:2 C4 E4
        Bb4:2 A4 G4   | A4:2 F4:2 | G4:1.5 Eb4:1.5 Bb3 | A3 C#4 E4 G4
        """;

    public static StereoSound Play()
    {
        const int part = 32;
        var band = new Ensemble(beatsPerMinute: 128, beats: 3 * part, seed: 2);

        var dulcimer = band.Seat(Instruments.Dulcimer, loudness: 0.5, side: 0.2);
        dulcimer.Play(Melody(Tune));
        dulcimer.Play(Melody(Tune), fromBeat: 2 * part);

        var viols = band.Seat(Instruments.Viols(rise: 0.08), loudness: 0.38, echo: 0.4, softly: 0.58);
        viols.Play(Melody(Middle), fromBeat: part);
        // The tune's text has no brackets, so its notes are marked soft here, to double the
        // dulcimer an octave lower.
        viols.Play(Melody(Tune).Select(note => note with { IsSoft = true }), fromBeat: 2 * part, transpose: -12);

        PlayChords(band, part);
        PlayDrums(band, bars: 24);
        return band.Record(hallSeconds: 1.2);
    }

    /// <summary>Its tune alone, faster and with a drum on each eighth: 8 bars in 12 seconds.</summary>
    public static StereoSound PressOn()
    {
        const int part = 32;
        var band = new Ensemble(beatsPerMinute: 160, beats: part, seed: 3);

        band.Seat(Instruments.Dulcimer, loudness: 0.5, side: 0.2).Play(Melody(Tune));
        band.Seat(Instruments.Viols(rise: 0.05), loudness: 0.34, echo: 0.3, softly: 0.7).Play(Melody(Tune), transpose: -12);
        band.Seat(Instruments.Bass, loudness: 0.4, echo: 0.05).Play(Accompaniment(TuneChords, "B B B^ B B B^ B B^", lowest: "A1", step: 0.5));
        band.Seat(Instruments.Lute, loudness: 0.14, side: -0.4).Play(Accompaniment(TuneChords, Stabs, lowest: "A3"));

        PlayDrums(band, bars: 8);
        var roll = band.Seat(Instruments.Drum, loudness: 0.34, side: 0.25, echo: 0.2, softly: 0.5);
        roll.Play(EachBar("G2 (G2) (G2) G2 (G2) (G2) G2 (G2)", bars: 8));
        return band.Record(hallSeconds: 1.2);
    }

    private static void PlayChords(Ensemble band, int part)
    {
        var bass = band.Seat(Instruments.Bass, loudness: 0.36, echo: 0.05);
        bass.Play(Accompaniment($"{TuneChords} {MiddleChords} {TuneChords}",
            "B (B) (B) B^ (B) (B) B^ (B)", lowest: "A1", step: 0.5));

        var lute = band.Seat(Instruments.Lute, loudness: 0.12, side: -0.4);
        lute.Play(Accompaniment(TuneChords, Stabs, lowest: "A3"));
        lute.Play(Accompaniment(TuneChords, Stabs, lowest: "A3"), fromBeat: 2 * part);

        var runs = band.Seat(Instruments.Dulcimer, loudness: 0.12, side: 0.4);
        runs.Play(Accompaniment(MiddleChords, "1 3 2 4 3 2 4 3", lowest: "A3", step: 0.5), fromBeat: part);

        var softViols = band.Seat(Instruments.Viols(rise: 0.16), loudness: 0.08, side: 0.35, echo: 0.4);
        softViols.Play(Accompaniment(TuneChords, "(1+2):4", lowest: "A2"));
        // Without brackets the pair is no longer soft; 16 chords of four beats carry it from beat
        // 32 to 96.
        softViols.Play(Accompaniment($"{MiddleChords} {TuneChords}", "1+2:4", lowest: "A2"), fromBeat: part);
    }

    private static void PlayDrums(Ensemble band, int bars)
    {
        // In steps of half a beat: 28 beats of rest, four short rests, then hits on beats 30, 30.5
        // and 31.5 of 32, leading into the next eight bars.
        const string rollInEighthBar = "-:28 - - - - G2 G2 - G2";

        var drum = band.Seat(Instruments.Drum, loudness: 0.6, side: -0.1, echo: 0.2, softly: 0.65);
        var highDrum = band.Seat(Instruments.Drum, loudness: 0.3, side: 0.2, echo: 0.2);
        var block = band.Seat(Instruments.WoodBlock, loudness: 0.6, side: -0.5);
        var shaker = band.Seat(Instruments.Shaker, loudness: 0.4, side: 0.5, echo: 0.1, softly: 0.55);

        drum.Play(EachBar("B1:1.5 (E2):1.5 (E2):1", bars));
        // The division drops a remainder: 24 bars give three rolls, 8 give one, and fewer than 8
        // give none.
        highDrum.Play(Melody(string.Join(' ', Enumerable.Repeat(rollInEighthBar, bars / 8)), step: 0.5));
        block.Play(EachBar("- - A#5 - - F#5 - A#5", bars));
        shaker.Play(EachBar("E8 (D8) (Eb8) E8 (D8) (Eb8) E8 (D8)", bars));
    }

    /// <summary>
    /// Joins the copies into one text, so that Melody's running beat places them bar after bar. The
    /// half-beat step applies only to words without a length of their own.
    /// </summary>
    private static List<Note> EachBar(string rhythm, int bars) => Melody(string.Join(' ', Enumerable.Repeat(rhythm, bars)), step: 0.5);
}
