using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Questions about the roles of the scene and its cells, and the texts over their heads.</summary>
public static class CopySceneDataEventType
{
    public static readonly Question<Role, List<Role>> GET_ENEMY_LIST_BY_ROLE = new("getEnemyListByRole");
    public static readonly Question<Role, List<Role>> GET_TEAMMATE_LIST_BY_ROLE = new("getTeamMateListByRole");

    // Column and row of a cell are a vector, and count from 1.
    public static readonly Question<Vector3, Vector2> GET_GRID_POS_BY_POSITION = new("getGridPosByPosition");
    public static readonly Question<Vector2, int?> GET_INDEX_BY_GRID_POS = new("getIndexByGridPos");
    public static readonly Question<Vector2, Vector3?> GET_POSITION_BY_GRID_POS = new("getPositionByGridPos");

    public static readonly Event<HurtText> CS_2_LUA_SHOW_HURTTEXT = new("cs2LuaShowHurtText");
}

/// <summary>Where roles are, for the scripts.</summary>
public static class GridEffectEventType
{
    public static readonly Event<DragMoveEffectData> ON_DRAG_SHOW_EFFECT = new("onDragShowEffect");
    public static readonly Event<ClickRoleData> ROLE_CHANGE_POSITION = new("roleChangePosition");
}

/// <summary>Something that the scripts draw over a role or an avatar.</summary>
/// <param name="text">A text, or a number of which they leave out the sign.</param>
/// <param name="role">None for an avatar.</param>
public readonly record struct HurtText(Vector3 place, object text, int style, uint? role = null) : IToldAsList
{
    public List<object?> toList() => role == null ? [place, text, style] : [place, text, style, role];
}

/// <summary>A hero is dragged over a cell.</summary>
[ScriptVisible]
public struct DragMoveEffectData
{
    public uint serId;
    public float x;
    public float y;
    public float z;
}

/// <summary>A role and where it stands.</summary>
[ScriptVisible]
public struct ClickRoleData
{
    /// <summary>Whose it is.</summary>
    public string userId;

    public uint serverId;
    public float x;
    public float z;
    public Role? role;
}
