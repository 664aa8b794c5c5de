using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The player clicks on a hero: the scripts tell about it.</summary>
public class OperationClickResult
{
    public virtual void clickResult(Role role) =>
        Facade.instance.dispatch(FightEvent.GIVE_SERVERID_2_LUA, describe(role), toLua: true);

    internal static ClickRoleData describe(Role role)
    {
        var place = role.position;
        return new ClickRoleData { userId = role.roleData?.ownerUserID ?? "", serverId = role.serverId, x = place.X, z = place.Z, role = role };
    }
}
