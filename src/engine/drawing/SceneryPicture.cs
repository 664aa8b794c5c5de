using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// The scenery as one camera sees it. While the camera rests, a finished picture is drawn into each frame, and while
/// it shakes, the same moves. While it moves further, the meshes wear the last picture; after larger changes they are
/// lit anew in each frame, more roughly. As soon as all rests, the next picture is taken step by step.
/// </summary>
internal sealed class SceneryPicture : IDisposable
{
    // To and fro between a few boards costs nothing.
    private const int MostShots = 4;

    private readonly List<SceneryShot> _shots = [];
    private readonly SceneryExposure _exposure = new();
    private readonly SceneryLight _steadyLight = new();
    private ScenerySight _sight;
    private SceneryShot? _shown;
    private Matrix3x2? _way;
    private int _litScenery;

    /// <summary>Whether a finished picture can be shown; otherwise the scenery must be drawn.</summary>
    internal bool IsFinished => _shown?.Sight == _sight || _way != null;

    /// <summary>Whether the scenery is drawn without any picture, so that its edges need softening.</summary>
    internal bool IsLit => _shown == null;

    /// <summary>Finds the picture to show, or works on a new one. It leaves the picture being drawn into.</summary>
    internal void Prepare(Painter painter, in CameraView view, Vector2 size, Colour background, IReadOnlyList<ModelRenderer> scenery)
    {
        _shots.RemoveAll(static shot => !shot.IsAlive);
        var sight = _sight = ScenerySight.Of(view, size, background, scenery);
        _way = null;
        _shown = _shots.Find(shot => shot.Sight == sight);
        if (_shown != null) return;

        if (_exposure.Sight != sight) _exposure.Start(sight);
        else _exposure.Step(painter, view, background, scenery);

        // The very first picture is worth a short wait: the scene opens in its full beauty.
        while (_shots.Count == 0 && !_exposure.IsDone) _exposure.Step(painter, view, background, scenery);
        if (_exposure.IsDone) Keep(_shown = _exposure.Finish());

        _shown ??= _shots.FindLast(shot => shot.Sight.CanReplace(sight));
        if (_shown?.Sight != sight) _way = _shown?.Sight.WayFrom(sight);
        if (_shown != null || _litScenery == sight.Scenery) return;
        _litScenery = sight.Scenery;
        _steadyLight.AimMiddle(painter, scenery);
    }

    /// <summary>
    /// Only in the squares that changed since, if the picture being drawn into showed the same before. Gives what it shows now,
    /// none if that moves.
    /// </summary>
    internal SceneryShot? DrawFinished(SceneryShot? before, PictureSquares changed)
    {
        if (_way is { } way)
        {
            _shown!.Draw(way);
            return null;
        }

        _shown!.Draw(_shown == before ? changed.ToAreas() : PictureFilter.Whole);
        return _shown;
    }

    internal void DrawLive(Painter painter, IReadOnlyList<ModelRenderer> scenery)
    {
        painter.Begin(painter.View, SetLive, painter.IsMirrored);
        painter.Draw(scenery, _shown != null ? DrawForm.OldPicture : DrawForm.LiveScenery);
    }

    public void Dispose()
    {
        foreach (var shot in _shots) shot.Dispose();
        _exposure.Dispose();
        _steadyLight.Dispose();
    }

    private void Keep(SceneryShot shot)
    {
        _shots.Add(shot);
        if (_shots.Count <= MostShots) return;
        _shots[0].Dispose();
        _shots.RemoveAt(0);
    }

    private void SetLive(ShaderProgram program)
    {
        program.Set("pictureSize", _sight.Size);
        if (_shown != null) _shown.SetOn(program);
        else _steadyLight.SetOn(program);
    }
}
