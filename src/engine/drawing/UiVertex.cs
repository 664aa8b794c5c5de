using System.Numerics;

namespace Orveline.Engine;

/// <summary>A corner of a triangle of the interface.</summary>
public struct UiVertex(Vector3 position, PackedColour colour, Vector2 textureCoordinate)
{
    /// <summary>In the graphic's own units, from its pivot; y up.</summary>
    public Vector3 Position = position;

    public PackedColour Colour = colour;

    /// <summary>0 to 1 over the texture, from its top left corner.</summary>
    public Vector2 TextureCoordinate = textureCoordinate;
}
