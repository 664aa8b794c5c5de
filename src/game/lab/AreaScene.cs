/*
 * Puts a felt frame with a paper rectangle on the sheet and gives both to a TestInRectangle, while
 * a control turns the rectangle.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>Which points lie in the turned rectangle that a skill reaches.</summary>
internal static class AreaScene
{
    public static TestScene Scene { get; } = new(
        "area", "Area of a skill", "Press Shift once, then click: the paper tells whether the point lies inside", Build);

    private static void Build(SceneFrame frame)
    {
        FlatBoard.AddTable();
        DropShadow(frame.Sheet, 130, 90, 740, 540);
        var felt = Frame(frame.Sheet, "frame", "fill-felt", 130, 90, 740, 540);
        var area = Picture(felt, "sheet-plain", 370, 270, 260, 90);
        // The felt is the canvas of the test, so the rectangle on it must not catch the pointer
        // itself.
        area.IsRaycastTarget = false;
        // It turns about the point at which it begins.
        area.Rect.Pivot = new Vector2(0, 0.5f);

        frame.Controls.Heading("The rectangle");
        // From 0 to 345 in steps of 15 makes 24 positions, one full turn in which 360 doesn't
        // repeat 0.
        frame.Controls.Number("Turned by", 0, 345, 30, degrees => area.Transform.LocalEulerAngles = new Vector3(0, 0, degrees), step: 15);
        frame.Sheet.Add(new TestInRectangle { canvas = felt, image = area.Rect });
    }
}
