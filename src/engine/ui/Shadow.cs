using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Draws a shadow below the graphic on its object. Under a text its edge may be soft.</summary>
public sealed class Shadow : MeshEffect
{
    private Colour _colour = new(0.08f, 0.03f, 0.015f, 0.75f);
    private Vector2 _offset = new(0, -1);
    private float _blur;

    public Colour Colour { get => _colour; set => Set(ref _colour, value); }

    /// <summary>In units of the canvas, y up.</summary>
    public Vector2 Offset { get => _offset; set => Set(ref _offset, value); }

    /// <summary>Over how many units the edge fades; for texts only.</summary>
    public float Blur { get => _blur; set => Set(ref _blur, value); }

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        if (Object.Get<Text>() is { } text)
        {
            text.AddLayer(vertices, 0, _blur, _offset, _colour);
            return;
        }

        var copies = new UiVertex[vertices.Count];
        for (var i = 0; i < copies.Length; i++)
        {
            var vertex = vertices[i];
            var alpha = _colour.A * vertex.Colour.A / 255f;
            copies[i] = new UiVertex(vertex.Position + new Vector3(_offset, 0), _colour.WithAlpha(alpha), vertex.TextureCoordinate);
        }

        vertices.InsertRange(0, copies);
    }
}
