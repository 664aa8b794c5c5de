/*
 * Sets up a board on which a developer asks the server for the cell where a skill leaves its
 * caster. Build creates the board, lets the controls write their values and buttons into it, then
 * hands it to FlatBoard and gives the cell its label.
 */
using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Game.Lab;

/// <summary>The cell on which a skill puts its caster.</summary>
internal static class SkillCellsScene
{
    /// <summary>
    /// The order matters: the index plus one is cast to SkillMoveType, so "Far side" at index 2
    /// becomes 3.
    /// </summary>
    private static readonly string[] Moves = ["Near itself", "Near target", "Far side", "Near, pixels", "Far, pixels"];

    public static TestScene Scene { get; } = new(
        "skills", "Skill cells", "Ctrl-click the cell of the caster, click that of its target, and ask where the skill ends", Build);

    private static void Build(SceneFrame frame)
    {
        var board = new SkillFIndGridTest { url = TestServer.Address + "/skillFindGrid", moveType = SkillMoveType.SKILL_MOVE_TYPE_NEAR_FROM_SELF };
        var controls = frame.Controls;
        controls.Heading("How the caster moves");
        controls.Choice(Moves, 2, 0, move => board.moveType = (SkillMoveType)(move + 1));
        // Number reports its start value at once, so the distance is 1 before anybody moves the
        // slider.
        controls.Number("Cells", 0, 7, 1, number => board.attackDistance = (uint)number);
        board.startButton = controls.Button("blue", "Ask the server").Object;
        board.cleanButton = controls.Button("ivory", "Clean").Object;

        var cell = FlatBoard.Add(frame, board);
        cell.Get<SkillFindGrid>()!.idText = FlatBoard.AddLabel(cell, 20, TextAlignment.MiddleCenter);
    }
}
