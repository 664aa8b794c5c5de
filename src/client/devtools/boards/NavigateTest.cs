using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Shows how somebody walks to a cell from which a target is in reach, a step every half second. A click places the walker, the
/// next one the target; with Ctrl it puts obstacles. Distances are columns and rows together.
/// </summary>
public sealed class NavigateTest : BoardTest<NavigateGrid>
{
    private const float StepSeconds = 0.5f;

    private static readonly Colour _inReach = new(1, 0.6f, 0.6f);

    public uint attackDistance { get; set; } = 1;

    /// <summary>The length of one step.</summary>
    public uint moveDistance { get; set; } = 1;

    /// <summary>Whether the next click places the walker.</summary>
    public bool isAddSelf { get; private set; } = true;

    public NavigateGrid? selfGrid { get; private set; }

    public NavigateGrid? targetGrid { get; private set; }

    public NavigateGrid? getGrid(int x, int y) =>
        x is >= 1 and <= BoardCells.columns && y is >= 1 and <= BoardCells.columns ? _grids[BoardCells.cellAt(x, y)] : null;

    public static bool checkInRange(NavigateGrid a, NavigateGrid b, uint distance) => distanceOf(a, b) <= distance;

    protected override void place(NavigateGrid grid, int column, int row) => grid.setPosition(column, row);

    protected override void onClick(SceneObject cell)
    {
        var grid = cell.Get<NavigateGrid>()!;
        if (isCtrl) grid.setObstacle();
        else onSelfAndTargetClick(grid);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Timmer.instance.removeDelayCallBack(checkAttack);
    }

    private void onSelfAndTargetClick(NavigateGrid grid)
    {
        if (isAddSelf)
        {
            resetGrids();
            selfGrid = grid;
            grid.setSelf();
            computeAttackGrid(grid);
        }
        else
        {
            if (grid == selfGrid) return;
            targetGrid = grid;
            grid.setTarget();
            checkAttack(null);
        }

        isAddSelf = !isAddSelf;
    }

    private void resetGrids()
    {
        foreach (var grid in _grids)
        {
            if (!grid.isObstacle) grid.reset();
        }
    }

    // ---- The walk ----

    private void startMove()
    {
        if (getNearestGrid(selfGrid!, targetGrid!, attackDistance) is { } destination) move(destination);
    }

    private void move(NavigateGrid destination)
    {
        var step = checkInRange(selfGrid!, destination, moveDistance) ? destination : getNearestGrid(destination, selfGrid!, moveDistance);
        if (step == null) return;

        clearAttackGrid(selfGrid!);
        selfGrid!.tweenColor();
        selfGrid = step;
        step.setSelf();
        Timmer.instance.addDelayCallBack(StepSeconds, checkAttack, null);
    }

    private void checkAttack(object? data)
    {
        if (checkInRange(selfGrid!, targetGrid!, attackDistance)) targetGrid!.hurt();
        else startMove();
    }

    // ---- Cells around a cell ----

    private void computeAttackGrid(NavigateGrid center)
    {
        foreach (var grid in measure(center, attackDistance))
        {
            if (grid.distance <= attackDistance) grid.setColor(_inReach);
        }
    }

    private void clearAttackGrid(NavigateGrid center)
    {
        foreach (var grid in measure(center, attackDistance))
        {
            if (grid.distance <= attackDistance) grid.reset();
        }
    }

    /// <summary>The free cell within reach of one cell that is nearest to another; of several the first row by row.</summary>
    private NavigateGrid? getNearestGrid(NavigateGrid from, NavigateGrid around, uint distance)
    {
        var nearest = scan(around, distance).Where(grid => checkInRange(grid, around, distance)).MinBy(grid => distanceOf(from, grid));
        nearest?.setAttack();
        return nearest;
    }

    /// <summary>The same, and each cell that was looked at shows how far it is from the other.</summary>
    public NavigateGrid? getNearestGrid1(NavigateGrid from, NavigateGrid around, uint distance)
    {
        var nearest = measure(around, distance).Where(grid => grid.distance <= distance).MinBy(grid => distanceOf(from, grid));
        nearest?.setAttack();
        return nearest;
    }

    private IEnumerable<NavigateGrid> measure(NavigateGrid center, uint reach)
    {
        foreach (var grid in scan(center, reach))
        {
            grid.setDetal(Math.Abs(center.x - grid.x), Math.Abs(center.y - grid.y));
            yield return grid;
        }
    }

    /// <summary>The square of cells around one, without it and without obstacles.</summary>
    private IEnumerable<NavigateGrid> scan(NavigateGrid center, uint reach)
    {
        for (var y = center.y - (int)reach; y <= center.y + reach; y++)
        {
            for (var x = center.x - (int)reach; x <= center.x + reach; x++)
            {
                if (getGrid(x, y) is { isObstacle: false } grid && grid != center) yield return grid;
            }
        }
    }

    private static int distanceOf(NavigateGrid a, NavigateGrid b) => Math.Abs(a.x - b.x) + Math.Abs(a.y - b.y);
}
