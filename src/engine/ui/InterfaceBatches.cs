using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine.UI;

/// <summary>A graphic as it is drawn now: where, how strongly, and the area of the screen that shows it.</summary>
internal readonly record struct InterfacePart(Graphic Graphic, Material Material, Matrix3x2 ToScreen, float Alpha, ScreenArea Seen, ScreenArea? Clip);

/// <summary>
/// Parts of the interface that are drawn together. All triangles go to the graphics card in one piece; those with the
/// same texture, shader and mask share a draw call, if nothing lies between them.
/// </summary>
internal sealed class InterfaceBatches
{
    private static readonly Painter Painter = new();
    private static readonly CameraPicture EffectPicture = new();

    private readonly List<Link> _links = [];
    private readonly List<Corner> _corners = [];
    private readonly List<Batch> _batches = [];
    private uint _vertexArray;
    private uint _buffer;
    private int _bufferSize;
    private int _session;

    internal void Clear()
    {
        _links.Clear();
        _batches.Clear();
    }

    internal void Add(in InterfacePart part)
    {
        var index = FindBatch(part);
        if (index < 0)
        {
            index = _batches.Count;
            _batches.Add(new Batch(part.Graphic.Texture, part.Material, part.Clip));
        }

        var batch = _batches[index];
        _batches[index] = batch with { Count = batch.Count + part.Graphic.Vertices.Length, LastLink = _links.Count };
        _links.Add(new Link(part, batch.LastLink));
    }

    /// <summary>Neighbouring effects are drawn together, so that the nearer one hides the other.</summary>
    internal void Add(in DrawnEffect effect)
    {
        if (_batches.Count > 0 && _batches[^1] is { Effects: { } others } last && last.Canvas == effect.Canvas) others.Add(effect.Renderer);
        else _batches.Add(new Batch(null, null, null) { Canvas = effect.Canvas, Effects = [effect.Renderer] });
    }

    internal void Add(RestingInterface resting) => _batches.Add(new Batch(null, null, null) { Resting = resting });

    /// <summary>Once all are there: sends the corners of each batch side by side, its parts in the order in which they came.</summary>
    internal void Send()
    {
        _corners.Clear();
        for (var i = 0; i < _batches.Count; i++)
        {
            var batch = _batches[i] = _batches[i] with { First = _corners.Count };
            var end = batch.First + batch.Count;
            CollectionsMarshal.SetCount(_corners, end);
            var corners = CollectionsMarshal.AsSpan(_corners);
            for (var at = batch.LastLink; at >= 0; at = _links[at].Before)
            {
                var part = _links[at].Part;
                end -= part.Graphic.Vertices.Length;
                Write(part, corners[end..]);
            }
        }

        if (_corners.Count > 0) SendCorners();
    }

    /// <param name="isOntoClear">Whether they are drawn into a clear picture, which is to know how much of itself they cover.</param>
    internal void Draw(bool isOntoClear = false)
    {
        if (_batches.Count == 0) return;
        // What the drawing library has gathered so far lies below.
        Rlgl.DrawRenderBatchActive();
        BeginGraphics(isOntoClear);
        foreach (var batch in _batches)
        {
            if (batch.Effects != null) EffectPicture.DrawOver(Painter, WorldView(batch.Canvas!), batch.Effects);
            batch.Resting?.Draw();
            if (batch.Count > 0) Draw(batch);
            else BeginGraphics(isOntoClear);
        }

        Painter.End();
    }

    /// <summary>The first batch that can take a part: nothing drawn after it lies below the part.</summary>
    private int FindBatch(in InterfacePart part)
    {
        var (found, texture) = (-1, part.Graphic.Texture);
        for (var i = _batches.Count - 1; i >= 0 && _batches[i].Count > 0; i--)
        {
            var batch = _batches[i];
            if (batch.Texture == texture && batch.Material == part.Material && batch.Clip == part.Clip) found = i;
            if (Touches(batch, part.Seen)) break;
        }

        return found;
    }

    private bool Touches(in Batch batch, in ScreenArea seen)
    {
        for (var i = batch.LastLink; i >= 0; i = _links[i].Before)
        {
            if (!_links[i].Part.Seen.Intersect(seen).IsEmpty) return true;
        }

        return false;
    }

    private static void Write(in InterfacePart part, Span<Corner> corners)
    {
        var vertices = part.Graphic.Vertices;
        var toScreen = part.ToScreen;
        var tint = part.Graphic.Tint with { A = part.Alpha };
        var isTinted = tint != Colour.White;
        for (var i = 0; i < vertices.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            var (x, y) = (vertex.Position.X, vertex.Position.Y);
            corners[i] = new Corner(
                new Vector2(x * toScreen.M11 + y * toScreen.M21 + toScreen.M31, x * toScreen.M12 + y * toScreen.M22 + toScreen.M32),
                vertex.TextureCoordinate,
                isTinted ? (Colour)vertex.Colour * tint : vertex.Colour);
        }
    }

    private unsafe void SendCorners()
    {
        var size = _corners.Count * sizeof(Corner);
        if (size > _bufferSize || _session != GraphicsSession.Number) MakeBuffer(size * 3 / 2);
        fixed (Corner* corners = CollectionsMarshal.AsSpan(_corners)) Rlgl.UpdateVertexBuffer(_buffer, corners, size, 0);
    }

    private unsafe void MakeBuffer(int size)
    {
        // What belonged to an earlier window is gone with it.
        if (_buffer != 0 && _session == GraphicsSession.Number)
        {
            Rlgl.UnloadVertexBuffer(_buffer);
            Rlgl.UnloadVertexArray(_vertexArray);
        }

        (_bufferSize, _session) = (size, GraphicsSession.Number);
        _vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_vertexArray);
        _buffer = Rlgl.LoadVertexBuffer(null, size, true);
        GpuMesh.DescribePart(GpuMesh.PointPlace, 2, GpuMesh.Float, isFraction: false, sizeof(Corner), 0);
        GpuMesh.DescribePart(GpuMesh.TexturePointPlace, 2, GpuMesh.Float, isFraction: false, sizeof(Corner), 8);
        GpuMesh.DescribePart(GpuMesh.PaintPlace, 4, GpuMesh.Byte, isFraction: true, sizeof(Corner), 16);
        Rlgl.DisableVertexArray();
    }

    private void Draw(in Batch batch)
    {
        if (batch.Clip is { } clip) Cut(clip);
        Painter.Use(batch.Material!, batch.Texture);
        // After the material: a change of its blending makes the library put the vertices away.
        Rlgl.EnableVertexArray(_vertexArray);
        Rlgl.DrawVertexArray(batch.First, batch.Count);
        if (batch.Clip != null) Rlgl.DisableScissorTest();
    }

    private static void BeginGraphics(bool isOntoClear)
    {
        Painter.Begin(PixelView(), isOntoClear: isOntoClear);
        Rlgl.DisableDepthTest();
    }

    /// <summary>Shows points of the world where a canvas has them, without perspective.</summary>
    private static CameraView WorldView(Canvas canvas)
    {
        // Things may reach this many pixels before and behind the canvas.
        const float Depth = 2000;
        var toPicture = canvas.ScreenMatrix * Matrix4x4.CreateScale(1, 1, 1 / Depth) * PixelView().ViewProjection;
        var place = canvas.Transform;
        return new CameraView(toPicture, place.Position - place.Forward * Depth, place.Rotation);
    }

    /// <summary>Shows pixels, y up, where they are.</summary>
    private static CameraView PixelView()
    {
        var toPicture = Matrix4x4.CreateScale(2 / Window.Size.X, 2 / Window.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        return new CameraView(toPicture, Vector3.Zero, Quaternion.Identity);
    }

    private static void Cut(ScreenArea clip)
    {
        var (left, bottom) = ((int)MathF.Round(clip.Min.X), (int)MathF.Round(clip.Min.Y));
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, bottom, (int)MathF.Round(clip.Max.X) - left, (int)MathF.Round(clip.Max.Y) - bottom);
    }

    /// <summary>A vertex as the graphics card gets it, in pixels.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector2 Position, Vector2 TextureCoordinate, PackedColour Colour);

    /// <summary>A part in its batch, and the one before it there.</summary>
    private readonly record struct Link(InterfacePart Part, int Before);

    /// <summary>What one draw call shows: a run of corners, or in its place some effects or the picture of what rests.</summary>
    private readonly record struct Batch(Texture? Texture, Material? Material, ScreenArea? Clip)
    {
        internal int First { get; init; }
        internal int Count { get; init; }
        internal int LastLink { get; init; } = -1;
        internal Canvas? Canvas { get; init; }
        internal List<Renderer>? Effects { get; init; }
        internal RestingInterface? Resting { get; init; }
    }
}
