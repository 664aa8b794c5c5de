/*
 * Copies a mesh's corners and indices to the graphics card once, and draws them from there. The
 * constructor records the layout in a vertex array, so Draw needs only that array and the number
 * of indices. CardMemory holds what frees the three card objects, and IsAlive turns false once
 * they are freed or their session has ended.
 */
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>A mesh in the graphics card's memory.</summary>
internal sealed unsafe class GpuMesh
{
    // The places of a corner's parts in "vertex.glsl".
    internal const uint PointPlace = 0;
    internal const uint TexturePointPlace = 1;
    internal const uint PaintPlace = 3;
    private const uint NormalPlace = 2;
    private const uint JointsPlace = 6;
    private const uint WeightsPlace = 7;

    internal const int Float = 0x1406;
    internal const int Byte = 0x1401;

    private readonly uint _id;
    private readonly int _indexCount;
    private readonly CardMemory _memory;

    internal GpuMesh(MeshVertex[] vertices, ushort[] indices)
    {
        _indexCount = indices.Length;
        _id = Rlgl.LoadVertexArray();
        // Must be bound before the buffers are loaded: it records the parts described below and
        // the index buffer.
        Rlgl.EnableVertexArray(_id);
        uint corners, order;
        fixed (MeshVertex* data = vertices) corners = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), false);
        // The offsets must match the fields of MeshVertex: the last part starts at 36 and takes 8
        // bytes, up to 44. Bytes marked as fractions reach the shader as 0 to 1, while joint
        // numbers keep their value.
        Describe(PointPlace, 3, Float, isFraction: false, 0);
        Describe(NormalPlace, 3, Float, isFraction: false, 12);
        Describe(PaintPlace, 4, Byte, isFraction: true, 24);
        Describe(JointsPlace, 4, Byte, isFraction: false, 28);
        Describe(WeightsPlace, 4, Byte, isFraction: true, 32);
        Describe(TexturePointPlace, 2, Float, isFraction: false, 36);
        fixed (ushort* data = indices) order = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        _memory = MemoryOf(_id, corners, order);

        static void Describe(uint place, int count, int type, bool isFraction, int offset) =>
            DescribePart(place, count, type, isFraction, sizeof(MeshVertex), offset);
    }

    internal bool IsAlive => _memory.IsAlive;

    internal void Free() => _memory.Free();

    internal static void DescribePart(uint place, int count, int type, bool isFraction, int size, int offset)
    {
        Rlgl.SetVertexAttribute(place, count, type, isFraction, size, offset);
        Rlgl.EnableVertexAttribute(place);
    }

    // Without a reference to the mesh itself, which would never be unused then.
    private static CardMemory MemoryOf(uint id, uint corners, uint order) => new(() =>
    {
        Rlgl.UnloadVertexArray(id);
        Rlgl.UnloadVertexBuffer(corners);
        Rlgl.UnloadVertexBuffer(order);
    });

    internal void Draw()
    {
        // The array stays bound afterwards. The null below means that indices are read from its
        // own buffer, from the start.
        Rlgl.EnableVertexArray(_id);
        Rlgl.DrawVertexArrayElements(0, _indexCount, null);
    }
}
