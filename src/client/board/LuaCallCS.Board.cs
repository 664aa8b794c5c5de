namespace Orveline.Client;

// What the scripts ask of the scene that is shown.
public static partial class LuaCallCS
{
    private static CopyMediator copyMediator => GameFacade.instance.retrieveMediator<CopyMediator>(CopyMediator.NAME);

    public static Role? onLuaGetRole(uint serverId) => copyMediator.sceneCtrl?.currentScene?.getRoleById(serverId);

    public static RoleBlood? GetRoleBlood(uint roleId) => copyMediator.bloodManager?.getBlood(roleId);
}
