namespace Orveline.Engine;

/// <summary>
/// The game's common source of chance, for what is only seen or heard. What must come out alike for
/// every player has a generator of its own, seeded by the server.
/// </summary>
public static class Chance
{
    // Every step between 0 and 1 that a float tells apart evenly.
    private const int FloatSteps = 1 << 24;

    private static Random s_random = new();

    /// <summary>From 0 to 1, both included.</summary>
    public static float Value => s_random.Next(FloatSteps + 1) / (float)FloatSteps;

    /// <summary>The upper bound is excluded, unless both are the same.</summary>
    public static int Range(int from, int to) => s_random.Next(from, to);

    /// <summary>Both bounds are included.</summary>
    public static float Range(float from, float to) => from + (to - from) * Value;

    /// <summary>The same seed gives the same numbers again.</summary>
    public static void Seed(int seed) => s_random = new Random(seed);
}
