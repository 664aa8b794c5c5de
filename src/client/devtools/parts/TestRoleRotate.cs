using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Turns a role to the back and to the front.</summary>
public sealed class TestRoleRotate : Component
{
    private const float Seconds = 0.5f;

    public Transform? role { get; set; }

    public void rotateAction() => Tweens.Rotate(role!, new Vector3(0, role!.LocalEulerAngles.Y < 180 ? 180 : 0, 0), Seconds);
}
