/*
 * Plays whole matches in the client with twenty heroes and checks what a fight puts on the screen
 * and what stays behind. Each test starts from Begin, which sets the fight up through the server
 * and plays on until the fighting stage, and then moves time itself with Play and Step. The first
 * test samples the scene at each step and judges the extremes once the stage has changed. The
 * counting helpers read the live scene, while the conditions arrive through the buff event.
 */
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Game;
using Orveline.Server.Fights;
using Wire = Protobuf;

namespace Orveline.Content.Tests.Match;

public sealed class TwentyHeroesTests
{
    /// <summary>
    /// Filled by onBuff while the match plays, not by the loop that fills the two sets below.
    /// </summary>
    private readonly HashSet<int> _conditions = [];
    private readonly HashSet<string> _looks = [];
    private readonly HashSet<string> _bodies = [];

    /// <summary>The scene "fight" in the whole client: what it is made for, and what is left of it when it is over.</summary>
    [Fact]
    public void TheyShowAllThatAFightHas()
    {
        using var match = Begin();
        GameFacade.instance.listen(FightEventType.ON_SERVER_CHANGED_BUFF, onBuff);

        match.Play(seconds: 1);
        Assert.Equal(20, match.Shown.Count());
        // The first two keep the highest count of one step, but covered adds up over the whole
        // fight, so its limit of 20 is for all steps together.
        var (mostNumbers, mostEmbers, covered) = (0, 0, 0);
        var cells = new Dictionary<uint, int>();
        for (; match.Stage == ERoundStage.FIGHTINGSTAGE; match.Step())
        {
            mostNumbers = Math.Max(mostNumbers, CountNumbers());
            mostEmbers = Math.Max(mostEmbers, CountEmbers());
            covered += CountCovered();
            foreach (var hero in match.Shown.Where(hero => !hero.isDeath))
            {
                Assert.InRange(PlayedMatch.DistanceToBar(hero), 0, 20);
                // Overwritten at each step while the hero lives, so in the end it holds the last
                // cell in which the hero was seen alive. The dead keep theirs.
                cells[hero.serverId] = hero.roleData!.currenttGridIndex;
                _bodies.UnionWith(hero.gameObject!.Transform.Children.Where(child => child.IsActive).Select(child => child.Name));
                _looks.Add(hero.gameObject!.GetInChildren<SkinnedRenderer>()!.SharedMaterials[0].Shader.Name);
            }
        }

        // Both sides are in rising order, so this asks for exactly the values of Condition: one
        // that no hero causes fails the test, and so does an id that the enum lacks.
        Assert.Equal(Enum.GetValues<Condition>().Select(condition => (int)condition), _conditions.Order());
        Assert.Contains("Custom/Effects/Ice", _looks);
        Assert.Contains(_bodies, name => name.StartsWith("heroes/"));
        Assert.InRange(mostEmbers, 20, 200);
        Assert.InRange(mostNumbers, 5, 100);
        // In the thick of it there may be no free place for one; nearly 500 if all rose from the same.
        Assert.InRange(covered, 0, 20);
        match.Play(seconds: 1);
        // Wherever they were thrown and pulled.
        Assert.Equal(ERoundStage.FIGHTENDSTAGE, match.Stage);
        // The lookup throws for a hero that the loop never saw alive, so each one shown must have
        // lived through at least one step.
        Assert.All(match.Shown, hero => Assert.InRange(PlayedMatch.DistanceToCell(hero.serverId, cells[hero.serverId]), 0, 0.01f));
        match.Play(seconds: 2);
        // Numbers and embers get these two more seconds to run out before the scene must be empty
        // of them.
        Assert.Equal((0, 0), (CountNumbers(), CountEmbers()));
        Assert.All(match.Shown, hero => Assert.Empty(hero.effects));
    }

    /// <summary>Whoever is watched has green bars, and they lie over the red ones.</summary>
    [Fact]
    public void TheBarsGoByWhoseBoardIsWatched()
    {
        using var match = Begin();
        match.Play(seconds: 5);
        var rival = match.Shown.First(hero => !hero.isMyRole).roleData!.ownerUserID!;
        // The rival comes first and the own board second, so the second pass also shows that
        // colours and order change back.
        foreach (var watched in new[] { rival, match.MyUid })
        {
            match.Run($"Match.watch('{watched}')");
            match.Play(seconds: 1);

            var bars = match.Shown.Where(hero => !hero.isDeath).Select(hero => LuaCallCS.GetRoleBlood(hero.serverId)!).ToList();
            Assert.All(bars, bar => Assert.EndsWith(
                bar.userId == watched ? "zd_bar_xuetiao02.png" : "zd_bar_xuetiao01.png", bar.gameObject!.Get<BloodBindler>()!.bloodImg!.Sprite!.Name));
            // A later sibling is drawn over an earlier one, so even the lowest bar of the watched
            // player must come after the highest of the others. Max and Min need a living hero on
            // both sides.
            Assert.True(
                bars.Where(bar => bar.userId != watched).Max(bar => bar.transform!.SiblingIndex)
                < bars.Where(bar => bar.userId == watched).Min(bar => bar.transform!.SiblingIndex));
        }
    }

    /// <summary>The board fills the room between the panels. Who buys sees the bench again.</summary>
    [Fact]
    public void TheCameraIsCloseToAFight()
    {
        const int nearLeft = 56, nearRight = 63, bench = 64;
        using var match = Begin();
        match.Play(seconds: 1);
        // Close, away and close again, so that the way back is tested too. The store gets the
        // opposite value, as the camera is close while it is shut.
        foreach (var isClose in new[] { true, false, true })
        {
            match.Run($"MatchPanel:openStore({(isClose ? "false" : "true")})");
            match.Play(seconds: 1);
            var (left, right) = (PlayedMatch.SeenCell(nearLeft).X, PlayedMatch.SeenCell(nearRight).X);
            Assert.InRange(left, 0.17f, 1);
            Assert.InRange(right, 0, 0.83f);
            // The limits above leave at most 0.83 - 0.17 = 0.66 between the two corners, so a
            // close camera must bring them between 0.55 and 0.66 apart.
            Assert.Equal(isClose, right - left > 0.55f);
            Assert.Equal(isClose, PlayedMatch.SeenCell(bench).Y < 0);
        }
    }

    private static PlayedMatch Begin()
    {
        var match = new PlayedMatch();
        // Must come before the wait below, which plays until the fight set up here has reached its
        // stage.
        match.Server.Do(() => TwentyHeroes.Show(match.Server.MatchMaking, match.Player));
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        return match;
    }

    private static int CountNumbers() => Numbers().Count();

    /// <summary>Numbers that can't be read because of another one.</summary>
    private static int CountCovered()
    {
        var places = Numbers().Select(number => ((RectTransform)number.Transform).AnchoredPosition).ToArray();
        // Looks only at later numbers, so a pair counts once: three in the same place give 2.
        // Places 24 apart across and 11 apart in height still count as covered, 25 across does
        // not.
        return places.Where((place, i) => places.Skip(i + 1).Any(other => MathF.Abs(place.X - other.X) < 25 && MathF.Abs(place.Y - other.Y) < 12)).Count();
    }

    /// <summary>
    /// Takes only direct children that are active, so a number that has been switched off but is
    /// still in the scene does not count.
    /// </summary>
    private static IEnumerable<SceneObject> Numbers() =>
        BindlerCommon.instance.uiRoot!.HeroHeadRoot!.Children.Where(child => child is { Name: "fight-number(Clone)", IsActive: true });

    /// <summary>That rise from the board while every blow counts twice.</summary>
    private static int CountEmbers() => Scenes.Roots.Sum(root => root.Child("embers")?.Get<ParticleSystem>()!.Count ?? 0);

    /// <summary>
    /// Ids of zero and below are left out, as they would spoil the comparison with the enum.
    /// </summary>
    private void onBuff(Wire.BattleBuff_ChangeRes.Types.UserBuffInfo change) => _conditions.UnionWith(change.ListBuffID.Where(id => id > 0));
}
