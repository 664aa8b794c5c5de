using System.Numerics;
using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Questions about the cells of the scene and who stands there, and the texts over their heads.</summary>
public static partial class CopySceneDataEventType
{
    // Column and row of a cell are a vector, and count from 1.
    public static readonly Question<Vector3, Vector2> GET_GRID_POS_BY_POSITION = new("getGridPosByPosition");
    public static readonly Question<Vector2, int?> GET_INDEX_BY_GRID_POS = new("getIndexByGridPos");
    public static readonly Question<Vector2, Vector3?> GET_POSITION_BY_GRID_POS = new("getPositionByGridPos");

    public static readonly Event<HurtText> CS_2_LUA_SHOW_HURTTEXT = new("cs2LuaShowHurtText");
}

/// <summary>Something that the scripts draw over a role or an avatar.</summary>
/// <param name="text">A text, or a number of which they leave out the sign.</param>
/// <param name="role">None for an avatar.</param>
public readonly record struct HurtText(Vector3 place, object text, int style, uint? role = null) : IToldAsList
{
    public List<object?> toList() => role == null ? [place, text, style] : [place, text, style, role];
}
