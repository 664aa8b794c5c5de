using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Draws one picture, or areas of it, over another through a small shader text, "picture-NAME.glsl".</summary>
internal sealed class PictureFilter(string name)
{
    /// <summary>How many areas one call can take.</summary>
    internal const int MostAreas = 128;

    /// <summary>Repeats a picture of the same size pixel by pixel. Unlike a copy it waits for nothing that is still being drawn.</summary>
    internal static readonly PictureFilter Same = new("same");

    internal static readonly Vector4[] Whole = [new(0, 0, 1, 1)];

    private static uint s_noData;
    private static int s_noDataSession;

    private ShaderProgram? _program;

    /// <summary>Onto whatever is being drawn into now. The values are for uniforms that the text declares.</summary>
    internal void Apply(uint source, Vector2 size = default, float weight = 1) => Apply(source, Whole, size, weight);

    /// <summary>The same for some rectangles only: left, bottom, right and top from 0 to 1.</summary>
    internal void Apply(uint source, ReadOnlySpan<Vector4> areas, Vector2 size = default, float weight = 1, Matrix3x2? way = null)
    {
        if (_program is not { IsAlive: true })
            _program = ShaderProgram.Compile($"picture filter \"{name}\"", ShaderText.OwnCode("picture-vertex"), ShaderText.OwnCode($"picture-{name}"), []);
        if (_program == null || areas.Length == 0) return;

        _program.Use();
        _program.SetTexture("source", source, 0);
        _program.Set("size", size);
        _program.Set("weight", weight);
        if (way is { } m) _program.Set("way", [new Vector4(m.M11, m.M21, m.M31, 0), new Vector4(m.M12, m.M22, m.M32, 0)]);
        _program.Set("areas", areas);
        Rlgl.DisableDepthTest();
        Rlgl.EnableVertexArray(NoData());
        Rlgl.DrawVertexArray(0, 6 * areas.Length);
    }

    // The graphics card wants an array to be bound even when nothing is read from it.
    private static uint NoData()
    {
        if (s_noDataSession == GraphicsSession.Number) return s_noData;
        s_noDataSession = GraphicsSession.Number;
        return s_noData = Rlgl.LoadVertexArray();
    }
}
