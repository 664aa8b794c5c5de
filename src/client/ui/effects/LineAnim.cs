using System.Collections;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Draws a guiding line bit by bit: from the middle of its node to one point, and on to a second; only the gallery shows
/// it.
/// </summary>
[ScriptVisible]
public class LineAnim : Component
{
    private const float StepSeconds = 0.02f;

    private LineRenderer _line = null!;
    private Routine? _drawing;

    /// <summary>Steps that each half is drawn in.</summary>
    public int MAX_FRAG_CNT { get; set; } = 9;

    public Vector3 _pos1 { get; set; }

    public Vector3 _pos2 { get; set; }

    public void Play() => SetGuideLine(_pos1.X, _pos1.Y, _pos2.X, _pos2.Y);

    public void SetGuideLine(float pTargetX1, float pTargetY1, float pTargetX2, float pTargetY2)
    {
        _drawing?.Stop();
        _line.Points.Clear();
        _drawing = StartRoutine(draw(new Vector3(pTargetX1, pTargetY1, 0), new Vector3(pTargetX2, pTargetY2, 0)));
    }

    protected override void OnCreated() => _line = Object.Get<LineRenderer>()!;

    private IEnumerator draw(Vector3 corner, Vector3 end)
    {
        for (var i = 0; i <= MAX_FRAG_CNT; i++)
        {
            _line.Points.Add(corner * i / MAX_FRAG_CNT);
            yield return Wait.Seconds(StepSeconds);
        }

        // The corner counts several times, so that the line doesn't get thin in its bend.
        _line.Points.AddRange([corner, corner, corner]);
        yield return Wait.Seconds(StepSeconds);

        for (var i = 0; i <= MAX_FRAG_CNT; i++)
        {
            _line.Points.Add(Vector3.Lerp(corner, end, (float)i / MAX_FRAG_CNT));
            yield return Wait.Seconds(StepSeconds);
        }
    }
}
