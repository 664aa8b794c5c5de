namespace Orveline.Engine;

/// <summary>
/// What the interface has to draw and lay out again. Objects write it down here, and the interface looks when it is due:
/// so the scene needn't know it.
/// </summary>
internal static class InterfaceChanges
{
    private static readonly HashSet<RectTransform> Sizes = [];

    /// <summary>Goes up with each change.</summary>
    internal static int Count { get; private set; }

    internal static void Add() => Count++;

    /// <summary>Something at this rectangle changed that sizes and places around it may depend on.</summary>
    internal static void AddSize(RectTransform rect)
    {
        Count++;
        Sizes.Add(rect);
    }

    internal static RectTransform[] TakeSizes()
    {
        if (Sizes.Count == 0) return [];
        RectTransform[] sizes = [.. Sizes];
        Sizes.Clear();
        return sizes;
    }
}
