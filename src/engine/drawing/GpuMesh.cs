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
    private readonly int _session = Window.Session;

    internal GpuMesh(MeshVertex[] vertices, ushort[] indices)
    {
        _indexCount = indices.Length;
        _id = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_id);
        fixed (MeshVertex* data = vertices) Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), false);
        Describe(PointPlace, 3, Float, isFraction: false, 0);
        Describe(NormalPlace, 3, Float, isFraction: false, 12);
        Describe(PaintPlace, 4, Byte, isFraction: true, 24);
        Describe(JointsPlace, 4, Byte, isFraction: false, 28);
        Describe(WeightsPlace, 4, Byte, isFraction: true, 32);
        Describe(TexturePointPlace, 2, Float, isFraction: false, 36);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();

        static void Describe(uint place, int count, int type, bool isFraction, int offset) =>
            DescribePart(place, count, type, isFraction, sizeof(MeshVertex), offset);
    }

    internal bool IsAlive => _session == Window.Session;

    internal static void DescribePart(uint place, int count, int type, bool isFraction, int size, int offset)
    {
        Rlgl.SetVertexAttribute(place, count, type, isFraction, size, offset);
        Rlgl.EnableVertexAttribute(place);
    }

    internal void Draw()
    {
        Rlgl.EnableVertexArray(_id);
        Rlgl.DrawVertexArrayElements(0, _indexCount, null);
    }
}
