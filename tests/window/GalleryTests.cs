/*
 * Drives the gallery scene in the real program and judges it by the pixels of its window. The
 * steps build on each other: the table must be drawn before movement is measured, and F1 must have
 * brought up the blue button before the controls are used. Places are pixels within the window of
 * 1280 by 720, so a moved control needs new numbers here.
 */
namespace Orveline.Window.Tests;

/// <summary>The gallery, played by mouse and keys from outside.</summary>
public sealed class GalleryTests
{
    [Fact]
    public void TheBoardLivesAndEveryControlAnswersTheMouse()
    {
        using var game = new GameProgram("--scene", "gallery");
        game.WaitUntil(() => IsWood(game.Look()[30, 30]), "the table");

        var before = game.Look();
        // The first picture stays the measure for every later look, so slow movement adds up until
        // more than 500 pixels differ.
        game.WaitUntil(() => game.Look().CountChanges(before, 300, 80, 700, 560) > 500, "heroes that move");

        game.Press("F1");
        game.WaitUntil(() => IsBlue(game.Look()[70, 48]), "the blue button");

        // The line below "What you did" tells what was pressed.
        game.SeeChange(() => game.Click(70, 58), 70, 535, 260, 30, "an answer to the click");
        game.SeeChange(() => game.Drag(262, 365, 200, 365), 165, 350, 170, 30, "the slider's knob at its new place");
        game.SeeChange(() => game.ScrollDown(1060, 640, 5), 905, 575, 320, 120, "the list scrolled on");

        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error", game.Output);
        Assert.DoesNotContain("Exception", game.Output);
    }

    private static bool IsWood((int R, int G, int B) colour) => colour.R > 30 && colour.R > colour.G && colour.G > colour.B;

    private static bool IsBlue((int R, int G, int B) colour) => colour.B > 150 && colour.B > colour.R + 60;
}
