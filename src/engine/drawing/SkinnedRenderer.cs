namespace Orveline.Engine;

/// <summary>Shows a mesh that bends with its joints.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>The objects that move the mesh, in the order of its bind poses.</summary>
    public IReadOnlyList<Transform> Joints { get; set; } = [];

    /// <summary>Whether its outline darkens the ground.</summary>
    public bool CastsShadow { get; set; } = true;
}
