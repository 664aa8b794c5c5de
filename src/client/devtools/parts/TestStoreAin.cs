using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets a model play its row of clips.</summary>
public sealed class TestStoreAin : Component
{
    protected override void OnStart() => Object.Get<RoleBindler>()?.s_animatorPlayer?.Play();
}
