using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>A corner of a flat picture in the world.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct QuadCorner(Vector3 Position, Vector2 TexturePoint, PackedColour Paint);

/// <summary>
/// Four-cornered pictures that change every frame: particles, lines, shadows. Add them all, send them once,
/// then draw them in any runs.
/// </summary>
internal sealed unsafe class QuadBuffer
{
    // Four corners each, counted in 16 bits.
    private const int MostQuads = 16_384;

    private readonly List<QuadCorner> _corners = [];
    private uint _id;
    private uint _memory;
    private CardMemory? _owned;

    /// <summary>How many were added since the last <see cref="Clear"/>.</summary>
    internal int Count => _corners.Count / 4;

    internal ReadOnlySpan<QuadCorner> Corners => CollectionsMarshal.AsSpan(_corners);

    internal void Clear() => _corners.Clear();

    /// <summary>Corners in order around the quad. Beyond what fits, the rest is left out.</summary>
    internal void Add(in QuadCorner a, in QuadCorner b, in QuadCorner c, in QuadCorner d)
    {
        if (Count == MostQuads) return;
        _corners.Add(a);
        _corners.Add(b);
        _corners.Add(c);
        _corners.Add(d);
    }

    internal void Send()
    {
        if (_corners.Count == 0) return;
        if (_owned is not { IsAlive: true }) Create();
        fixed (QuadCorner* data = CollectionsMarshal.AsSpan(_corners)) Rlgl.UpdateVertexBuffer(_memory, data, _corners.Count * sizeof(QuadCorner), 0);
    }

    internal void Draw(int first, int count)
    {
        Rlgl.EnableVertexArray(_id);
        Rlgl.DrawVertexArrayElements(first * 6, count * 6, null);
    }

    /// <summary>Gives the graphics card's memory back until something is sent again.</summary>
    internal void Unload() => _owned?.Free();

    private static CardMemory MemoryOf(uint id, uint corners, uint order) => new(() =>
    {
        Rlgl.UnloadVertexArray(id);
        Rlgl.UnloadVertexBuffer(corners);
        Rlgl.UnloadVertexBuffer(order);
    });

    private void Create()
    {
        _id = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_id);
        _memory = Rlgl.LoadVertexBuffer(null, MostQuads * 4 * sizeof(QuadCorner), true);
        GpuMesh.DescribePart(GpuMesh.PointPlace, 3, GpuMesh.Float, isFraction: false, sizeof(QuadCorner), 0);
        GpuMesh.DescribePart(GpuMesh.TexturePointPlace, 2, GpuMesh.Float, isFraction: false, sizeof(QuadCorner), 12);
        GpuMesh.DescribePart(GpuMesh.PaintPlace, 4, GpuMesh.Byte, isFraction: true, sizeof(QuadCorner), 20);

        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        uint order;
        fixed (ushort* data = indices) order = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        _owned = MemoryOf(_id, _memory, order);
    }
}
