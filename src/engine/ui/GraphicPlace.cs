using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Where and how the objects above a graphic let it appear. Found anew when something in the tree changed.</summary>
/// <param name="Canvas">The root canvas.</param>
/// <param name="ToScreen">From the graphic's units to pixels, y up.</param>
/// <param name="Scale">Pixels of the screen for one unit of the canvas.</param>
/// <param name="Alpha">Product of all canvas groups.</param>
/// <param name="Clip">The part of the screen that masks leave free.</param>
/// <param name="BlocksRays">Whether the canvas groups let the pointer meet the graphic.</param>
/// <param name="Light">How far the pointer has lit up what the graphic belongs to.</param>
internal readonly record struct GraphicPlace(
    Canvas Canvas, Matrix3x2 ToScreen, float Scale, float Alpha, ScreenArea Clip, bool BlocksRays, float Light);

/// <summary>A rectangle of the screen in pixels, y up.</summary>
internal readonly record struct ScreenArea(Vector2 Min, Vector2 Max)
{
    internal bool IsEmpty => Max.X <= Min.X || Max.Y <= Min.Y;

    internal ScreenArea Intersect(ScreenArea other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    internal bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X < Max.X && point.Y < Max.Y;

    /// <summary>The smallest area that holds a rectangle after a transformation.</summary>
    internal static ScreenArea Around(Vector2 min, Vector2 max, Matrix3x2 toScreen)
    {
        var a = Vector2.Transform(min, toScreen);
        var b = Vector2.Transform(max, toScreen);
        var c = Vector2.Transform(new Vector2(min.X, max.Y), toScreen);
        var d = Vector2.Transform(new Vector2(max.X, min.Y), toScreen);
        return new ScreenArea(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }
}
