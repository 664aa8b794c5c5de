using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets a role that merely stands in a scene breathe.</summary>
public sealed class TestAni : Component
{
    private RoleBindler? rb;

    protected override void OnStart()
    {
        rb = Object.Get<RoleBindler>();
        rb?.animatorPlayer?.Play("idle_1");
    }
}
