using System.Numerics;
using Orveline.Client;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Game.Heroes;

namespace Orveline.Game.Lab;

/// <summary>Which cell of the board lies under a point.</summary>
internal static class GridsScene
{
    public static TestScene Scene { get; } = new(
        "grids", "Cells", "Click a cell: the paper tells which one was found. Space tells all that you have clicked", Build);

    /// <summary>The board with something to click on each cell, row by row from the far left corner.</summary>
    public static SceneObject AddBoard()
    {
        var stage = LabStage.Build(eye: new Vector3(1.4f, 36, -46), aim: new Vector3(1.4f, 0, -1.5f));
        var cells = new SceneObject("cells", stage);
        for (var index = 0; index < BoardCells.firstOnBench; index++)
        {
            var cell = new SceneObject($"{index}", cells);
            cell.Transform.LocalPosition = new Vector3(BoardCells.columnOf(index) - 4.5f, 0, 4.5f - BoardCells.rowOf(index)) * StageFight.Cell;
            cell.Add(new BoxCollider { Size = new Vector3(StageFight.Cell, 0.1f, StageFight.Cell) });
        }

        return cells;
    }

    private static void Build(SceneFrame frame)
    {
        var cells = AddBoard();
        cells.Add(new GridTest { gridCon = cells.Transform });
    }
}
