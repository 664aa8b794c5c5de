using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The scenery as one camera sees it. While the camera rests, a finished picture is copied into each frame.
/// It is the average of many, each with slightly other light and a slightly shifted camera: soft shadows
/// and smooth edges for free. When the camera or the scenery moves, the meshes are drawn live, where possible with the
/// colours of the old picture, and a new one grows as soon as they rest.
/// </summary>
internal sealed class SceneryPicture : IDisposable
{
    private const int Passes = 24;
    private const int PassesAFrame = 1;
    private const int PictureSlot = 5;

    private readonly SceneryLight _light = new();
    private readonly PictureFilter _copy = new("copy");
    private readonly PictureFilter _lens = new("lens");
    private RenderPicture? _finished;
    private RenderPicture? _pass;
    private RenderPicture? _average;
    private RenderPicture? _finishedAverage;
    private Sight _finishedSight;
    private Sight _latestSight;
    private int _passesDone;

    /// <summary>Brings the picture on as far as this frame allows. It leaves the picture being drawn into.</summary>
    internal void Prepare(Painter painter, in CameraView view, Vector2 size, Colour background, IReadOnlyList<ModelRenderer> scenery)
    {
        var sight = new Sight(view.ViewProjection, size, SignatureOf(scenery, background), Window.Session);
        var isResting = sight == _latestSight;
        var isFirst = _finishedSight.Session != Window.Session;
        _latestSight = sight;
        if (sight == _finishedSight) return;

        // The first picture is worth a short wait: the scene opens in its full beauty.
        var passes = isFirst ? Passes : isResting ? PassesAFrame : 0;
        if (!isResting) _passesDone = 0;
        for (; passes > 0 && _passesDone < Passes; passes--) AddPass(painter, view, size, background, scenery);

        if (_passesDone == Passes) Finish(sight);
        // What is drawn live needs steady shadows.
        else _light.AimMiddle(painter, scenery);
    }

    public void Dispose()
    {
        foreach (var picture in new[] { _finished, _pass, _average, _finishedAverage }) picture?.Dispose();
        _light.Dispose();
    }

    /// <summary>Whether a finished picture can be shown; otherwise the scenery must be drawn.</summary>
    internal bool IsFinished => _latestSight == _finishedSight;

    internal void CopyTo(RenderPicture target) => _finished!.CopyTo(target);

    internal void DrawLive(Painter painter, IReadOnlyList<ModelRenderer> scenery)
    {
        painter.Begin(painter.View, SetLive, painter.IsMirrored);
        DrawParts(painter, scenery, DrawForm.LiveScenery);
    }

    private static void DrawParts(Painter painter, IReadOnlyList<ModelRenderer> scenery, DrawForm form)
    {
        foreach (var part in scenery)
        {
            foreach (var material in part.SharedMaterials) painter.Draw(part.Mesh!, material, [part.Transform.WorldMatrix], form);
        }
    }

    /// <summary>Changes whenever the scenery would look different from the same place.</summary>
    private static int SignatureOf(IReadOnlyList<ModelRenderer> scenery, Colour background)
    {
        var hash = new HashCode();
        hash.Add(background);
        hash.Add(Sunlight.Current);
        hash.Add((Fog.Colour, Fog.Mode, Fog.Density, Fog.Start, Fog.End));
        foreach (var part in scenery)
        {
            hash.Add(part.Mesh);
            hash.Add(part.Transform.WorldMatrix);
            foreach (var material in part.SharedMaterials) hash.Add((material, material.Shader, material.Changes));
        }

        return hash.ToHashCode();
    }

    private void SetLive(ShaderProgram program)
    {
        _light.SetOn(program);
        program.SetTexture("picture", _finishedAverage?.Texture ?? 0, PictureSlot);
        program.Set("pictureViewProjection", _finishedSight.ViewProjection);
        program.Set("pictureWeight", _latestSight.Scenery == _finishedSight.Scenery ? 1f : 0);
        program.Set("pictureSize", _latestSight.Size);
    }

    private void AddPass(Painter painter, in CameraView view, Vector2 size, Colour background, IReadOnlyList<ModelRenderer> scenery)
    {
        Resize(ref _pass, size, hasDepth: true);
        Resize(ref _average, size, isFine: true);
        _light.Aim(painter, scenery, _passesDone, Passes);

        _pass!.Begin();
        painter.Begin(view.Shift(Spread.OnDisc(_passesDone * 5 % Passes, Passes) * 1.3f / size), _light.SetOn);
        Painter.Clear(background);
        DrawParts(painter, scenery, DrawForm.Plain);

        _average!.Begin();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        _copy.Apply(_pass.Texture, weight: 1f / (_passesDone + 1));
        _passesDone++;
    }

    private void Finish(in Sight sight)
    {
        Resize(ref _finished, sight.Size);
        _finished!.Begin();
        Rlgl.DisableColorBlend();
        _lens.Apply(_average!.Texture, sight.Size);
        (_average, _finishedAverage) = (_finishedAverage, _average);
        _finishedSight = sight;
        _passesDone = 0;
    }

    private static void Resize(ref RenderPicture? picture, Vector2 size, bool hasDepth = false, bool isFine = false)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        if (picture is { IsAlive: true } && picture.Width == width && picture.Height == height) return;
        picture?.Dispose();
        picture = new RenderPicture(width, height, hasDepth, isFine);
    }

    private readonly record struct Sight(Matrix4x4 ViewProjection, Vector2 Size, int Scenery, int Session);
}
