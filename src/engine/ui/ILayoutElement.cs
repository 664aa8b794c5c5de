using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Something that knows how large it would like to be: a text, an image, a layout group.</summary>
public interface ILayoutElement
{
    /// <summary>In units of the canvas. The height may depend on the present width of the rectangle.</summary>
    Vector2 PreferredSize { get; }
}
