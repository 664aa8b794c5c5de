using System.Numerics;

namespace Orveline.Engine;

/// <summary>Adds rectangles to a mesh: two triangles each, clockwise from the upper left and from the lower right corner.</summary>
internal static class Quads
{
    /// <summary>From lower left to upper right; texture coordinates from the top left to the bottom right.</summary>
    internal static void Add(List<UiVertex> vertices, Vector2 min, Vector2 max, Vector2 textureTopLeft, Vector2 textureBottomRight, PackedColour colour)
    {
        var topLeft = new UiVertex(new Vector3(min.X, max.Y, 0), colour, textureTopLeft);
        var topRight = new UiVertex(new Vector3(max, 0), colour, new Vector2(textureBottomRight.X, textureTopLeft.Y));
        var bottomRight = new UiVertex(new Vector3(max.X, min.Y, 0), colour, textureBottomRight);
        var bottomLeft = new UiVertex(new Vector3(min, 0), colour, new Vector2(textureTopLeft.X, textureBottomRight.Y));
        Add(vertices, topLeft, topRight, bottomRight, bottomLeft);
    }

    internal static void Add(List<UiVertex> vertices, UiVertex topLeft, UiVertex topRight, UiVertex bottomRight, UiVertex bottomLeft)
    {
        vertices.Add(topLeft);
        vertices.Add(topRight);
        vertices.Add(bottomRight);
        vertices.Add(bottomRight);
        vertices.Add(bottomLeft);
        vertices.Add(topLeft);
    }
}
