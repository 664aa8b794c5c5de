namespace Orveline.Content.Sound;

/// <summary>The two shapes that most levels and pitches follow.</summary>
public static class Curves
{
    /// <summary>A level that rises smoothly to 1, then fades to a third in each further "fade" seconds.</summary>
    public static Curve Swell(double rise, double fade) => time =>
        time < rise ? 0.5 - 0.5 * Math.Cos(Math.PI * time / rise) : Math.Exp((rise - time) / fade);

    /// <summary>A pitch that glides to another, in steps that are equal to the ear, and stays there.</summary>
    public static Curve Glide(double from, double to, double seconds) => time =>
        from * Math.Pow(to / from, Math.Min(1, time / seconds));
}
