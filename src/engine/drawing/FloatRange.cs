namespace Orveline.Engine;

/// <summary>A number that is drawn anew each time between two bounds; a plain number is always itself.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    internal float Pick(Random random) => Min + (Max - Min) * random.NextSingle();
}
