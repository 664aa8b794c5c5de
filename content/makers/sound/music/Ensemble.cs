namespace Orveline.Content.Sound.Music;

/// <summary>
/// A few players in a hall. Their piece runs in a ring: what still sounds at its end goes on at its beginning,
/// so it can repeat for ever without a seam.
/// </summary>
/// <param name="seed">Decides how the players stray from exact time and loudness.</param>
public sealed class Ensemble(double beatsPerMinute, int beats, int seed)
{
    private readonly Random _chance = new(seed);
    private readonly List<PlayedNote> _notes = [];

    /// <param name="side">-1 is left, 1 is right.</param>
    /// <param name="echo">How much of the player comes back from the walls.</param>
    /// <param name="softly">Loudness of soft notes, as a part of the others'.</param>
    public Player Seat(Instrument instrument, double loudness, double side = 0, double echo = 0.3, double softly = 0.6) =>
        new(this, instrument, loudness, softly, side, echo);

    /// <summary>Plays all notes, with the hall around them.</summary>
    public StereoSound Record(double hallSeconds)
    {
        var piece = new StereoSound((int)Math.Round(SecondsOf(beats) * MonoSound.Rate));
        var toTheWalls = new float[piece.Length];

        // Equal notes are worked out once, side by side with others. They are added in order,
        // because the order decides how the sums are rounded.
        var sounds = _notes.GroupBy(note => (note.Player, note.Key, note.Seconds))
            .AsParallel().AsOrdered()
            .Select(notes => (notes, notes.Key.Player.Instrument(notes.Key.Key, notes.Key.Seconds)));
        foreach (var (notes, sound) in sounds)
            foreach (var note in notes)
                note.AddTo(piece, toTheWalls, sound);

        Room.AroundLoop(piece, toTheWalls, hallSeconds);
        return piece;
    }

    private double SecondsOf(double count) => count * 60 / beatsPerMinute;

    private void Add(Player player, Note note, double loudness)
    {
        // Nobody is exactly on time or twice equally loud.
        const double latestSeconds = 0.012;
        var start = SecondsOf(note.Beat) + _chance.NextDouble() * latestSeconds;
        loudness *= 0.9 + 0.2 * _chance.NextDouble();
        _notes.Add(new PlayedNote(player, note.Key, SecondsOf(note.Beats), start, loudness));
    }

    /// <summary>Someone with an instrument and a place in the hall.</summary>
    public sealed class Player(Ensemble ensemble, Instrument instrument, double loudness, double softly, double side, double echo)
    {
        // Between the ears the sum of the powers, not of the levels, stays the same.
        internal readonly double Left = Math.Cos((side + 1) * Math.PI / 4);
        internal readonly double Right = Math.Sin((side + 1) * Math.PI / 4);

        internal Instrument Instrument => instrument;
        internal double Echo => echo;

        /// <param name="transpose">Semitones up, or down if negative.</param>
        public void Play(IEnumerable<Note> notes, double fromBeat = 0, int transpose = 0)
        {
            foreach (var note in notes)
            {
                var placed = note with { Beat = fromBeat + note.Beat, Key = note.Key + transpose };
                ensemble.Add(this, placed, note.IsSoft ? loudness * softly : loudness);
            }
        }
    }

    private sealed record PlayedNote(Player Player, int Key, double Seconds, double Start, double Loudness)
    {
        public void AddTo(StereoSound piece, float[] toTheWalls, MonoSound sound)
        {
            var left = (float)(Loudness * Player.Left);
            var right = (float)(Loudness * Player.Right);
            var echo = (float)(Loudness * Player.Echo);

            var place = (int)(Start * MonoSound.Rate) % piece.Length;
            foreach (var sample in sound.Samples)
            {
                piece.Left[place] += sample * left;
                piece.Right[place] += sample * right;
                toTheWalls[place] += sample * echo;
                place = place + 1 == piece.Length ? 0 : place + 1;
            }
        }
    }
}
