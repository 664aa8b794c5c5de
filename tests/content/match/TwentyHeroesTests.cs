using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Game;
using Orveline.Server.Fights;
using Wire = Protobuf;

namespace Orveline.Content.Tests.Match;

public sealed class TwentyHeroesTests
{
    private readonly HashSet<int> _conditions = [];
    private readonly HashSet<string> _looks = [];
    private bool _hasRaged;

    /// <summary>The scene "fight" in the whole client: what it is made for, and what is left of it when it is over.</summary>
    [Fact]
    public void TheyShowAllThatAFightHas()
    {
        using var match = new PlayedMatch();
        match.Server.Do(() => TwentyHeroes.Show(match.Server.MatchMaking, match.Player));
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        GameFacade.instance.addEventListener(FightEventType.ON_SERVER_CHANGED_BUFF, onBuff, 0);
        GameFacade.instance.addEventListener(FightEventType.SHOW_KUANG_BAO_EFFECT, onRage, 0);

        match.Play(seconds: 1);
        Assert.Equal(20, match.Shown.Count());
        var mostNumbers = 0;
        for (; match.Stage == ERoundStage.FIGHTINGSTAGE; match.Step())
        {
            mostNumbers = Math.Max(mostNumbers, CountNumbers());
            foreach (var hero in match.Shown.Where(hero => !hero.isDeath))
            {
                Assert.InRange(PlayedMatch.DistanceToBar(hero), 0, 120);
                _looks.Add(hero.gameObject!.GetInChildren<SkinnedRenderer>()!.SharedMaterials[0].Shader.Name);
            }
        }

        Assert.Equal(Enum.GetValues<Condition>().Select(condition => (int)condition), _conditions.Order());
        Assert.Contains("Custom/Effects/Ice", _looks);
        Assert.True(_hasRaged);
        Assert.InRange(mostNumbers, 5, 100);
        match.Play(seconds: 1);
        Assert.Equal(0, CountNumbers());
        Assert.All(match.Shown, hero => Assert.Empty(hero.effects));
    }

    private static int CountNumbers() => BindlerCommon.instance.uiRoot!.HeroHeadRoot!.Children.Count(child => child is { Name: "fight-number(Clone)", IsActive: true });

    private void onBuff(Event e) => _conditions.UnionWith(((Wire.BattleBuff_ChangeRes.Types.UserBuffInfo)e.data!).ListBuffID.Where(id => id > 0));

    private void onRage(Event e) => _hasRaged = true;
}
