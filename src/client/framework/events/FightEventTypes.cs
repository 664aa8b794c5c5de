using Orveline.Client.Framework;

namespace Orveline.Client;

// What the parts of a match tell and ask each other. Behind a name stands what the event carries; a question is
// answered through its callback. The scripts hear or raise many of these, by the same names.

/// <summary>The course of a match. Here stands what others ask or hear too; the rest is with the match, whose data it carries.</summary>
public static partial class FightEventType
{
    /// <summary>The match is left, also for another reason than its end.</summary>
    public static readonly Signal ON_EXIT_FIGHT = new("onExitFight");

    /// <summary>The player is back in the match, and has all that was missed.</summary>
    public static readonly Signal BATTLE_RECONNECT_END = new("battleReconnectEnd");

    /// <summary>The number of the match; 0 outside.</summary>
    public static readonly Question<object?, uint> GET_FIGHT_ID = new("getFightId");
}

/// <summary>Questions about the roles of the scene, and the texts over their heads.</summary>
public static class CopySceneDataEventType
{
    public const string GET_ENEMY_LIST_BY_ROLE = "getEnemyListByRole"; // Role; question: List<Role>
    public const string GET_TEAMMATE_LIST_BY_ROLE = "getTeamMateListByRole"; // Role; question: List<Role>
    public const string GET_GRID_POS_BY_POSITION = "getGridPosByPosition"; // Vector3; question: column and row
    public const string GET_INDEX_BY_GRID_POS = "getIndexByGridPos"; // column and row; question: cell
    public const string GET_POSITION_BY_GRID_POS = "getPositionByGridPos"; // column and row; question: Vector3
    public const string CS_2_LUA_SHOW_HURTTEXT = "cs2LuaShowHurtText"; // [place, text or number, style, hero]
}

/// <summary>The player's hand on the board.</summary>
public static class InputEventType
{
    public const string ON_RAYCAST_MOUSE_DOWN = "onRaycastMouseDown"; // RayHit[]
    public const string ON_RAYCAST_MOUSE_HOLD_ON = "onRaycastMouseHoldOn"; // RayHit[]
    public const string ON_RAYCAST_MOUSE_UP = "onRaycastMouseUp"; // true for a click
    public const string ON_RAYCAST_RESET = "onRayCastReset";
    public const string ON_RAYCAST_ASK = "onRaycastAsk"; // RayHit[]: what is under it?

    // A guided match presses and lets go in the player's place.
    public const string GUIDE_RAY_CAST = "guideRayCast";
    public const string GUIDE_PANEL_OPENED = "guidePanelOpened";
    public const string GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX = "guideNotifyWaitRoleChangeGrideIndex";
}

/// <summary>What the hand has done, for the scripts.</summary>
public static class FightEvent
{
    public const string OPEN_OR_CLOSE_RAY = "openOrCloseRay"; // bool
    public const string GIVE_SERVERID_2_LUA = "giveServerId2Lua"; // ClickRoleData
    public const string CLICK_IS_NONE = "clickIsNone";
    public const string TELL_ABOUT_ROLE = "tellAboutRole"; // ClickRoleData
    public const string PUT_ROLE_DOWN = "putRoleDown"; // from the scripts: the click on a hero was meant for something else
    public const string CS_2_LUA_SHOW_EFFECT = "cs2LuaShowEffect"; // Role, or nothing
}

public static class GridEffectEventType
{
    public const string ON_DRAG_SHOW_EFFECT = "onDragShowEffect"; // DragMoveEffectData
    public const string ROLE_CHANGE_POSITION = "roleChangePosition"; // ClickRoleData
}
