using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>A board of paper cells that lies on the table and is seen from above.</summary>
internal static class FlatBoard
{
    private const float Cell = 64;
    private const float Gap = 4;
    private const float Margin = 16;
    private const float Side = 8 * (Cell + Gap) - Gap;

    /// <summary>Adds the table with the board, and gives the board its container and its first cell, still without labels.</summary>
    public static SceneObject Add<TGrid>(SceneFrame frame, BoardTest<TGrid> board) where TGrid : TestGrid, new()
    {
        AddTable();
        const float Left = 217;
        const float Top = 76;
        const float Outside = Side + 2 * Margin;
        DropShadow(frame.Sheet, Left, Top, Outside, Outside);
        var panel = Frame(frame.Sheet, "frame", "fill-felt-dark", Left, Top, Outside, Outside);
        board._container = Node(panel, "cells", Margin, Margin, Side, Side);
        board._container.Add(new GridLayoutGroup { CellSize = new Vector2(Cell), Spacing = new Vector2(Gap) });

        board.gridBase = Node(panel, "cell", 0, 0, Cell, Cell);
        Show(board.gridBase, "input");
        board.gridBase.Add<TGrid>().xyText = AddLabel(board.gridBase, 12, TextAlignment.UpperLeft);
        frame.Sheet.Add(board);
        return board.gridBase;
    }

    /// <summary>A text on the cell, at the place that its alignment says.</summary>
    public static Text AddLabel(SceneObject cell, float size, TextAlignment alignment)
    {
        var label = Plain(cell, "", size, size < 14 ? Look.PaleInk : Look.Ink, 6, 4, Cell - 12, Cell - 8, alignment);
        // Some cells turn dark.
        label.Object.Add(new Outline { Colour = Look.Cream.WithAlpha(0.8f), Width = 1 });
        return label;
    }

    public static void AddTable()
    {
        var stage = new SceneObject("table");
        GalleryStage.AddTable(stage, cell: 1, hasBoard: false);
        var camera = new SceneObject("camera", stage) { Tag = "MainCamera" };
        camera.Transform.Position = new Vector3(0, 24, 0);
        camera.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        camera.Add(new Camera { FieldOfView = 25, Near = 2, Far = 60 });
    }
}
