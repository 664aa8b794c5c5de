using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Draws one triangle, plain or cut out of a picture.</summary>
[ScriptVisible]
public class Triangle : Graphic
{
    // Lower left, upper right and lower right corner of the picture.
    private static readonly Vector2[] _textureCoordinates = [new(0, 1), new(1, 0), new(1, 1)];

    // In the node's own units.
    public Vector2 positionA;
    public Vector2 positionB;
    public Vector2 positionC;

    public Texture? mainTexture => m_image?.Texture;

    [ScriptHidden]
    public override Texture? Texture => mainTexture;

    [Stored]
    private Sprite? m_image { get; set; }

    /// <summary>Sets the corners. They are seen when the mesh is built the next time.</summary>
    public void SetTriangle(Vector2 vect1, Vector2 vect2, Vector2 vect3)
    {
        (positionA, positionB, positionC) = (vect1, vect2, vect3);
    }

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        add(positionA, 0);
        add(positionB, 1);
        add(positionC, 2);

        void add(Vector2 position, int corner) => vertices.Add(new UiVertex(new Vector3(position, 0), Colour, _textureCoordinates[corner]));
    }
}
