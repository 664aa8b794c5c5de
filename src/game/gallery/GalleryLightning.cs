using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>A jagged line between two heroes that takes a new way several times a second.</summary>
internal sealed class GalleryLightning : Component
{
    private const int Corners = 12;
    private const float SecondsEach = 0.06f;
    private const float Jitter = 0.22f;

    private float _secondsLeft;

    public LineRenderer? Line { get; set; }

    public Transform? From { get; set; }

    public Transform? To { get; set; }

    protected override void OnFrame(float seconds)
    {
        _secondsLeft -= seconds;
        if (_secondsLeft > 0 || !From.Exists() || !To.Exists()) return;
        _secondsLeft = SecondsEach;

        var chest = new Vector3(0, 0.8f, 0);
        Line!.Points.Clear();
        for (var i = 0; i <= Corners; i++)
        {
            var part = i / (float)Corners;
            // Both ends hold fast, the middle swings widest.
            var swing = Jitter * MathF.Sin(part * MathF.PI);
            var off = new Vector3(Chance.Range(-swing, swing), Chance.Range(-swing, swing), Chance.Range(-swing, swing));
            Line.Points.Add(Vector3.Lerp(From.Position, To.Position, part) + chest + off);
        }
    }
}
