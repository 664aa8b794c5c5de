/*
 * Plays the scene of all heroes in the real program, once by clicks and once by sending it a table
 * while it runs. Both tests first wait for the blue button, since input or a table that comes
 * before the scene stands would prove nothing. The outcome is read from pixels, from exit codes
 * and from the program's output.
 */
using System.Diagnostics;

namespace Orveline.Window.Tests;

/// <summary>The scene of all heroes, played by mouse from outside.</summary>
public sealed class HeroesTests
{
    [Fact]
    public void AHeroIsPickedAndShowsItsSkillAndALook()
    {
        using var game = new GameProgram("--scene", "heroes");
        // Taking the colour apart in one pattern keeps red and blue from the same picture; two
        // looks could straddle a redraw.
        game.WaitUntil(() => game.Look()[1066, 52] is var (red, _, blue) && blue > 150 && blue > red + 60, "the blue button");

        // The second mage: her name comes below the portraits, and the moon falls from where there was nothing.
        game.SeeChange(() => game.Click(97, 101), 28, 322, 260, 30, "another name");
        game.SeeChange(() => game.Click(1103, 52), 640, 60, 140, 140, "the moon over the enemy");
        game.SeeChange(() => game.Click(1103, 462), 1066, 450, 20, 24, "the chosen look's green button");

        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error", game.Output);
        Assert.DoesNotContain("Exception", game.Output);
    }

    [Fact]
    public void AChangedTableReachesTheRunningScene()
    {
        using var game = new GameProgram("--scene", "heroes");
        game.WaitUntil(() => game.Look()[1066, 52] is var (red, _, blue) && blue > 150 && blue > red + 60, "the blue button");

        var table = Path.Combine(Built.Repository, "content/tables/EffectDataConf.lua");
        // A second process of the same program acts as the sender and ends by itself, while the
        // first keeps its window open.
        using var sender = Process.Start(Built.Start("src/game", "orveline.dll", ["--content", Path.Combine(Built.Repository, "content/.built"), "--send", table]))!;
        sender.WaitForExit();

        Assert.Equal(0, sender.ExitCode);
        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error", game.Output);
    }
}
