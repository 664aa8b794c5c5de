using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Gives any model with clips what a role needs to be clicked on.</summary>
public sealed class TestRoleBindle : Component
{
    protected override void OnStart()
    {
        Object.GetInChildren<ClipPlayer>()?.Play("idle_1");
        Object.Add(new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(2.5f, 3, 2.5f) });
    }
}
