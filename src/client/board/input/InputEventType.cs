using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The player's hand on the board.</summary>
public static class InputEventType
{
    // What is under the pointer, the nearest first.
    public static readonly Event<RayHit[]> ON_RAYCAST_MOUSE_DOWN = new("onRaycastMouseDown");
    public static readonly Event<RayHit[]> ON_RAYCAST_MOUSE_HOLD_ON = new("onRaycastMouseHoldOn");
    public static readonly Event<RayHit[]> ON_RAYCAST_ASK = new("onRaycastAsk");

    /// <summary>Whether it was a click.</summary>
    public static readonly Event<bool> ON_RAYCAST_MOUSE_UP = new("onRaycastMouseUp");

    public static readonly Signal ON_RAYCAST_RESET = new("onRayCastReset");

    // A guided match presses and lets go in the player's place.
    public static readonly Signal GUIDE_RAY_CAST = new("guideRayCast");
    public static readonly Signal GUIDE_PANEL_OPENED = new("guidePanelOpened");
    public static readonly Signal GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX = new("guideNotifyWaitRoleChangeGrideIndex");
}

/// <summary>What the hand has done, for the scripts; and what they let it do.</summary>
public static class FightEvent
{
    /// <summary>Whether the board can be touched.</summary>
    public static readonly Event<bool> OPEN_OR_CLOSE_RAY = new("openOrCloseRay");

    public static readonly Event<ClickRoleData> GIVE_SERVERID_2_LUA = new("giveServerId2Lua");
    public static readonly Signal CLICK_IS_NONE = new("clickIsNone");
    public static readonly Event<ClickRoleData> TELL_ABOUT_ROLE = new("tellAboutRole");

    /// <summary>The hero under the pointer has changed; nothing: there is none, or the hand is full.</summary>
    public static readonly Event<Role?> ROLE_POINTED_AT = new("rolePointedAt");

    /// <summary>Empties the hand. The answer: whether a hero was in it, or waited for its cell.</summary>
    public static readonly Question<object?, bool> PUT_ROLE_DOWN = new("putRoleDown");

    /// <summary>The dragged hero; nothing at its end.</summary>
    public static readonly Event<Role?> CS_2_LUA_SHOW_EFFECT = new("cs2LuaShowEffect");
}
