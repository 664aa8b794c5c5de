using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Draws one picture over the whole of another through a small shader text, "picture-NAME.glsl".</summary>
internal sealed class PictureFilter(string name)
{
    private static uint s_triangle;
    private static int s_triangleSession;

    private ShaderProgram? _program;

    /// <summary>Onto whatever is being drawn into now. The values are for uniforms that the text declares.</summary>
    internal void Apply(uint source, Vector2 size = default, float weight = 1)
    {
        if (_program is not { IsAlive: true })
            _program = ShaderProgram.Compile($"picture filter \"{name}\"", ShaderText.OwnCode("picture-vertex"), ShaderText.OwnCode($"picture-{name}"), []);
        if (_program == null) return;

        _program.Use();
        _program.SetTexture("source", source, 0);
        _program.Set("size", size);
        _program.Set("weight", weight);
        Rlgl.DisableDepthTest();
        Rlgl.EnableVertexArray(Triangle());
        Rlgl.DrawVertexArray(0, 3);
    }

    private static uint Triangle()
    {
        if (s_triangleSession == Window.Session) return s_triangle;
        s_triangleSession = Window.Session;
        return s_triangle = Rlgl.LoadVertexArray();
    }
}
