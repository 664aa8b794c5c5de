using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// What the scripts ask of the scene that is shown.
public sealed partial class LuaCallCS
{
    private static CopyMediator copyMediator => GameFacade.instance.retrieve<CopyMediator>();

    public static Role? onLuaGetRole(uint serverId) => copyMediator.sceneCtrl?.currentScene?.getRoleById(serverId);

    /// <summary>The player holds no hero any more, and none waits for its cell. False: there was none.</summary>
    public static bool putRoleDown() => GameFacade.instance.ask(FightEvent.PUT_ROLE_DOWN, null);

    /// <inheritdoc cref="CopyMediator.watchesClosely"/>
    public static void watchFightClosely(bool isClose) => copyMediator.watchesClosely = isClose;

    /// <summary>A hero's model to stand beside the widgets of a screen.</summary>
    public static StoreRole getStoreRole() => new();

    /// <summary>A player's avatar; none outside of a match.</summary>
    public static SceneObject? GetChessPlayerObjByUid(string uid) =>
        (GameFacade.instance.ask(FightEventType.GET_CHESS_PLAYER_BY_UID, uid) as ChessPlayer)?.rootObject;

    public static RoleBlood? GetRoleBlood(uint roleId) => copyMediator.bloodManager?.getBlood(roleId);
}
