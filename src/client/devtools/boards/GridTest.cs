using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Finds the cell of a board under a point, first for some points whose cells are known, then for each click. Space tells all
/// that were clicked, to make such a list of them.
/// </summary>
public sealed class GridTest : Component
{
    private const string Points =
        "-6.2,6.25|3.75,3.78|-3.71,-1.29|-8.69,-1.29|-6.2,-6.19|1.26,-8.7|6.24,-8.7|8.73,-8.7|8.73,1.27|8.73,1.27|1.26,-1.29|8.73,8.735|-8.69,8.735|-8.69,8.735";

    private const string Cells =
        "index:9;col:1,row:1|index:21;col:5,row:2|index:34;col:2,row:4|index:32;col:0,row:4|index:49;col:1,row:6|index:60;col:4,row:7|"
        + "index:62;col:6,row:7|index:63;col:7,row:7|index:31;col:7,row:3|index:31;col:7,row:3|index:36;col:4,row:4|index:7;col:7,row:0|"
        + "index:0;col:0,row:0|index:0;col:0,row:0|";

    private readonly GD[,] grids = new GD[BoardCells.columns, BoardCells.columns];
    private string outStr = "";
    private string outStr2 = "";

    /// <summary>Its children are the 64 cells, row by row from the far left corner.</summary>
    public Transform? gridCon { get; set; }

    /// <summary>The cell under a point of the ground. Beside the board it is one of the first column or row.</summary>
    public GD getGD(float x, float z)
    {
        var (column, row) = (0, 0);
        for (var i = BoardCells.columns - 1; i >= 0; i--)
        {
            if (grids[0, i].checkPointInX(x)) column = i;
            if (grids[i, 0].checkPointInY(z)) row = i;
        }

        return grids[row, column];
    }

    protected override void OnStart()
    {
        var size = MathF.Abs(gridCon!.GetChild(0).Position.X - gridCon.GetChild(1).Position.X);
        for (var index = 0; index < grids.Length; index++)
        {
            var (row, column) = (index / BoardCells.columns, index % BoardCells.columns);
            grids[row, column] = new GD((uint)index, column, row, gridCon.GetChild(index).Position, size);
        }

        testc();
    }

    protected override void OnFrame(float seconds)
    {
        if (Input.PointerWentDown)
        {
            if (Camera.Main is { } camera && Physics.Raycast(camera.ScreenToRay(Input.PointerPosition)) is { } hit) tell(hit.Object.Transform.Position);
        }
        else if (Input.WentDown(Key.Space))
        {
            Log.Info(outStr2);
            Log.Info(outStr);
        }
    }

    /// <summary>The second line is how the first must be.</summary>
    private void testc()
    {
        var found = StringTools.toVector2Array(Points, '|', ',')!.Select(point => getGD(point.X, point.Y) + "|");
        Log.Info(string.Concat(found));
        Log.Info(Cells);
    }

    private void tell(Vector3 place)
    {
        var cell = getGD(place.X, place.Z);
        Log.Info($"{cell}");
        Log.Info($"{getGD(cell.pos.X, cell.pos.Y)}");
        outStr += $"{cell.pos.X},{cell.pos.Y}|";
        outStr2 += $"{cell}|";
    }

    /// <summary>One cell, from its middle. The edges with the lower numbers belong to it, the others to its neighbours.</summary>
    public readonly struct GD(uint index, int col, int row, Vector3 position, float size)
    {
        public uint index { get; } = index;

        /// <summary>From 0, as the row.</summary>
        public int col { get; } = col;

        public int row { get; } = row;

        /// <summary>On the ground: x and z.</summary>
        public Vector2 pos { get; } = new(position.X, position.Z);

        public float left => pos.X - size / 2;

        public float right => pos.X + size / 2;

        public float up => pos.Y + size / 2;

        public float down => pos.Y - size / 2;

        public bool checkPointInX(float x) => left <= x && x < right;

        public bool checkPointInY(float z) => down <= z && z < up;

        public override string ToString() => $"index:{index};col:{col},row:{row}";
    }
}
