using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using LibraryShader = Raylib_cs.Shader;

namespace Orveline.Engine.UI;

/// <summary>
/// Draws the interface over the scene. All triangles go to the graphics card in one piece, and only when
/// something changed; neighbours with the same texture, shader and mask share a draw call.
/// </summary>
internal static class InterfaceRenderer
{
    private const string VertexCode = """
        #version 330
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 textureCoordinate;
        layout(location = 2) in vec4 colour;
        uniform vec2 screen;
        out vec2 at;
        out vec4 paint;
        void main()
        {
            at = textureCoordinate;
            paint = colour;
            gl_Position = vec4(position / screen * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    // Pictures are drawn for large screens. Where a pixel covers more than two by two of theirs, one look isn't enough.
    private const string FragmentHead = """
        #version 330
        in vec2 at;
        in vec4 paint;
        uniform sampler2D picture;
        out vec4 result;
        vec4 look()
        {
            vec2 covered = fwidth(at) * vec2(textureSize(picture, 0));
            if (max(covered.x, covered.y) < 2.1) return texture(picture, at);
            vec2 right = dFdx(at) * 0.25;
            vec2 down = dFdy(at) * 0.25;
            return 0.25 * (texture(picture, at - right - down) + texture(picture, at + right - down)
                + texture(picture, at - right + down) + texture(picture, at + right + down));
        }

        """;

    private const string FragmentCode = FragmentHead + """
        void main()
        {
            result = look() * paint;
        }
        """;

    private const string GreyFragmentCode = FragmentHead + """
        void main()
        {
            vec4 colour = look() * paint;
            float light = dot(colour.rgb, vec3(0.299, 0.587, 0.114));
            result = vec4(vec3(light), colour.a);
        }
        """;

    private static readonly List<Corner> Corners = [];
    private static readonly List<Batch> Batches = [];
    private static readonly Dictionary<string, LibraryShader> Shaders = [];
    private static uint s_vertexArray;
    private static uint s_buffer;
    private static int s_bufferSize;
    private static int s_drawnVersion = -1;

    /// <summary>How many draw calls the last picture took.</summary>
    internal static int DrawCalls => Batches.Count;

    internal static void Draw()
    {
        if (s_drawnVersion != InterfaceTree.Version)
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
        Corners.Clear();
        Batches.Clear();
        foreach (var graphic in InterfaceTree.Graphics)
        {
            var place = graphic.Place;
            var alpha = place.Alpha * graphic.Tint.A;
            if (graphic.Vertices.IsEmpty || alpha <= 0 || place.Clip.IsEmpty) continue;

            var toScreen = graphic.SnapsToPixels ? Snap(place.ToScreen, place.Scale) : place.ToScreen;
            var covered = ScreenArea.Around(graphic.Bounds.Min, graphic.Bounds.Max, toScreen);
            if (covered.Intersect(place.Clip).IsEmpty) continue;

            // What lies inside its mask anyway can share a batch with what has none.
            var isCut = covered.Min.X < place.Clip.Min.X || covered.Min.Y < place.Clip.Min.Y
                || covered.Max.X > place.Clip.Max.X || covered.Max.Y > place.Clip.Max.Y;
            Add(graphic, toScreen, alpha);
            AddToBatch(graphic.Texture, graphic.Material, isCut ? place.Clip : null, graphic.Vertices.Length);
        }
    }

    private static void Add(Graphic graphic, in Matrix3x2 toScreen, float alpha)
    {
        var vertices = graphic.Vertices;
        var first = Corners.Count;
        CollectionsMarshal.SetCount(Corners, first + vertices.Length);
        var target = CollectionsMarshal.AsSpan(Corners)[first..];
        var tint = graphic.Tint with { A = alpha };
        var isTinted = tint != Colour.White;
        for (var i = 0; i < vertices.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            var (x, y) = (vertex.Position.X, vertex.Position.Y);
            target[i] = new Corner(
                new Vector2(x * toScreen.M11 + y * toScreen.M21 + toScreen.M31, x * toScreen.M12 + y * toScreen.M22 + toScreen.M32),
                vertex.TextureCoordinate,
                isTinted ? vertex.Colour * tint : vertex.Colour);
        }
    }

    private static void AddToBatch(Texture? texture, string material, ScreenArea? clip, int count)
    {
        if (Batches.Count > 0)
        {
            var last = Batches[^1];
            if (last.Texture == texture && last.Material == material && last.Clip == clip)
            {
                Batches[^1] = last with { Count = last.Count + count };
                return;
            }
        }

        Batches.Add(new Batch(texture, material, clip, Corners.Count - count, count));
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
        if (size > s_bufferSize) MakeBuffer(size * 3 / 2);
        fixed (Corner* corners = CollectionsMarshal.AsSpan(Corners)) Rlgl.UpdateVertexBuffer(s_buffer, corners, size, 0);
    }

    private static unsafe void MakeBuffer(int size)
    {
        if (s_buffer != 0)
        {
            Rlgl.UnloadVertexBuffer(s_buffer);
            Rlgl.UnloadVertexArray(s_vertexArray);
        }

        s_bufferSize = size;
        s_vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(s_vertexArray);
        s_buffer = Rlgl.LoadVertexBuffer(null, size, true);
        Rlgl.SetVertexAttribute(0, 2, Rlgl.FLOAT, false, sizeof(Corner), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Corner), 8);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Corner), 16);
        for (var i = 0u; i < 3; i++) Rlgl.EnableVertexAttribute(i);
        Rlgl.DisableVertexArray();
    }

    private static void DrawBatches()
    {
        // What the drawing library has gathered so far lies below.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableVertexArray(s_vertexArray);

        foreach (var batch in Batches)
        {
            var shader = FindShader(batch.Material);
            Rlgl.EnableShader(shader.Id);
            SetScreenSize(shader);
            Rlgl.ActiveTextureSlot(0);
            Rlgl.EnableTexture(batch.Texture?.OnCard.Id ?? Rlgl.GetTextureIdDefault());
            if (batch.Clip is { } clip) Cut(clip);
            Rlgl.DrawVertexArray(batch.First, batch.Count);
            if (batch.Clip != null) Rlgl.DisableScissorTest();
        }

        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
    }

    private static void Cut(ScreenArea clip)
    {
        var (left, bottom) = ((int)MathF.Round(clip.Min.X), (int)MathF.Round(clip.Min.Y));
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, bottom, (int)MathF.Round(clip.Max.X) - left, (int)MathF.Round(clip.Max.Y) - bottom);
    }

    private static unsafe void SetScreenSize(LibraryShader shader)
    {
        var size = Window.Size;
        Rlgl.SetUniform(Raylib.GetShaderLocation(shader, "screen"), &size, (int)ShaderUniformDataType.Vec2, 1);
    }

    private static LibraryShader FindShader(string material)
    {
        if (Shaders.TryGetValue(material, out var shader)) return shader;
        var code = material == "Custom/UI-Gray" ? GreyFragmentCode : FragmentCode;
        return Shaders[material] = Raylib.LoadShaderFromMemory(VertexCode, code);
    }

    /// <summary>A vertex as the graphics card gets it, in pixels.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector2 Position, Vector2 TextureCoordinate, Colour32 Colour);

    private sealed record Batch(Texture? Texture, string Material, ScreenArea? Clip, int First, int Count);
}
