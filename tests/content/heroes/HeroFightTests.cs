using Orveline.Client;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Game.Heroes;

namespace Orveline.Content.Tests.Heroes;

public sealed class HeroFightTests
{
    /// <summary>Every kind of skill is cast many times; an error of any effect fails the test.</summary>
    [Fact]
    public void InTenMinutesOfFightingNothingPilesUp()
    {
        using var game = BuiltContent.StartGame();
        StageFight.Build(Path.GetDirectoryName(BuiltContent.PackagedFolder)!);
        var objects = new List<int>();
        for (var minute = 0; minute < 10; minute++)
        {
            game.Play(frames: 60 * 15, secondsEach: 1 / 15f);
            objects.Add(Scenes.Roots.Sum(root => root.GetAllInChildren<Transform>(includesInactive: true).Count()));
        }

        Assert.True(EffectManager.instance.root.ChildCount > 16);
        // Now and then an effect is needed more often at a time than ever before.
        Assert.InRange(objects[^1], objects[0], objects[0] * 1.1);
    }

    [Fact]
    public void NobodyIsKeptFromABlowByBeingHit()
    {
        using var game = BuiltContent.StartGame();
        var fight = StageFight.Build(Path.GetDirectoryName(BuiltContent.PackagedFolder)!);
        game.Play();
        var blows = 0;
        foreach (var player in fight.Object.GetAllInChildren<ClipPlayer>())
            player.Completed += clip => blows += clip.Name is "attack" or "skill_1" ? 1 : 0;

        game.Play(frames: 60 * 15, secondsEach: 1 / 15f);

        // Sixteen heroes for a minute, each with a blow of 1 to 1.5 s and a pause of 0 to 0.4 s.
        Assert.InRange(blows, 600, 800);
    }
}
