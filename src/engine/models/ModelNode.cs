using System.Numerics;

namespace Orveline.Engine;

/// <summary>A named place in a model. The parent is an earlier node, or −1 for the model itself.</summary>
public sealed record ModelNode(string Name, int Parent, Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public Mesh? Mesh { get; init; }

    public Material? Material { get; init; }

    /// <summary>For a bending mesh: the nodes that move it, in the order of its bind poses.</summary>
    public IReadOnlyList<int> Joints { get; init; } = [];
}
