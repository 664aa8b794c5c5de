/*
 * Sets up a board that compares the order of targets found by client and server. Build creates the
 * board, ties the sliders and buttons to it, hands it to FlatBoard, and then fills the cell with
 * the labels that its SortGrid writes to.
 */
using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Game.Lab;

/// <summary>The order in which an effect bounces from target to target.</summary>
internal static class TargetsScene
{
    public static TestScene Scene { get; } = new(
        "targets", "Target order", "Ctrl-click the cell of the effect, click its targets: each further click is a hit, with Alt one less", Build);

    private static void Build(SceneFrame frame)
    {
        var board = new TargetSortTest { url = TestServer.Address + "/sort" };
        var controls = frame.Controls;
        controls.Heading("For the server");
        // Number calls back while it is being added, so both values are 1 from the start, without
        // a move of the slider.
        controls.Number("Targets", 1, 8, 1, number => board.attackNumber = (uint)number);
        controls.Number("Cells to the next", 1, 8, 1, number => board.attackDistance = (uint)number);
        board.startButton = controls.Button("blue", "Compare").Object;
        board.cleanButton = controls.Button("ivory", "Clean").Object;

        var cell = FlatBoard.Add(frame, board);
        var grid = cell.Get<SortGrid>()!;
        // The four labels share one cell, and each has its own corner or the middle, so that they
        // can be read side by side.
        grid.idText = FlatBoard.AddLabel(cell, 12, TextAlignment.UpperRight);
        grid.aTimes = FlatBoard.AddLabel(cell, 20, TextAlignment.MiddleCenter);
        grid.client = FlatBoard.AddLabel(cell, 14, TextAlignment.LowerLeft);
        grid.server = FlatBoard.AddLabel(cell, 14, TextAlignment.LowerRight);
    }
}
