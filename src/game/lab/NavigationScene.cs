/*
 * Sets up a NavigateTest on the flat board, with two controls that write straight into its
 * distances.
 */
using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Game.Lab;

/// <summary>How heroes find their way to a target.</summary>
internal static class NavigationScene
{
    public static TestScene Scene { get; } = new(
        "navigation", "Navigation", "Click the cell of the walker, then its target; Ctrl-click puts obstacles", Build);

    private static void Build(SceneFrame frame)
    {
        var board = new NavigateTest();
        frame.Controls.Heading("The walker");
        // Both ranges begin at 1, so the cast to uint never meets a negative number.
        frame.Controls.Number("Reaches", 1, 7, 1, number => board.attackDistance = (uint)number);
        frame.Controls.Number("Cells each step", 1, 7, 1, number => board.moveDistance = (uint)number);

        var cell = FlatBoard.Add(frame, board);
        var grid = cell.Get<NavigateGrid>()!;
        // FlatBoard.Add has already set xyText in the upper left corner; these two labels take the
        // middle and the lower right.
        grid.xyCountTest = FlatBoard.AddLabel(cell, 20, TextAlignment.MiddleCenter);
        grid.xyDeltaText = FlatBoard.AddLabel(cell, 13, TextAlignment.LowerRight);
    }
}
