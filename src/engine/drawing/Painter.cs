using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Draws meshes and quads with materials into the present picture. Between <see cref="Begin"/> and
/// <see cref="End"/> the graphics card is ours; outside, the drawing library finds it as it left it.
/// </summary>
internal sealed class Painter
{
    private static readonly Matrix4x4[] AsItIs = [Matrix4x4.Identity];

    private static int s_lastStamp;

    private int _stamp;
    private ShaderProgram? _program;
    private Action<ShaderProgram>? _setExtras;
    private bool _isOntoClear;

    internal CameraView View { get; private set; }

    /// <summary>Whether the picture is drawn upside down, as textures want it.</summary>
    internal bool IsMirrored { get; private set; }

    /// <summary>Starts drawing from a view.</summary>
    /// <param name="setExtras">Is called for each shader, after the frame's own values.</param>
    /// <param name="isOntoClear">
    /// Whether the picture was clear and is to be laid over another one: then its colours come out multiplied by how much they cover.
    /// </param>
    internal void Begin(in CameraView view, Action<ShaderProgram>? setExtras = null, bool isMirrored = false, bool isOntoClear = false)
    {
        (View, _setExtras, IsMirrored, _isOntoClear) = (view, setExtras, isMirrored, isOntoClear);
        _stamp = ++s_lastStamp;
        _program = null;
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Show(Sides.Front);
    }

    internal void Draw(Mesh mesh, Material material, ReadOnlySpan<Matrix4x4> joints, DrawForm form = DrawForm.Plain)
    {
        Use(material, form).SetJoints(joints);
        if (material.Shader.Text.Blending == Blending.Alpha) DrawDepth(mesh);
        mesh.OnCard.Draw();
        if (material.Shader.Text.Also is not { } also) return;

        // The second shader takes its values from the same material.
        UseShader(Shader.Find(also), material, form).SetJoints(joints);
        mesh.OnCard.Draw();
        Show(Sides.Front);
    }

    /// <summary>Draws stiff meshes as they stand, each with its materials.</summary>
    internal void Draw(IReadOnlyList<ModelRenderer> parts, DrawForm form)
    {
        foreach (var part in parts)
        {
            foreach (var material in part.SharedMaterials) Draw(part.Mesh!, material, [part.Transform.WorldMatrix], form);
        }
    }

    internal void Draw(QuadBuffer quads, int first, int count, Material material)
    {
        Use(material, DrawForm.Plain).SetJoints(AsItIs);
        quads.Draw(first, count);
    }

    /// <summary>Prepares for flat corners that the caller draws itself, with another texture than the material's own.</summary>
    internal void Use(Material material, Texture? texture)
    {
        var program = Use(material, DrawForm.Plain);
        program.SetJoints(AsItIs);
        program.SetTexture("_MainTex", texture?.OnCard.Id ?? Rlgl.GetTextureIdDefault(), 0);
    }

    /// <summary>Wipes colour and depth of the present picture.</summary>
    internal static void Clear(Colour colour)
    {
        PackedColour packed = colour;
        Rlgl.ClearColor(packed.R, packed.G, packed.B, packed.A);
        Rlgl.ClearScreenBuffers();
    }

    internal static void ClearDepth()
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    internal static void End()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableColorBlend();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
        Rlgl.SetCullFace(1);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>First only the depth, so that a half transparent figure doesn't show its own far side.</summary>
    private static void DrawDepth(Mesh mesh)
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.EnableDepthMask();
        mesh.OnCard.Draw();
        Rlgl.DisableDepthMask();
        Rlgl.ColorMask(true, true, true, true);
    }

    private ShaderProgram Use(Material material, DrawForm form) => UseShader(material.Shader, material, form);

    private ShaderProgram UseShader(Shader shader, Material material, DrawForm form)
    {
        if (Fog.Colour.A > 0) form |= DrawForm.Fog;
        var program = shader.Program(material.SwitchesFor(form));
        if (program != _program)
        {
            _program = program;
            // In this order: changing the blend mode makes the library put its own shader away.
            Blend(shader.Text.Blending);
            Show(shader.Text.Sides);
            program.Use();
        }

        if (program.FrameStamp != _stamp)
        {
            program.FrameStamp = _stamp;
            SetFrame(program);
        }

        program.SetProperties(material);
        return program;
    }

    private void SetFrame(ShaderProgram program)
    {
        program.Set("viewProjection", View.ViewProjection);
        program.Set("eye", View.Eye);
        program.Set("seconds", (float)(Time.Now % 3600));

        var light = Sunlight.Current;
        program.Set("towardsSun", light.TowardsSun);
        program.Set("sunColour", light.Sun);
        program.Set("skyColour", light.Sky);
        program.Set("groundColour", light.Ground);

        var exponent = Fog.Mode switch { FogMode.Linear => 0, FogMode.Exponential => 1, _ => 2 };
        program.Set("fogColour", Fog.Colour.ToVector());
        program.Set("fogShape", new Vector4(Fog.Density, exponent, Fog.Start, Fog.End));
        _setExtras?.Invoke(program);
    }

    private void Blend(Blending blending)
    {
        if (blending == Blending.None)
        {
            Rlgl.DisableColorBlend();
            Rlgl.EnableDepthMask();
            return;
        }

        Rlgl.EnableColorBlend();
        if (blending == Blending.Additive) Rlgl.SetBlendMode(BlendMode.Additive);
        else if (_isOntoClear) MixAndCover();
        else Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableDepthMask();
    }

    /// <summary>Colours mix as usual; what each covers adds up.</summary>
    private static void MixAndCover()
    {
        const int One = 1, Alpha = 0x302, Rest = 0x303, Sum = 0x8006;
        Rlgl.SetBlendFactorsSeparate(Alpha, Rest, One, Rest, Sum, Sum);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    private void Show(Sides sides)
    {
        if (sides == Sides.Both)
        {
            Rlgl.DisableBackfaceCulling();
            return;
        }

        Rlgl.EnableBackfaceCulling();
        var hidesBack = sides == Sides.Front != IsMirrored;
        Rlgl.SetCullFace(hidesBack ? 1 : 0);
    }
}
