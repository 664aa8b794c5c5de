namespace Orveline.Content.Sound;

/// <summary>
/// The walls around a sound: eight echoes of unlike length that feed each other and grow duller each time.
/// </summary>
public sealed class Room
{
    private const double Dullness = 0.45;

    private readonly Echo[] _echoes;

    /// <param name="seconds">Time until an echo has died away by 60 dB.</param>
    /// <param name="size">1 is a hall; a smaller number brings the walls nearer.</param>
    public Room(double seconds, double size)
    {
        // Lengths in samples without a common factor, so that no two echoes fall together.
        int[] lengths = [1187, 1361, 1559, 1747, 1951, 2143, 2351, 2557];
        _echoes = [.. lengths.Select(length => new Echo((int)(length * size), seconds))];
    }

    /// <summary>Sets a short sound into a small room, so that the whole kit seems to lie on one table.</summary>
    public static StereoSound OnTable(MonoSound sound)
    {
        const double echoSeconds = 0.15;

        // What lies below 45 Hz only moves the loudspeaker.
        sound.Filter(Band.High, _ => 45).Trim();
        sound.Lengthen(sound.Samples.Length + (int)(echoSeconds * MonoSound.Rate));

        var stereo = new StereoSound([.. sound.Samples], [.. sound.Samples]);
        var toTheWalls = Array.ConvertAll(sound.Samples, sample => sample * 0.2f);
        new Room(seconds: 0.3, size: 0.4).AddEchoes(stereo, toTheWalls);

        var fadeStart = stereo.Length - echoSeconds * MonoSound.Rate;
        for (var i = (int)fadeStart; i < stereo.Length; i++)
        {
            var level = (float)((stereo.Length - i) / (stereo.Length - fadeStart));
            stereo.Left[i] *= level;
            stereo.Right[i] *= level;
        }
        return stereo;
    }

    /// <summary>Sets a piece that repeats into a hall: its beginning still hears the echoes of its end.</summary>
    /// <param name="toTheWalls">The part of the piece that the walls throw back, as long as the piece.</param>
    public static void AroundLoop(StereoSound loop, float[] toTheWalls, double seconds)
    {
        var hall = new Room(seconds, size: 1);
        foreach (var sample in toTheWalls)
            hall.Next(sample);
        hall.AddEchoes(loop, toTheWalls);
    }

    private void AddEchoes(StereoSound sound, float[] toTheWalls)
    {
        for (var i = 0; i < toTheWalls.Length; i++)
        {
            var (left, right) = Next(toTheWalls[i]);
            sound.Left[i] += (float)left;
            sound.Right[i] += (float)right;
        }
    }

    /// <summary>Sends one sample to the walls and gives what comes back to each ear.</summary>
    private (double Left, double Right) Next(double sample)
    {
        double left = 0, right = 0;
        for (var i = 0; i < _echoes.Length; i += 2)
        {
            left += _echoes[i].Hear();
            right += _echoes[i + 1].Hear();
        }

        // Each echo gets back what it gave, less an equal share of all: so the sum neither grows nor fades by itself.
        var share = (left + right) * 2 / _echoes.Length;
        foreach (var echo in _echoes)
            echo.Send(sample + echo.Heard - share);
        return (left / 2, right / 2);
    }

    /// <summary>The way to one wall and back.</summary>
    private sealed class Echo(int length, double fadeSeconds)
    {
        private readonly float[] _way = new float[length];
        private readonly double _kept = Math.Pow(0.001, length / (fadeSeconds * MonoSound.Rate));
        private double _dulled;
        private int _place;

        public double Heard { get; private set; }

        public double Hear()
        {
            _dulled += (1 - Dullness) * (_way[_place] - _dulled);
            return Heard = _dulled * _kept;
        }

        public void Send(double sample)
        {
            _way[_place] = (float)sample;
            _place = _place + 1 == _way.Length ? 0 : _place + 1;
        }
    }
}
