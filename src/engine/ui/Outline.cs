using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Draws an even edge around the letters of the text on its object.</summary>
public sealed class Outline : MeshEffect
{
    private Colour _colour = new(0.15f, 0.08f, 0.05f);
    private float _width = 1.5f;

    public Colour Colour { get => _colour; set => Set(ref _colour, value); }

    /// <summary>In units of the canvas.</summary>
    public float Width { get => _width; set => Set(ref _width, value); }

    public override void ModifyMesh(List<UiVertex> vertices) =>
        Object.Get<Text>()?.AddLayer(vertices, _width, 0, Vector2.Zero, _colour);
}
