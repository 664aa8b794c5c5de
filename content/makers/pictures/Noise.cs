using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>Numbers that look random but are the same in every run.</summary>
internal static class Noise
{
    /// <summary>A number from 0 to 1 for each whole place.</summary>
    public static float Grain(int x, int y, int seed)
    {
        var hash = (uint)x * 0x8DA6B343 ^ (uint)y * 0xD8163841 ^ (uint)seed * 0xCB1AB31F;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        hash = (hash ^ hash >> 12) * 0x297A2D39;
        return (hash ^ hash >> 15) / (float)uint.MaxValue;
    }

    /// <summary>
    /// Soft hills from 0 to 1 over a field with sides of 1, which repeats without a seam.
    /// <paramref name="columns"/> and <paramref name="rows"/> say how many hills it has.
    /// </summary>
    public static float Smooth(Vector2 place, int columns, int rows, int seed)
    {
        var x = place.X * columns;
        var y = place.Y * rows;
        var left = (int)MathF.Floor(x);
        var top = (int)MathF.Floor(y);
        var right = Wrap(left + 1, columns);
        var bottom = Wrap(top + 1, rows);
        var across = Curves.Ease(x - left);
        var down = Curves.Ease(y - top);
        left = Wrap(left, columns);
        top = Wrap(top, rows);

        var above = float.Lerp(Grain(left, top, seed), Grain(right, top, seed), across);
        var below = float.Lerp(Grain(left, bottom, seed), Grain(right, bottom, seed), across);
        return float.Lerp(above, below, down);
    }

    private static int Wrap(int value, int size) => (value % size + size) % size;
}
