using System.Numerics;

namespace Orveline.Client.Robot;

/// <summary>The board of a fight, the opponents' half first. Columns and rows count from 0 here.</summary>
public sealed class RobotScene
{
    public const int size = BoardCells.columns;

    private readonly RobotGridData[,] _gridDatas = new RobotGridData[size, size];

    public RobotScene(RobotMiscDataManager miscData)
    {
        var places = new BoardCells(miscData.getData("gridPosition")).places;
        for (var index = 0; index < size * size; index++)
        {
            var (row, column) = Math.DivRem(index, size);
            _gridDatas[row, column] = new RobotGridData((uint)index, column, row, new Vector2(places[index].X, places[index].Z));
        }
    }

    public RobotGridData getGridData(int column, int row) => _gridDatas[row, column];

    /// <summary>A table of the same cells, out of which the caller may take some.</summary>
    public RobotGridData?[,] getTempGridDatas() => (RobotGridData?[,])_gridDatas.Clone();
}

/// <summary>One cell of the board.</summary>
public sealed class RobotGridData(uint index, int col, int row, Vector2 pos)
{
    /// <summary>The same as the index of this place on the match's board.</summary>
    public uint index { get; } = index;

    public int col { get; } = col;

    public int row { get; } = row;

    /// <summary>The place in the world: x and z.</summary>
    public Vector2 pos { get; } = pos;

    /// <summary>Who stands here; 0 is nobody.</summary>
    public uint roleId { get; set; }

    public bool hasRole => roleId != 0;

    public void reset()
    {
        roleId = 0;
    }
}
