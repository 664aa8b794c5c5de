using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Where the cells of the board lie, which play modes there are, and how long the rage of a fight lasts.
/// Cells are counted from 0, row by row of eight, from the far left corner; the player's half begins at 32.
/// Columns and rows are counted from 1.
/// </summary>
public sealed class FightDataManager
{
    private const int Columns = 8;
    private const int PointCount = 65;
    private const float HalfCell = 1.25f;

    private readonly Vector3[] _gridPoints = new Vector3[PointCount];
    private readonly Dictionary<int, GameModeData> _gameModeDatas;
    private float _rageTime;

    public FightDataManager()
    {
        initGridDatas();
        _gameModeDatas = ConfTable.read("PlayModeConf", (id, row) => new GameModeData(id, SystemTools.toUintArray(row, "triggerListIdScene")))
            .ToDictionary(mode => mode.id);
    }

    /// <summary>World positions of the cells; there is one more than the board has cells.</summary>
    public IReadOnlyList<Vector3> gridPoints => _gridPoints;

    public bool isRage => _rageTime > 0;

    public GameModeData getModeDataById(int modeId) => _gameModeDatas[modeId];

    public Vector3 getMapGridPosition(int gridIndex)
    {
        if (gridIndex is >= 0 and < PointCount) return _gridPoints[gridIndex];

        Log.Warning($"获取地图格子坐标;格子序号超出格子总数,index:{gridIndex}");
        return Vector3.Zero;
    }

    public Vector3 getMapGridPosition(int column, int row) => getMapGridPosition(getGridIndexByGridPos(column, row));

    public int getGridIndexByGridPos(int column, int row) => column + (row - 1) * Columns - 1;

    /// <summary>Column and row of the cell at a place; (0, 0) beside the board. On an edge the later cell counts.</summary>
    public Vector2 getGridPosByPosition(float x, float y, float z)
    {
        var index = Array.FindLastIndex(_gridPoints, point => MathF.Abs(point.X - x) <= HalfCell && MathF.Abs(point.Z - z) <= HalfCell);
        return index < 0 ? Vector2.Zero : new Vector2(index % Columns + 1, index / Columns + 1);
    }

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
        GameFacade.instance.dispatchEventWith(RoleEventType.RAGE_STATUS_END);
    }

    private void conutDownRage(object? data)
    {
        _rageTime--;
        if (_rageTime <= 0) resetRageStatus();
    }

    // "x,z;x,z;..." in the order of the cells. An empty piece leaves its cell where it is.
    private void initGridDatas()
    {
        var value = ConfTable.read("MiscConf", (_, row) => (Property: SystemTools.toString(row, "property"), Value: SystemTools.toString(row, "value")))
            .LastOrDefault(setting => setting.Property.Trim() == "gridPosition").Value ?? "";
        var pieces = value.Split(';');
        for (var i = 0; i < pieces.Length; i++)
        {
            if (pieces[i] == "") continue;

            if (i < PointCount && pieces[i].Split(',') is [var x, var z] && tryRead(x, out var left) && tryRead(z, out var far))
                _gridPoints[i] = new Vector3(left, 0, far);
            else
                Log.Error($"MiscConf, \"gridPosition\": cell {i} is \"{pieces[i]}\", x,z of one of {PointCount} cells expected");
        }
    }

    private static bool tryRead(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}

/// <summary>A row of the table "PlayModeConf".</summary>
/// <param name="triggerListIdScene">The triggers that mean rage.</param>
public sealed record GameModeData(int id, uint[]? triggerListIdScene);
