using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Icons in white, to be tinted. Each comes plain ("icon-", for ink on paper and ivory) and with a dark shadow below
/// ("raised-", for cream on wood, felt and colour); the shadow stays dark under any tint.
/// </summary>
internal static class Icons
{
    private const int Size = 24;
    private const float ShadowDrop = 1.5f;

    public static IEnumerable<Drawing> All => IconShapes.Names.SelectMany(Draw);

    private static IEnumerable<Drawing> Draw(string name)
    {
        var shape = IconShapes.Get(name).Place(Size / IconShapes.Size, 0, 0);
        yield return new Drawing("icon-" + name, Size, Size, point => Layers.None.Fill(shape.Inside(point), Colours.White));
        yield return new Drawing("raised-" + name, Size, Size, point => Layers.None
            .Fill(shape.Inside(point - new Vector2(0, ShadowDrop)), Colours.Outline, 0.8f)
            .Fill(shape.Inside(point), Colours.White));
    }
}
