using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Triangles with painted corners. Seen from outside, the corners of a triangle run counter-clockwise.
/// A mesh with joints bends: each corner follows up to four of them.
/// </summary>
public sealed class Mesh : IUnloadable
{
    private readonly MeshVertex[] _vertices;
    private readonly ushort[] _indices;
    private GpuMesh? _onCard;
    private Bounds?[]? _partBounds;

    /// <summary>Joints of one mesh; more would not fit into the shaders' memory.</summary>
    public const int MostJoints = 64;

    /// <summary>How far outlines may lie around a mesh, as a part of its size.</summary>
    internal const float OutlineReach = 0.05f;

    public Mesh(string name, MeshVertex[] vertices, ushort[] indices, Matrix4x4[]? bindPoses = null)
    {
        if (indices.Length % 3 != 0 || indices.Any(index => index >= vertices.Length))
            throw new ArgumentException($"{name}: the indices aren't whole triangles of its {vertices.Length} corners");
        if (bindPoses?.Length > MostJoints) throw new ArgumentException($"{name}: {bindPoses.Length} joints, at most {MostJoints} allowed");

        (Name, _vertices, _indices, BindPoses) = (name, vertices, indices, bindPoses ?? []);
        Bounds = Bounds.Around(vertices.Select(vertex => vertex.Position));
        BentForm = Array.TrueForAll(vertices, static vertex => vertex.Weights.A == byte.MaxValue) ? DrawForm.HasStiffParts : DrawForm.Bends;
    }

    public string Name { get; }

    public IReadOnlyList<MeshVertex> Vertices => _vertices;

    public IReadOnlyList<ushort> Indices => _indices;

    /// <summary>For each joint: from the mesh's space into the joint's, as they stood when they were joined.</summary>
    public IReadOnlyList<Matrix4x4> BindPoses { get; }

    /// <summary>How its joints are to move it.</summary>
    internal DrawForm BentForm { get; }

    /// <summary>Around the mesh as it was made, before joints bend it.</summary>
    public Bounds Bounds { get; }

    /// <summary>For each joint, what may follow it, with its outline; none where nothing does.</summary>
    internal IReadOnlyList<Bounds?> PartBounds => _partBounds ??= FindParts();

    /// <summary>Gives the graphics card's memory back until the mesh is drawn again.</summary>
    public void Unload() => _onCard?.Free();

    /// <summary>The mesh on the graphics card. Only while the window is open.</summary>
    internal GpuMesh OnCard => _onCard is { IsAlive: true } ? _onCard : _onCard = new GpuMesh(_vertices, _indices);

    private Bounds?[] FindParts()
    {
        var parts = new Bounds?[byte.MaxValue + 1];
        var reach = Bounds.Size * OutlineReach;
        foreach (var vertex in _vertices)
        {
            var (joints, weights) = (vertex.Joints, vertex.Weights);
            Add(joints.A, weights.A, vertex.Position);
            Add(joints.B, weights.B, vertex.Position);
            Add(joints.C, weights.C, vertex.Position);
            Add(joints.D, weights.D, vertex.Position);
        }

        return parts;

        void Add(byte joint, byte weight, Vector3 point)
        {
            if (weight == 0) return;
            var (min, max) = (point - reach, point + reach);
            parts[joint] = parts[joint] is { } part ? new Bounds(Vector3.Min(part.Min, min), Vector3.Max(part.Max, max)) : new Bounds(min, max);
        }
    }
}
