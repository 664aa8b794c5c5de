using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Draws a shadow below the graphic on its object. Under a text its edge may be soft.</summary>
public sealed class Shadow : MeshEffect
{
    // In units of the canvas, y up.
    private static readonly Vector2 Offset = new(0, -1);

    private Colour _colour = new(0.08f, 0.03f, 0.015f, 0.75f);
    private float _blur;

    public Colour Colour { get => _colour; set => Set(ref _colour, value); }

    /// <summary>Over how many units the edge fades; for texts only.</summary>
    public float Blur { get => _blur; set => Set(ref _blur, value); }

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        if (Object.Get<Text>() is { } text)
        {
            text.AddLayer(vertices, 0, _blur, Offset, _colour);
            return;
        }

        var copies = new UiVertex[vertices.Count];
        for (var i = 0; i < copies.Length; i++)
        {
            var vertex = vertices[i];
            var alpha = _colour.A * vertex.Colour.A / 255f;
            copies[i] = new UiVertex(vertex.Position + new Vector3(Offset, 0), _colour.WithAlpha(alpha), vertex.TextureCoordinate);
        }

        vertices.InsertRange(0, copies);
    }
}
