/*
 * Keeps the cells of a board in the order of the current view and pools the marks laid over them.
 * initScene has to run first: it sorts the cells into _gridBindlers and calls resetScene, which
 * derives _cells, the order in which getGrid and the neighbour search look cells up. A later
 * resetScene turns the view without touching _gridBindlers. Marks are made on first use under one
 * root beside the board; cell marks move between _useGridEffect and _gridEffectPool until
 * onExitCopyScene drops them all.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The cells of a board: 64 and 8 of the bench, who stands on each, and which of them glow. A guest sees the board from
/// the other side; the cells are then counted the other way round.
/// </summary>
public sealed class CopySceneBindler : Component
{
    private const int BenchPlaces = 8;
    private const float MarkHeight = 0.2f;
    private const string OwnHalf = "UI_CJ_own";
    private const string EnemyHalf = "UI_CJ_difang";
    private const string CellMark = "GridEffect";
    private const string TargetMark = "GridTarget";

    // Roles are dragged over it.
    private const string MovePlane = "MovePlane";
    private const float MovePlaneHeight = 0.24f;

    private readonly List<SceneObject> _useGridEffect = [];
    private readonly Queue<SceneObject> _gridEffectPool = [];
    /// <summary>
    /// In the order of the current view, while _gridBindlers keeps the owner's. Both can be the
    /// same array, so neither may be sorted or changed in place. Null stands where a child has no
    /// GridBindler.
    /// </summary>
    private GridBindler?[] _cells = [];
    private GridBindler?[] _gridBindlers = [];
    private SceneObject? _marks;
    private SceneObject? _selfSceneEffect;
    private SceneObject? _enemySceneEffect;
    private SceneObject? _targetMark;

    public SceneObject? gridsContainer { get; set; }

    public Transform? roleLayer { get; set; }

    public Transform? effectLayer { get; set; }

    public GridBindler[] waitGrids { get; set; } = [];

    private IEnumerable<GridBindler> allCells => _cells.OfType<GridBindler>().Concat(waitGrids);

    /// <summary>Counts the cells as their owner sees them.</summary>
    public void initScene()
    {
        _gridBindlers = new GridBindler?[gridsContainer?.Transform.ChildCount ?? 0];
        foreach (var child in gridsContainer?.Transform.Children ?? [])
        {
            // Numbers on the cells count from 1: number 1 goes to slot 0. With 64 children they
            // have to be 1 to 64, each once; a number outside that range throws, and a double one
            // replaces the earlier cell.
            if (child.Get<GridBindler>() is { } cell) _gridBindlers[cell.index - 1] = cell;
            else Log.Error($"地图格子物体上没有找到GridBindler组件;object name:{child.Name}");
        }

        // The bench goes on counting from there: after 64 cells, eight places get 65 to 72.
        // getGrid counts from 0, so its 64 is the cell numbered 65.
        for (var i = 0; i < waitGrids.Length; i++) waitGrids[i].index = _gridBindlers.Length + i + 1;
        // Before cancelEffect, as allCells reads the _cells that this sets.
        resetScene(positionImage: false);
        foreach (var cell in allCells) cell.cancelEffect();
    }

    /// <param name="positionImage">Seen from the other side.</param>
    public void resetScene(bool positionImage)
    {
        // From the other side, slot 0 holds the owner's last cell, slot 63 of 64. posX and posY
        // follow the new slot, so neighbours are found in the same view.
        _cells = positionImage ? [.. _gridBindlers.Reverse()] : _gridBindlers;
        for (var i = 0; i < _cells.Length; i++)
        {
            if (_cells[i] is { } cell) (cell.posX, cell.posY) = (BoardCells.columnOf(i), BoardCells.rowOf(i));
        }
    }

    /// <param name="index">0 to 63 on the board, from 64 on the bench.</param>
    public GridBindler? getGrid(int index)
    {
        var bench = index - _cells.Length;
        // One test covers board and bench: with 64 cells and eight places, 70 gives bench 6, while
        // 72 gives 8 and fails. A hole on the board returns null without the warning.
        if (index >= 0 && bench < waitGrids.Length) return bench < 0 ? _cells[index] : waitGrids[bench];

        Log.Warning($"找不到指定格子;index:{index}");
        return null;
    }

    public GridBindler? getFreeWaitGrid()
    {
        var free = Array.Find(waitGrids, cell => !cell.hasRole);
        if (free == null) Log.Info("等待区空间已满");
        return free;
    }

    /// <summary>The role leaves its cell.</summary>
    public void restGrid(uint uid) => allCells.FirstOrDefault(cell => cell.roleId == uid)?.reset();

    public void resetAllWait() => Array.ForEach(waitGrids, cell => cell.reset());

    public void resetAllFightGrid()
    {
        foreach (var cell in _cells) cell?.reset();
    }

    public void addToEffectLayer(Transform tf) => tf.SetParent(effectLayer);

    // ---- Neighbours ----

    /// <summary>The free cells that can be reached; none when there is none.</summary>
    public List<GridBindler>? computeAttackGrid(GridBindler currentGrid, int distance)
    {
        var reached = new List<GridBindler>();
        for (var dx = -distance; dx <= distance; dx++)
        {
            // Steps along both axes together stay within distance: for 2, a dx of 1 leaves dy from
            // -1 to 1. The result is a diamond, at most 12 cells for 2.
            var rest = distance - Math.Abs(dx);
            for (var dy = -rest; dy <= rest; dy++)
            {
                if ((dx, dy) != (0, 0) && getGridData(currentGrid, dx, dy) is { hasRole: false } cell) reached.Add(cell);
            }
        }

        return reached.Count > 0 ? reached : null;
    }

    public GridBindler? getGridData(GridBindler grid, int dx, int dy)
    {
        var (column, row) = (grid.posX + dx, grid.posY + dy);
        return column is >= 1 and <= BoardCells.columns && row is >= 1 and <= BoardCells.columns ? _cells[BoardCells.cellAt(column, row)] : null;
    }

    // ---- What glows ----

    /// <summary>Shows whose half is whose, and lights the cells.</summary>
    public void setFightSceneColor(List<GridBindler>? grids)
    {
        showSceneEffect();
        // Returns the marks of the last call to the pool first, so the loop can reuse them and the
        // old cells go dark.
        clearGridEffect();
        foreach (var cell in grids ?? []) showGridEffect(cell.Transform.Position);
    }

    /// <summary>Lights the cell on which the hero in the hand would stand; none puts the light out.</summary>
    public void showTarget(GridBindler? cell)
    {
        if (cell != null) _targetMark ??= createMark(TargetMark);
        if (_targetMark == null) return;

        if (cell != null) _targetMark.Transform.Position = cell.Transform.Position with { Y = MarkHeight };
        _targetMark.SetActive(cell != null);
    }

    public void resetFightSceneColor()
    {
        hideSceneEffect();
        clearGridEffect();
    }

    public void showSceneEffect()
    {
        _selfSceneEffect ??= createMark(OwnHalf);
        _enemySceneEffect ??= createMark(EnemyHalf);
        _selfSceneEffect?.SetActive(true);
        _enemySceneEffect?.SetActive(true);
    }

    public void hideSceneEffect()
    {
        _selfSceneEffect?.SetActive(false);
        _enemySceneEffect?.SetActive(false);
    }

    public void showGridEffect(Vector3 showPosition)
    {
        if (!_gridEffectPool.TryDequeue(out var mark)) mark = createMark(CellMark);
        if (mark == null) return;

        mark.Transform.Position = showPosition with { Y = MarkHeight };
        mark.SetActive(true);
        _useGridEffect.Add(mark);
    }

    public void clearGridEffect()
    {
        foreach (var mark in _useGridEffect)
        {
            mark.SetActive(false);
            _gridEffectPool.Enqueue(mark);
        }

        _useGridEffect.Clear();
    }

    /// <summary>Takes all marks away, and everybody off the bench.</summary>
    public void onExitCopyScene()
    {
        // The marks are made under this root. The references and both collections have to go with
        // it, else ??= and the pool would hand out destroyed marks.
        _marks?.DestroyNow();
        (_marks, _selfSceneEffect, _enemySceneEffect, _targetMark) = (null, null, null, null);
        _useGridEffect.Clear();
        _gridEffectPool.Clear();
        resetAllWait();
    }

    protected override void OnCreated()
    {
        var name = Object.Name;
        if (roleLayer == null) Log.Error($"===== 场景没有配置角色层，场景名：{name}");
        if (effectLayer == null) Log.Error($"===== 场景没有配置特效层，场景名：{name}");
        if (gridsContainer == null) Log.Error($"===== 场景没有配置格子容器，场景名：{name}");
        if (waitGrids.Length != BenchPlaces) Log.Error($"===== 场景配置等待区格子错误，场景名：{name}");

        if (Transform.Find(MovePlane) is not { } plane) return;
        plane.Position = plane.Position with { Y = MovePlaneHeight };
        plane.LocalScale = new Vector3(5, 1, 5);
    }

    /// <summary>
    /// The root isn't made under this object, so it has to be destroyed separately.
    /// </summary>
    protected override void OnDestroyed() => _marks?.Destroy();

    // Beside the board, so that its own scale and place don't matter.
    private SceneObject? createMark(string id)
    {
        // Callers have to cope with null. Where they keep the mark with ??=, the field stays null
        // and the next call tries again.
        if (AssetsManager.instance.getAssetsById(id) is not Template template) return null;

        _marks ??= new SceneObject("SceneGridEffectRoot");
        return template.Create(_marks, id);
    }
}
