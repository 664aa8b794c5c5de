namespace Orveline.Content.Sound;

/// <summary>One way in which a thing rings: its pitch as a ratio to the lowest one, and its strength.</summary>
public readonly record struct Mode(double Ratio, double Strength)
{
    public static implicit operator Mode((double Ratio, double Strength) mode) => new(mode.Ratio, mode.Strength);
}

/// <summary>
/// What a thing is made of. Its modes ring at their own pitches, and the higher ones fade sooner.
/// How much sooner is the inner friction, by which the ear tells wood from porcelain.
/// </summary>
/// <param name="Grit">Strength of the noise in the first moment, when two surfaces meet.</param>
public sealed record Material(double Friction, double Grit, Mode[] Modes)
{
    /// <summary>A small block that lies on something: dry, with the ratios of a free bar.</summary>
    public static readonly Material Wood = new(Friction: 0.035, Grit: 0.9,
        [(1, 1), (1.72, 0.45), (2.76, 0.6), (3.9, 0.25), (5.4, 0.3), (7.1, 0.12), (8.9, 0.1)]);

    /// <summary>The table and the board on it: many low modes, soon over.</summary>
    public static readonly Material Board = new(Friction: 0.07, Grit: 0.8,
        [(1, 1), (1.38, 0.7), (1.93, 0.6), (2.41, 0.4), (3.17, 0.35), (4.3, 0.2), (5.8, 0.12)]);

    /// <summary>Pairs of close modes, as in a cup that isn't quite round, make the glaze shimmer.</summary>
    public static readonly Material Porcelain = new(Friction: 0.0032, Grit: 0.5,
        [(1, 1), (1.011, 0.5), (1.63, 0.35), (2.52, 0.5), (2.535, 0.25), (3.71, 0.25), (4.6, 0.15)]);

    public static readonly Material Glass = new(Friction: 0.0013, Grit: 0.12,
        [(1, 1), (1.004, 0.4), (2.32, 0.4), (4.25, 0.2), (6.63, 0.08)]);

    public static readonly Material Coin = new(Friction: 0.0009, Grit: 0.35,
        [(1, 0.8), (1.006, 0.5), (1.71, 0.8), (2.38, 0.6), (2.39, 0.3), (3.12, 0.3)]);

    public static readonly Material Steel = new(Friction: 0.0016, Grit: 0.5,
        [(1, 0.5), (1.53, 0.6), (2.14, 0.8), (2.83, 0.7), (3.66, 0.5), (4.41, 0.3), (5.3, 0.2)]);

    /// <summary>The bar of a celesta: its overtones are tuned two octaves and more above.</summary>
    public static readonly Material BellBar = new(Friction: 0.0011, Grit: 0.05,
        [(1, 1), (1.0015, 0.3), (4, 0.3), (10.2, 0.12)]);

    public static readonly Material DrumSkin = new(Friction: 0.045, Grit: 0.7,
        [(1, 1), (1.59, 0.6), (2.14, 0.4), (2.3, 0.3), (2.65, 0.25), (3.16, 0.15), (3.5, 0.1)]);
}
