namespace Orveline.Engine;

/// <summary>Shows a stiff mesh where its object stands.</summary>
public sealed class ModelRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>
    /// Scenery hardly ever moves: it is drawn once, with soft shadows, into a picture behind everything
    /// else. So nothing may walk behind it, and moving it costs a new picture.
    /// </summary>
    public bool IsScenery { get; set; }
}
