using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine.UI;

/// <summary>
/// Draws the interface over the scene. All triangles go to the graphics card in one piece, and only when
/// something changed; those with the same texture, shader and mask share a draw call, if nothing lies between them.
/// </summary>
internal static class InterfaceRenderer
{
    private static readonly List<Part> Parts = [];
    private static readonly List<Corner> Corners = [];
    private static readonly List<Batch> Batches = [];
    private static readonly Painter Painter = new();
    private static readonly CameraPicture EffectPicture = new();
    private static readonly Material Usual = new("interface");
    private static readonly Material Light = new("additive");
    private static readonly Material Small = new("interface-small");
    private static uint s_vertexArray;
    private static uint s_buffer;
    private static int s_bufferSize;
    private static int s_session;
    private static int s_drawnVersion = -1;

    internal static void Draw()
    {
        if (s_drawnVersion != InterfaceTree.Version || s_session != GraphicsSession.Number)
        {
            s_drawnVersion = InterfaceTree.Version;
            Gather();
            if (Corners.Count > 0) Send();
        }

        if (Batches.Count > 0) DrawBatches();
    }

    /// <summary>Brings all meshes to the screen and divides them into batches.</summary>
    internal static void Gather()
    {
        Parts.Clear();
        Batches.Clear();
        var screen = new ScreenArea(Vector2.Zero, Window.Size);
        var effects = InterfaceTree.Effects;
        var nextEffect = 0;
        for (var i = 0; i < InterfaceTree.Graphics.Count; i++)
        {
            for (; nextEffect < effects.Count && effects[nextEffect].GraphicsBelow <= i; nextEffect++) AddToBatch(effects[nextEffect]);
            var graphic = InterfaceTree.Graphics[i];
            var place = graphic.Place;
            var alpha = place.Alpha * graphic.Tint.A;
            if (graphic.ShowsNothing || alpha <= 0 || place.Clip.IsEmpty) continue;

            var toScreen = graphic.SnapsToPixels ? Snap(place.ToScreen, place.Scale) : place.ToScreen;
            var covered = ScreenArea.Around(graphic.Bounds.Min, graphic.Bounds.Max, toScreen).Intersect(screen);
            var seen = covered.Intersect(place.Clip);
            if (seen.IsEmpty) continue;

            // What lies inside its mask anyway can share a batch with what has none.
            ScreenArea? clip = seen == covered ? null : place.Clip;
            var part = new Part(graphic, toScreen, alpha, seen);
            AddToBatch(part, graphic.Material ?? (graphic.IsPictureSmall ? Small : Usual), clip);
            // Once more, faintly, onto itself: each colour gets lighter by the same part.
            if (place.Light > 0 && graphic.Material == null) AddToBatch(part with { Alpha = alpha * place.Light * PointerLook.MostLight }, Light, clip);
        }

        for (; nextEffect < effects.Count; nextEffect++) AddToBatch(effects[nextEffect]);
        PlaceCorners();
    }

    private static void AddToBatch(in Part part, Material material, ScreenArea? clip)
    {
        var texture = part.Graphic.Texture;
        var index = FindBatch(texture, material, clip, part.Seen);
        if (index < 0)
        {
            index = Batches.Count;
            Batches.Add(new Batch(texture, material, clip));
        }

        var batch = Batches[index];
        Batches[index] = batch with { Count = batch.Count + part.Graphic.Vertices.Length, LastPart = Parts.Count };
        Parts.Add(part with { PartBefore = batch.LastPart });
    }

    /// <summary>The first batch that can take a part: nothing drawn after it lies below the part.</summary>
    private static int FindBatch(Texture? texture, Material material, ScreenArea? clip, in ScreenArea seen)
    {
        var found = -1;
        for (var i = Batches.Count - 1; i >= 0 && Batches[i].Effects == null; i--)
        {
            var batch = Batches[i];
            if (batch.Texture == texture && batch.Material == material && batch.Clip == clip) found = i;
            if (Touches(batch, seen)) break;
        }

        return found;
    }

    private static bool Touches(in Batch batch, in ScreenArea seen)
    {
        for (var i = batch.LastPart; i >= 0; i = Parts[i].PartBefore)
        {
            if (!Parts[i].Seen.Intersect(seen).IsEmpty) return true;
        }

        return false;
    }

    /// <summary>Lays the corners of each batch side by side, its parts in the order in which they came.</summary>
    private static void PlaceCorners()
    {
        Corners.Clear();
        for (var i = 0; i < Batches.Count; i++)
        {
            var batch = Batches[i] = Batches[i] with { First = Corners.Count };
            var end = batch.First + batch.Count;
            CollectionsMarshal.SetCount(Corners, end);
            var corners = CollectionsMarshal.AsSpan(Corners);
            for (var at = batch.LastPart; at >= 0; at = Parts[at].PartBefore)
            {
                var part = Parts[at];
                end -= part.Graphic.Vertices.Length;
                Write(part, corners[end..]);
            }
        }
    }

    private static void Write(in Part part, Span<Corner> corners)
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

    /// <summary>Neighbouring effects are drawn together, so that the nearer one hides the other.</summary>
    private static void AddToBatch(in DrawnEffect effect)
    {
        if (Batches.Count > 0 && Batches[^1] is { Effects: { } others } last && last.Canvas == effect.Canvas) others.Add(effect.Renderer);
        else Batches.Add(new Batch(null, Usual, null) { Canvas = effect.Canvas, Effects = [effect.Renderer] });
    }

    /// <summary>Moves an upright graphic to whole pixels, which its mesh was made for.</summary>
    private static Matrix3x2 Snap(Matrix3x2 toScreen, float scale)
    {
        var isUpright = Math.Abs(toScreen.M12) < 1e-4f && Math.Abs(toScreen.M21) < 1e-4f;
        if (!isUpright || Math.Abs(toScreen.M11 - scale) > 1e-3f || Math.Abs(toScreen.M22 - scale) > 1e-3f) return toScreen;
        return toScreen with { M31 = MathF.Round(toScreen.M31), M32 = MathF.Round(toScreen.M32) };
    }

    private static unsafe void Send()
    {
        var size = Corners.Count * sizeof(Corner);
        if (size > s_bufferSize || s_session != GraphicsSession.Number) MakeBuffer(size * 3 / 2);
        fixed (Corner* corners = CollectionsMarshal.AsSpan(Corners)) Rlgl.UpdateVertexBuffer(s_buffer, corners, size, 0);
    }

    private static unsafe void MakeBuffer(int size)
    {
        // What belonged to an earlier window is gone with it.
        if (s_buffer != 0 && s_session == GraphicsSession.Number)
        {
            Rlgl.UnloadVertexBuffer(s_buffer);
            Rlgl.UnloadVertexArray(s_vertexArray);
        }

        (s_bufferSize, s_session) = (size, GraphicsSession.Number);
        s_vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(s_vertexArray);
        s_buffer = Rlgl.LoadVertexBuffer(null, size, true);
        GpuMesh.DescribePart(GpuMesh.PointPlace, 2, GpuMesh.Float, isFraction: false, sizeof(Corner), 0);
        GpuMesh.DescribePart(GpuMesh.TexturePointPlace, 2, GpuMesh.Float, isFraction: false, sizeof(Corner), 8);
        GpuMesh.DescribePart(GpuMesh.PaintPlace, 4, GpuMesh.Byte, isFraction: true, sizeof(Corner), 16);
        Rlgl.DisableVertexArray();
    }

    private static void DrawBatches()
    {
        // What the drawing library has gathered so far lies below.
        Rlgl.DrawRenderBatchActive();
        BeginGraphics();
        foreach (var batch in Batches)
        {
            if (batch.Effects != null)
            {
                EffectPicture.DrawOver(Painter, WorldView(batch.Canvas!), batch.Effects);
                BeginGraphics();
                continue;
            }

            if (batch.Clip is { } clip) Cut(clip);
            Painter.Use(batch.Material, batch.Texture);
            // After the material: a change of its blending makes the library put the vertices away.
            Rlgl.EnableVertexArray(s_vertexArray);
            Rlgl.DrawVertexArray(batch.First, batch.Count);
            if (batch.Clip != null) Rlgl.DisableScissorTest();
        }

        Painter.End();
    }

    private static void BeginGraphics()
    {
        Painter.Begin(PixelView());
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

    /// <summary>A graphic in its batch, with the area of the screen that shows it.</summary>
    private readonly record struct Part(Graphic Graphic, Matrix3x2 ToScreen, float Alpha, ScreenArea Seen)
    {
        internal int PartBefore { get; init; }
    }

    /// <summary>What one draw call shows: a run of corners, or some effects in their place.</summary>
    private readonly record struct Batch(Texture? Texture, Material Material, ScreenArea? Clip)
    {
        internal int First { get; init; }
        internal int Count { get; init; }
        internal int LastPart { get; init; } = -1;
        internal Canvas? Canvas { get; init; }
        internal List<Renderer>? Effects { get; init; }
    }
}
