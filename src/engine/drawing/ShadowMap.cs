/*
 * Draws scenery into a depth picture through a straight camera that looks along the light, and
 * keeps that camera, so that SetOn can give a shader the picture together with the matrix it was
 * drawn with; Draw has to come before SetOn.
 */
using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>What the scenery hides from one far light: its depth as seen from there.</summary>
internal sealed class ShadowMap(int side) : IDisposable
{
    private readonly Material _material = new("silhouette");
    private RenderPicture? _depth;
    private CameraView _view;

    internal void Draw(Painter painter, IEnumerable<ModelRenderer> scenery, Vector3 towardsLight, Vector3 middle, float width)
    {
        // Made at the first drawing, and anew once the old one is no longer alive.
        if (_depth is not { IsAlive: true }) _depth = RenderPicture.ForShadow(side);
        _view = CameraView.Straight(middle, -towardsLight, width);
        _depth.Begin();
        painter.Begin(_view);
        Rlgl.ClearScreenBuffers();
        foreach (var part in scenery) painter.Draw(part.Mesh!, _material, [part.Transform.WorldMatrix]);
    }

    public void Dispose()
    {
        _depth?.Dispose();
        _depth = null;
    }

    internal void SetOn(ShaderProgram program, string name, int slot)
    {
        program.SetTexture(name, _depth!.Texture, slot);
        program.Set(name + "View", _view.ViewProjection);
    }
}
