using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The board's places as the fight asks for them, the play modes, and how long the rage of a fight lasts.</summary>
public sealed class FightDataManager
{
    private readonly Dictionary<int, GameModeData> _gameModeDatas;
    private float _rageTime;

    public FightDataManager()
    {
        var settings = ConfTable.read("MiscConf", (_, row) => (Name: SystemTools.toString(row, "property").Trim(), Value: SystemTools.toString(row, "value")));
        cells = new BoardCells(find("gridPosition"), find("waitGridPosition"));
        _gameModeDatas = ConfTable.read("PlayModeConf", (id, row) => new GameModeData(id, SystemTools.toUintArray(row, "triggerListIdScene")))
            .ToDictionary(mode => mode.id);

        string find(string name) => settings.FindLast(setting => setting.Name == name).Value ?? "";
    }

    public BoardCells cells { get; }

    public Vector3[] gridPoints => cells.places;

    public bool isRage => _rageTime > 0;

    public GameModeData getModeDataById(int modeId) => _gameModeDatas[modeId];

    public Vector3 getMapGridPosition(int gridIndex)
    {
        if (gridIndex >= 0 && gridIndex < gridPoints.Length) return gridPoints[gridIndex];

        Log.Warning($"获取地图格子坐标;格子序号超出格子总数,index:{gridIndex}");
        return Vector3.Zero;
    }

    public Vector3 getMapGridPosition(int column, int row) => getMapGridPosition(getGridIndexByGridPos(column, row));

    public int getGridIndexByGridPos(int column, int row) => BoardCells.cellAt(column, row);

    /// <summary>Column and row of the cell at a place; (0, 0) beside the board.</summary>
    public Vector2 getGridPosByPosition(float x, float y, float z) =>
        cells.findCell(x, z) is { } cell ? new Vector2(BoardCells.columnOf(cell), BoardCells.rowOf(cell)) : Vector2.Zero;

    /// <summary>Starts the rage, for so many seconds.</summary>
    public void setRageTime(float lifeTime)
    {
        _rageTime = lifeTime;
        Timmer.instance.addDelayCallBack(1, -1, conutDownRage, null);
    }

    public void resetRageStatus()
    {
        Timmer.instance.removeDelayCallBack(conutDownRage);
        _rageTime = 0;
        GameFacade.instance.dispatch(RoleEventType.RAGE_STATUS_END);
    }

    private void conutDownRage(object? data)
    {
        _rageTime--;
        if (_rageTime <= 0) resetRageStatus();
    }
}

/// <summary>A row of the table "PlayModeConf".</summary>
/// <param name="triggerListIdScene">The triggers that mean rage.</param>
public sealed record GameModeData(int id, uint[]? triggerListIdScene);
