using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Draws lightning through any number of nodes, jagged anew in every frame.</summary>
public sealed class ChainLightningBindler : Component
{
    private readonly List<Transform> _targetTransforms = [];
    private LineRenderer? _lineRender;
    private Action? _onComplete;

    /// <summary>Stretches that would swing less than this stay straight.</summary>
    public float detail { get; set; } = 0.2f;

    /// <summary>How far the middle between two nodes may swing out.</summary>
    public float displacement { get; set; } = 2;

    public void play(IReadOnlyCollection<Transform> targetTransforms, Action? onComplete = null)
    {
        _targetTransforms.Clear();
        _onComplete = onComplete;
        if (targetTransforms.Count < 2)
        {
            Log.Info("闪电链特效目标小于2, 所以闪电链特效不会显示");
            return;
        }

        _targetTransforms.AddRange(targetTransforms);
        _lineRender = Object.GetInChildren<LineRenderer>(includesInactive: true);
    }

    public void stop()
    {
        _targetTransforms.Clear();
        if (_lineRender.Exists()) _lineRender.Points.Clear();
        var onComplete = _onComplete;
        _onComplete = null;
        onComplete?.Invoke();
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_targetTransforms.Count == 0 || !_lineRender.Exists()) return;
        if (!_targetTransforms.TrueForAll(static node => node.Exists()))
        {
            stop();
            return;
        }

        var points = _lineRender.Points;
        points.Clear();
        for (var i = 1; i < _targetTransforms.Count; i++)
        {
            var (from, to) = (_targetTransforms[i - 1].Position, _targetTransforms[i].Position);
            addJagged(points, from, to, displacement);
            points.Add(to);
        }
    }

    /// <summary>Adds the way from one point up to, but not with, the other.</summary>
    private void addJagged(List<Vector3> points, Vector3 from, Vector3 to, float swing)
    {
        if (swing < detail)
        {
            points.Add(from);
            return;
        }

        var off = new Vector3(Chance.Value, Chance.Value, Chance.Value) - new Vector3(0.5f);
        var middle = (from + to) / 2 + off * swing;
        addJagged(points, from, middle, swing / 2);
        addJagged(points, middle, to, swing / 2);
    }
}
