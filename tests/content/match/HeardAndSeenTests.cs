/*
 * Checks the sounds, lights and other signs that go with what happens in a match. The constructor
 * listens to the game's events from the start: onSound writes down the name of each sound, and a
 * counter goes up when a drag begins and down when it ends. Do empties the list of sounds before
 * an action, so that a test sees just what that action caused. Effects are looked up while they
 * are in use and stopped at once, so that a later lookup can't find the old one.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Server.Matches;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>Whatever a player does in a match is seen and heard at the board.</summary>
public sealed class HeardAndSeenTests : IDisposable
{
    /// <summary>
    /// Names of sounds as onSound notes them, without the folder in front.
    /// </summary>
    private const string Sold = "sell", Refused = "error", Taken = "drag_start", Gained = "place_bench", Risen = "star_up";

    private readonly PlayedMatch _match = new();
    private readonly List<string> _heard = [];
    /// <summary>
    /// Drags begun less drags ended: 1 while a hero is carried, 0 when each beginning has had its
    /// end.
    /// </summary>
    private int _carried;

    public HeardAndSeenTests()
    {
        var events = GameFacade.instance;
        events.listen(SoundEvent.PLAY_SOUND, onSound);
        events.listen(RoleEventType.ON_ROLE_DRAG_TRANSFORM, _ => _carried++);
        events.listen(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, _ => _carried--);
    }

    public void Dispose() => _match.Dispose();

    [Fact]
    public void EachPlayerWhoComesToTheTableIsHeard()
    {
        _match.Seek();
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);

        // One sound for each of the eight players at the table, counted since the game started.
        Assert.Equal(8, _heard.Count(sound => sound == Gained));
    }

    [Fact]
    public void BuyingTakingSellingAndRefusalsAreHeard()
    {
        var hero = BuyThree()[0];
        Assert.Contains(Gained, _heard);

        Do(() => _match.Drag(hero, BoardCells.firstOwn + 10));
        Assert.Single(_heard, Taken);
        Do(() => _match.Run($"Store.sell({hero})"));
        Assert.Single(_heard, Sold);
        // The hero has been sold already, so the same command is now refused.
        Do(() => _match.Run($"Store.sell({hero})"));
        Assert.Single(_heard, Refused);

        _match.Run("Store.refresh()");
        // The coins may be over soon, so each frame is checked for them. Stop returns true to let
        // the condition both find the effect and end it.
        _match.PlayUntil(() => EffectManager.instance.getUsingEffect(EEffectId.NEW_CARDS) is { } coins && Stop(coins));
    }

    /// <summary>Whoever was told that a hero is carried is told when it isn't any more, whatever has ended it.</summary>
    [Theory]
    [InlineData("the hero is sold")]
    [InlineData("nothing can be touched")]
    [InlineData("the stage is over")]
    public void ADragEndsAlsoWhenNobodyLetsGo(string end)
    {
        var hero = BuyThree()[0];
        _match.Carry(hero, BoardCells.firstOwn + 10);
        Assert.Equal(1, _carried);

        if (end == "the hero is sold") _match.Run($"Store.sell({hero})");
        else if (end == "nothing can be touched") GameFacade.instance.dispatch(FightEvent.OPEN_OR_CLOSE_RAY, false);
        else _match.PlayToNextStage();
        _match.Play(seconds: 1);

        // Besides the counter, the event system must have let go of the scene, or the next press
        // would meet a drag that nobody ends.
        Assert.Equal((0, SceneGrip.None), (_carried, EventSystem.SceneGrip));
        // Lets go of the button that Carry has left pressed.
        FakeInput.Release(Vector2.Zero);
    }

    [Fact]
    public void APressIsAnsweredByALightButNotOnTheCells()
    {
        BuyThree();
        _match.PlayUntil(() =>
        {
            // Clicks again on each try until the light is seen, in a corner away from the cells.
            FakeInput.Click(Vector2.One);
            return EffectManager.instance.getUsingEffect(EEffectId.TOUCH) is { } light && Stop(light);
        });

        _match.ClickCell(BoardCells.firstOwn + 10);
        // This holds because the light from the corner was stopped when it was found.
        Assert.Null(EffectManager.instance.getUsingEffect(EEffectId.TOUCH));
    }

    [Fact]
    public void ThreeHeroesThatBecomeOneFlashOnce()
    {
        // With one kind of hero, plenty of copies and no bids, any three cards make a set. Nobody
        // keeps the other seats from acting.
        _match.Server.Do(() => _match.Server.MatchMaking.Show(_match.Player, rounds: 0, OneKind(MatchRules.Current), new Nobody()));
        BuyThree();
        _match.PlayUntil(() => _match.MyBoard.roleDatas.Values.Any(role => role.level == 2));
        _match.Play(seconds: 2);

        // The list wasn't emptied since the start, so a second flash at any time would be found.
        Assert.Single(_heard, Risen);
    }

    /// <summary>The flag is seen before the result; who is seen to give up isn't struck any more.</summary>
    [Fact]
    public void WhoGivesUpWavesAWhiteFlag()
    {
        _match.Server.Do(() => Game.TwentyHeroes.Show(_match.Server.MatchMaking, _match.Player));
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTINGSTAGE);
        _match.Play(seconds: 1);
        // Any hero on the other side will do to learn whom the player is fighting.
        var rival = _match.Shown.First(hero => !hero.isMyRole).roleData!.ownerUserID!;
        _match.Run($"Match.watch('{rival}')");
        _match.Play(seconds: 1);

        _match.Run($"Match:onSurrender {{ uid = '{rival}' }}");
        // Stopped here so that the player's own flag further down is surely a new one.
        Assert.True(Stop(EffectManager.instance.getUsingEffect(EEffectId.SURRENDER)!));
        _match.Run($"Match:strike({{ uid = '{rival}', hurtHP = 5, realPlayer = true }}, {{ uid = User.info.uid, realPlayer = true }})");
        // The strike after the surrender has to end with the winners cheering, and not with a blow
        // at someone who gave up.
        _match.PlayUntil(() => _match.Shown.Where(hero => hero.isMyRole && !hero.isDeath).Any(hero => hero.Bindler!.animatorPlayer!.Current?.Name == "win"));

        _match.Run($"Match.watch(User.info.uid) Match.surrender()");
        _match.PlayUntil(() => EffectManager.instance.getUsingEffect(EEffectId.SURRENDER) is { } flag && Stop(flag));
        // Checked in the moment the flag is first seen: the result must still be to come.
        Assert.Null(Find(Panels + "ResultPanel(Clone)"));
        _match.PlayUntil(() => Find(Panels + "ResultPanel(Clone)") != null);
    }

    [Fact]
    public void TheNameOfAHeroInTheLastRowLeavesTheRivalsFree()
    {
        _match.Server.Do(() => Game.TwentyHeroes.Show(_match.Server.MatchMaking, _match.Player));
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTINGSTAGE);
        _match.Play(seconds: 1);
        // The greatest Z is the row farthest away, where a tag would come closest to the list of
        // rivals.
        var last = _match.Shown.MaxBy(hero => hero.transform!.Position.Z)!;

        _match.Run($"MatchPanel.tag:show(LuaCallCS.onLuaGetRole({last.serverId}))");
        var (tag, rivals) = (Find(Panels + "MatchPanel(Clone)/tag")!, Find(Panels + "MatchPanel(Clone)/rivals")!);
        // The upper edge of the tag may touch the lower edge of the list but not pass it.
        Assert.InRange(tag.Rect.GetWorldCorners()[1].Y, 0, rivals.Rect.GetWorldCorners()[0].Y);
    }

    /// <summary>
    /// Seeks a match unless one is running already. Three equal heroes become one, so a single hero
    /// is enough to go on, and the ids returned can be fewer than three.
    /// </summary>
    private uint[] BuyThree()
    {
        if (!_match.IsRunning) _match.Seek();
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Panels + "MatchPanel(Clone)") != null);
        _match.Play(seconds: 3);
        _match.Run("for place = 1, 3 do Store.buy(place) end");
        _match.PlayUntil(() => _match.MyBoard.roleDatas.Count >= 1);
        _match.Play(seconds: 1);
        return [.. _match.MyBoard.roleDatas.Keys];
    }

    private void Do(Action act)
    {
        _heard.Clear();
        act();
        _match.Play(seconds: 1);
    }

    /// <summary>All cards are of the first hero, and there is gold for them.</summary>
    private static MatchRules OneKind(MatchRules rules) => rules with
    {
        StartGold = 50, Heroes = [rules.Heroes[0]], Copies = [99, 99, 99, 99, 99, 99], Bids = new Dictionary<int, int[]>(),
    };

    /// <summary>
    /// The value is true every time, so that the call can stand inside a condition.
    /// </summary>
    private static bool Stop(Effect effect)
    {
        effect.stop();
        return true;
    }

    private void onSound(uint id)
    {
        // Lua's whole numbers are long, so the id is widened to find its row. A sound without a
        // row is passed over; "sound/sell" is noted as "sell".
        var row = (LuaTable?)CsCallLua.getConfData("SoundConf")![(long)id];
        if (row != null) _heard.Add(SystemTools.toString(row, "audioName")["sound/".Length..]);
    }

    /// <summary>
    /// A player for the other seats that does nothing on its turn and makes no bid, so that the
    /// sounds heard come from the player's own heroes.
    /// </summary>
    private sealed class Nobody : IMind
    {
        public void Act(Server.Matches.Match match, Seat own)
        {
        }

        public (Offer Offer, int Price)? Bid(Server.Matches.Match match, Seat own) => null;
    }
}
