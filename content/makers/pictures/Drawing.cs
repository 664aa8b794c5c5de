using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>A picture of the interface that is still to be drawn. Its measures are canvas pixels.</summary>
/// <param name="Name">the file name without its ending</param>
/// <param name="Width">the width on the canvas</param>
/// <param name="Height">the height on the canvas</param>
/// <param name="Paint">what lies on a point of the picture</param>
/// <param name="Slice">
/// the border that keeps its size when the picture is stretched; 0 for a picture that is stretched as a whole
/// </param>
/// <param name="Outset">how far the picture reaches beyond the part that it belongs to (shadows, glows)</param>
internal sealed record Drawing(string Name, int Width, int Height, Func<Vector2, Layers> Paint, int Slice = 0, int Outset = 0)
{
    public Picture ToPicture() => Painter.Paint(Width, Height, Paint);
}
