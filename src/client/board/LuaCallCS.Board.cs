namespace Orveline.Client;

// What the scripts ask of the scene that is shown.
public static partial class LuaCallCS
{
    private static CopyMediator copyMediator => GameFacade.instance.retrieveMediator<CopyMediator>(CopyMediator.NAME);

    public static Role? onLuaGetRole(uint serverId) => copyMediator.sceneCtrl?.currentScene?.getRoleById(serverId);

    /// <summary>Whether the camera is close to the fight on the board, or sees all that lies around.</summary>
    public static void watchFightClosely(bool isClose) =>
        copyMediator.sceneCtrl?.currentScene?.rootObject?.GetInChildren<CameraPositionSetter>(includesInactive: true)?.comeClose(isClose);

    public static RoleBlood? GetRoleBlood(uint roleId) => copyMediator.bloodManager?.getBlood(roleId);
}
