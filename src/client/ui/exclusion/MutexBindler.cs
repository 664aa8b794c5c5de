using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Gives a part of the interface a number in the scripts' table "HuCConf", which says what is never seen together:
/// the part that appears hides the others, and they come back when it goes.
/// </summary>
[ScriptVisible]
public class MutexBindler : Component
{
    public uint uiId { get; set; }

    protected override void OnEnabled() => MutextController.instance.registerUIID((int)uiId, Object);

    protected override void OnDisabled() => MutextController.instance.unRegisterUIID((int)uiId, Object);
}
