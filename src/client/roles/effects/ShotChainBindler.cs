/*
 * Keeps a child line stretched between two transforms: play takes them and shows the line,
 * OnLateFrame redraws it while both exist, and stop lets go of them and hides it.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Draws a straight line from one role to another, for as long as the effect shows.</summary>
public sealed class ShotChainBindler : Component
{
    private LineRenderer? _lineRender;
    private Transform? _player;
    private Transform? _target;

    public void play(Transform player, Transform target)
    {
        (_player, _target) = (player, target);
        _lineRender = Object.GetInChildren<LineRenderer>(includesInactive: true);
        if (_lineRender == null) return;

        _lineRender.IsLocal = true;
        draw();
        _lineRender.Object.SetActive(true);
    }

    public void stop()
    {
        (_player, _target) = (null, null);
        if (_lineRender.Exists()) _lineRender.Object.SetActive(false);
    }

    protected override void OnLateFrame(float seconds) => draw();

    private void draw()
    {
        if (!_player.Exists() || !_target.Exists() || !_lineRender.Exists()) return;

        if (_target.Find("effect") is { } end) _lineRender.Transform.LookAt(end.Position);
        var way = (_target.Position - _player.Position) with { Y = 0 };
        _lineRender.Points.Clear();
        _lineRender.Points.Add(Vector3.Zero);
        // The points lie on the line's own z axis, which LookAt turns towards the target's
        // "effect" node; height is left out, so offsets of 3 in x and 4 in z give a length of 5.
        _lineRender.Points.Add(new Vector3(0, 0, way.Length()));
    }
}
