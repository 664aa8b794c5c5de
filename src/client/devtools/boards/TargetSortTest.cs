using System.Globalization;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Compares the order in which client and server choose the targets of an effect that bounces. The own cell is the effect's,
/// and each target tells how often it was hit.
/// </summary>
public sealed class TargetSortTest : ServerBoardTest<SortGrid>
{
    /// <summary>For the server; the client's order doesn't know it.</summary>
    public uint attackNumber { get; set; } = 1;

    /// <summary>For the server; the client's order doesn't know it.</summary>
    public uint attackDistance { get; set; } = 1;

    public override void onStart(SceneObject button)
    {
        hurtGrid?.setTarget();
        hurtGrid = null;
        if (toClient()) toServer();
    }

    protected override void onSelfClick(SortGrid grid)
    {
        if (grid == selfGrid) return;
        selfGrid?.reset();
        selfGrid = grid;
        grid.setSelf();
    }

    protected override void onTargetClick(SortGrid grid)
    {
        if (grid.type == MarkedGrid.GType.SELF) return;
        if (grid == hurtGrid) hurtGrid = null;
        if (isAlt) grid.usetTarget();
        else grid.setTarget();
    }

    /// <summary>The first is the server's pick, the others are its order.</summary>
    protected override void setResponData(string text)
    {
        Log.Info(text);
        var ids = StringTools.toIntArray(text, ',') ?? [];
        for (var i = 0; i < ids.Length; i++)
        {
            var grid = getGridByIndex((uint)ids[i]);
            if (i > 0)
            {
                grid?.setServerIndex(i);
                continue;
            }

            hurtGrid = grid;
            grid?.hurt();
        }
    }

    /// <summary>False when a mark is missing.</summary>
    private bool toClient()
    {
        if (!getGridClient(out var targets, out var effect)) return false;

        FightAITestEffectSort.sortEffect(targets, effect);
        for (var i = 0; i < targets.Count; i++) getGridByIndex(targets[i].gridIndex)!.setClientIndex(i + 1);
        return true;
    }

    private bool getGridClient(out List<RoleGridInfo> targets, out EffectGridInfo effect)
    {
        var marked = _grids.FindAll(grid => grid.type == MarkedGrid.GType.TARGET);
        targets = marked.ConvertAll(grid => new RoleGridInfo(grid.col, grid.row, grid.id));
        effect = new EffectGridInfo(selfGrid?.col ?? 0, selfGrid?.row ?? 0, marked.ToDictionary(grid => grid.id, grid => grid.attackTimes));

        if (selfGrid == null) Log.Error("没有设置自己的节点");
        else if (targets.Count == 0) Log.Error("没有设置目标的节点");
        return selfGrid != null && targets.Count > 0;
    }

    private void toServer()
    {
        var roles = getGridFormat();
        Log.Info(roles);
        ask(new()
        {
            ["roles"] = roles,
            ["attackNum"] = attackNumber.ToString(CultureInfo.InvariantCulture),
            ["attackDis"] = attackDistance.ToString(CultureInfo.InvariantCulture),
        });
    }

    private string getGridFormat() => JsonSerializer.Serialize(
        from grid in _grids
        where grid.type is MarkedGrid.GType.SELF or MarkedGrid.GType.TARGET
        select new { index = grid.id, attackTimes = grid.attackTimes, col = grid.col, row = grid.row, self = grid.type == MarkedGrid.GType.SELF });
}
