/*
 * Finds out which cell a server picks when a skill moves its caster. Clicks reach onSelfClick and
 * onTargetClick through the base class, and each keeps one marked cell. The start button leads to
 * onStart, which drops the last answer and lets toServer check the inputs and post them with ask.
 * The reply comes back through isFine to setResponData, which marks the picked cell.
 */
using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>How a skill moves its caster.</summary>
public enum SkillMoveType
{
    NONE = 0,
    SKILL_MOVE_TYPE_NEAR_FROM_SELF = 1,
    SKILL_MOVE_TYPE_NEAR_FROM_TARGET = 2,
    SKILL_MOVE_TYPE_FAR_FROM_TARGET = 3,
    SKILL_MOVE_TYPE_NEAR_FROM_TARGET_BY_PIXEL = 4,
    SKILL_MOVE_TYPE_FAR_FROM_TARGET_BY_PIXEL = 5,
}

/// <summary>Asks the server on which cell a skill puts its caster.</summary>
public sealed class SkillFIndGridTest : ServerBoardTest<SkillFindGrid>
{
    public SkillMoveType moveType { get; set; }

    public uint attackDistance { get; set; } = 1;

    public SkillFindGrid? targetGrid { get; private set; }

    public override void onStart(SceneObject button)
    {
        hurtGrid?.reset();
        hurtGrid = null;
        toServer();
    }

    public override void onClean(SceneObject button)
    {
        base.onClean(button);
        targetGrid = null;
    }

    protected override void onSelfClick(SkillFindGrid grid)
    {
        // Only a cell of type NONE is taken, so a click on one that is already marked changes
        // nothing.
        if (grid.type != MarkedGrid.GType.NONE) return;
        selfGrid?.reset();
        selfGrid = grid;
        grid.setSelf();
    }

    protected override void onTargetClick(SkillFindGrid grid)
    {
        if (grid.type != MarkedGrid.GType.NONE) return;
        targetGrid?.reset();
        targetGrid = grid;
        grid.setTarget();
    }

    /// <summary>
    /// An empty code passes here as well, while the base class takes only "0".
    /// </summary>
    protected override bool isFine(string errorCode) => errorCode is "0" or "";

    protected override void setResponData(string text)
    {
        Log.Info(text);
        // Ids are the cell's place in the list plus one, so a reply of 0 finds no cell and nothing
        // is marked.
        if (getGridByIndex((uint)StringTools.toInt(text)) is not { } grid) return;
        hurtGrid = grid;
        grid.hurt();
    }

    private void toServer()
    {
        // Only the first gap is logged. Past this check both grids are set, which the fields below
        // rely on.
        var missing = moveType == SkillMoveType.NONE ? "移动类型不能为空。"
            : attackDistance == 0 ? "移动距离要大于1"
            : selfGrid == null ? "自己的格子不能为空"
            : targetGrid == null ? "目标的格子不能为空"
            : null;
        if (missing != null)
        {
            Log.Error(missing);
            return;
        }

        ask(new()
        {
            ["moveType"] = toText((long)moveType),
            ["distance"] = toText(attackDistance),
            ["selfIndex"] = toText(selfGrid!.id),
            ["targetIndex"] = toText(targetGrid!.id),
        });
    }

    private static string toText(long number) => number.ToString(CultureInfo.InvariantCulture);
}
