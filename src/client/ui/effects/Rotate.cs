using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Turns its node about the upright axis, without end.</summary>
public class Rotate : Component
{
    private const float DegreesPerSecond = 100;

    private Vector3 angle;

    protected override void OnStart() => angle = Transform.EulerAngles;

    protected override void OnFrame(float seconds)
    {
        angle.Y += DegreesPerSecond * seconds;
        Transform.EulerAngles = angle;
    }
}
