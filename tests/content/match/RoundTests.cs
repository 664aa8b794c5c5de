/*
 * Checks what the player sees, and what the pointer can do, as a match goes through its rounds,
 * its bids and its panels. The tests tell ToldMatch messages in the server's place, let the client
 * play on for some seconds, then look at heroes, avatars, nodes of a panel or the answer of a
 * script. Meet only brings the match to the buffer stage, so tests about the fight itself enter
 * FIGHTINGSTAGE after it. Offer opens the bids, and LeaveTheLastTwo leads to the final round.
 * Heroes 1 to 4 stand on the boards from the start, so further ones get other numbers, such as 50
 * or 11.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Protocol;
using Orveline.Testing;
using Protobuf;
using static Orveline.Content.Tests.Match.ToldMatch;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>What a player sees of the rounds, also of those that are rare.</summary>
public sealed class RoundTests : IDisposable
{
    private const string MatchPanel = Panels + "MatchPanel(Clone)/";
    private const string RivalName = MatchPanel + "rivals/rival/name";
    /// <summary>
    /// The first place of the store. Tests that look here must put their card first in ListCardID,
    /// where 0 leaves a place empty.
    /// </summary>
    private const string Card = MatchPanel + "table/store/cards/1/card/";
    private const string Stars = Panels + "HeroCard(Clone)/window/head/stars";
    private const string Clock = MatchPanel + "plaque/ready/ring";
    private const string Bid = Panels + "BidPanel(Clone)/";

    /// <summary>
    /// xUnit makes a new instance of the class for each test and each row of a theory, so every
    /// case starts with its own match, and no stage, hero or knockout is left from another.
    /// </summary>
    private readonly ToldMatch _match = new();

    private PlayedMatch Client => _match.Client;

    public void Dispose() => _match.Dispose();

    // ---- The player's hand ----

    [Theory]
    [InlineData(0.4f)] // it only rose
    [InlineData(6)]
    public void AHeroInTheHandIsHomeWhenTheStageEnds(float way)
    {
        // Not one of the numbers 1 to 4, which the heroes of the four players have.
        const uint hero = 50;
        const int place = BoardCells.firstOnBench + 3;
        _match.Bring(_match.Me, hero, place);
        _match.Meet((_match.Me, Bert), (Clara, Dora));
        _match.Enter(ERoundStage.FIGHTINGSTAGE);
        // Close to the fight, the bench isn't seen.
        Client.Run("MatchPanel:shop()");
        // The point of the hero on the screen is read only after this second, when the view has
        // come to the shop. Taken earlier, the press could miss the hero.
        Client.Play(seconds: 1);
        var home = PlayedMatch.Seen(hero);
        FakeInput.Press(home);
        Client.Step();
        // The rows make this 4 or 60 on both axes: a hero hardly lifted and one carried far off.
        FakeInput.MoveTo(home + new Vector2(way, way) * 10);
        Client.Play(seconds: 1);
        // Makes sure that the hero has left its cell, also in the row with the short way. Without
        // this the last check would pass for a hero that was never picked up.
        Assert.NotEqual(0, PlayedMatch.DistanceToCell(hero, place), 0.01f);

        // The pointer is still down here. It is the end of the stage, not a release, that has to
        // bring the hero home.
        _match.Enter(ERoundStage.FIGHTENDSTAGE);
        Client.Play(seconds: 1);

        Assert.Equal(0, PlayedMatch.DistanceToCell(hero, place), 0.01f);
    }

    /// <summary>Close to a fight their heads would stick up at the lower edge.</summary>
    [Fact]
    public void WhoWaitsIsSeenAsAWholeOrNotAtAll()
    {
        const uint hero = 50;
        _match.Bring(_match.Me, hero, BoardCells.firstOnBench);
        _match.Meet((_match.Me, Bert), (Clara, Dora));
        _match.Enter(ERoundStage.FIGHTINGSTAGE);
        Client.Play(seconds: 1);
        // The role exists all the while. Only its object is switched off, so the same lookup
        // serves before and after the view changes.
        Assert.False(LuaCallCS.onLuaGetRole(hero)!.gameObject!.IsActive);

        Client.Run("MatchPanel:shop()");
        Client.Play(seconds: 1);
        Assert.True(LuaCallCS.onLuaGetRole(hero)!.gameObject!.IsActive);
    }

    [Fact]
    public void WhoFightsCantBeCarriedAway()
    {
        var hero = _match.HeroOf(_match.Me);
        _match.Meet((_match.Me, Bert), (Clara, Dora));
        _match.Enter(ERoundStage.FIGHTINGSTAGE);
        // Taken once the fight has begun, so that whatever the stage itself does to the hero isn't
        // mistaken for a carry.
        var place = PlaceOf(hero);

        FakeInput.Press(PlayedMatch.Seen(hero));
        Client.Step();
        FakeInput.MoveTo(PlayedMatch.Seen(hero) + new Vector2(60));
        Client.Play(seconds: 1);

        // Compared without tolerance: no move of the fight has been told, so within this second
        // any shift at all would come from the pointer.
        Assert.Equal(place, PlaceOf(hero));

        static Vector3 PlaceOf(uint hero) => LuaCallCS.onLuaGetRole(hero)!.transform!.Position;
    }

    // ---- Whose board is seen, and who is on it ----

    /// <summary>Also for who comes back in the moment between his last fight, against a copy, and the result.</summary>
    [Fact]
    public void WhoIsOutIsNobodysRival()
    {
        // Both are out before the pairs are told, so the pairs reach a client that already knows
        // it.
        _match.KnockOut(Bert);
        _match.KnockOut(_match.Me);

        _match.Tell(MessageType.SC_ROUND_MATCH_INFO, new RoundMatchInfoNotify
        {
            RoundCombatList =
            {
                new RoundMatchInfoNotify.Types.RoundMatchCombat { HostUid = Clara, PlayerList = { Present(Clara), Present(Dora) } },
                new RoundMatchInfoNotify.Types.RoundMatchCombat { HostUid = _match.Me, PlayerList = { Present(_match.Me), Present(Clara, isCopy: true) } },
            },
        });
        _match.Enter(ERoundStage.FIGHTENDSTAGE);

        // Clara is in both pairs, for real against Dora and as the copy on the player's board,
        // while Bert and the player are out. The parentheses keep only the first value of
        // Match.rival(), the uid; the second tells whether it is a copy.
        Assert.Equal(Clara, Client.Ask<string>("(Match.rival())"));
    }

    [Fact]
    public void HeroesChangePlacesJoinAndAreSold()
    {
        const uint second = 50, third = 51;
        const int there = BoardCells.firstOwn + 3;
        // Read before the other two are brought: only now is the first entry of the board surely
        // the player's first hero. ToldMatch keeps its home cell to itself, so the cell is asked
        // of the board.
        var (first, here) = (_match.HeroOf(_match.Me), _match.Client.MyBoard.getFightRoleDatas()[0].initGridIndex);
        _match.Bring(_match.Me, second, there);
        _match.Bring(_match.Me, third, there + 1);

        // The message names the cell where each of them ends, not where it comes from: the first
        // goes to the cell of the second, and the second to the one just read.
        _match.Tell(MessageType.SC_BATTLE_ACTION_SWAP_PLACE, new BattleAction_SwapPlace_Res
        {
            NUserID = _match.Me, NServerID1 = first, NPos1 = there, NServerID2 = second, NPos2 = (uint)here,
        });
        Client.Play(seconds: 1);
        // Rounded to two places, so that both distances can be compared with 0 in one tuple.
        Assert.Equal((0, 0), (MathF.Round(PlayedMatch.DistanceToCell(first, there), 2), MathF.Round(PlayedMatch.DistanceToCell(second, here), 2)));

        // The second hero is used up for the star of the first. It has to go from the board, and
        // its bar with it, though no sale or removal is told.
        _match.Tell(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, new BattleAction_LevelUp_Role_Res { UserID = _match.Me, SrcSvrID = first, NStar = 2, ListUseSvrID = { second } });
        Assert.Equal([first, third], Client.Shown.Select(role => role.serverId).Order());
        Assert.Equal([first, third], WithBars());

        _match.Tell(MessageType.SC_BATTLE_ACTION_SELL_ROLE, new BattleAction_SellRole_Res { ServerID = third });
        Assert.Equal([first], Client.Shown.Select(role => role.serverId));
        Assert.Equal([first], WithBars());

        // Asks for all three numbers, also of heroes that are gone, so a bar that outlives its
        // hero is found.
        uint[] WithBars() => [.. new[] { first, second, third }.Where(hero => LuaCallCS.GetRoleBlood(hero) != null)];
    }

    /// <summary>The player hasn't done it: coins in its place tell what has become of the hero.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHeroThatTheServerSellsTurnsIntoCoins(bool isByServer)
    {
        const uint coins = 10;
        var hero = _match.HeroOf(_match.Me);

        // One whose model is still being loaded has no place for them.
        GameFacade.instance.dispatch(FightEventType.SYSTEM_SELL_ROLE_SHOW_EFFECT, null, toLua: true);
        // The event before this named no hero and must leave no coins: in the row without System
        // the effect has to be missing at the end. The hero itself goes in both rows.
        _match.Tell(MessageType.SC_BATTLE_ACTION_SELL_ROLE, new BattleAction_SellRole_Res { ServerID = hero, System = isByServer });

        Assert.Empty(Client.Shown);
        Assert.Equal(isByServer, EffectManager.instance.getUsingEffect(coins) != null);
    }

    /// <summary>Neither the guest's heroes nor the figure stay, nor does the music of the fight.</summary>
    [Fact]
    public void AfterTheFightAllIsAsBefore()
    {
        var music = new List<string>();
        // Added after the match was set up, so the music that played until then isn't in the list.
        Audio.Started += Remember;
        _match.Meet((_match.Me, Bert), (Clara, Dora));
        _match.Enter(ERoundStage.FIGHTINGSTAGE);
        Client.Play(seconds: 2);
        Assert.Equal((2, true), (_match.Armies.Length, IsSeen(Bert)));

        // The end of the fight takes the guest's heroes away. His figure is only checked after the
        // next ready stage, since it may stay until then.
        _match.Enter(ERoundStage.FIGHTENDSTAGE);
        Client.Play(seconds: 2);
        Assert.Equal([_match.Me], _match.Armies);

        _match.Enter(ERoundStage.FIGHTREADYSTAGE);
        Client.Play(seconds: 2);
        // The event is static and would go on calling this handler in later tests.
        Audio.Started -= Remember;
        Assert.Equal((true, false), (IsSeen(_match.Me), IsSeen(Bert)));
        // The whole list in its order: a piece started twice, or a third one, fails as well.
        Assert.Equal(["music_fight", "music_hall"], music);

        void Remember(AudioClip clip)
        {
            // Other sounds of the fight come through the same event. Of the clip's name only the
            // last part without its extension is kept.
            if (clip.Name.Contains("music")) music.Add(Path.GetFileNameWithoutExtension(clip.Name));
        }
    }

    [Fact]
    public void GuestsComeToTheirHostsBoardAlone()
    {
        const uint waiting = 50;
        _match.Bring(_match.Me, waiting, BoardCells.firstOnBench);
        _match.Meet((_match.Me, Bert), (Clara, Dora));
        // They are on their way.
        Client.Run($"Match.watch('{Clara}')");
        // Bert is on his way to the player's board meanwhile. He must not turn up on Clara's,
        // which the player is looking at.
        Client.Play(seconds: 2);
        Assert.Equal([Clara, Dora], _match.Armies);

        Client.Run("Match.watch(User.info.uid)");
        Client.Play(seconds: 2);
        // Armies is sorted, and whether the player's uid comes before Bert's isn't settled here,
        // so the expected pair is sorted too.
        Assert.Equal(new[] { _match.Me, Bert }.Order(), _match.Armies);
        // The hero on the bench has to be back on its cell although the view went to another board
        // in between.
        Assert.Equal(0, PlayedMatch.DistanceToCell(waiting, BoardCells.firstOnBench), 0.01f);
    }

    [Fact]
    public void WhoWatchesOthersComesHomeForTheFight()
    {
        Client.Run($"Match.watch('{Clara}')");
        // Makes sure that the player really is away, or the way home would prove nothing.
        Assert.Equal([Clara], _match.Armies);

        _match.Meet((_match.Me, Bert), (Clara, Dora));
        Client.Play(seconds: 2);

        Assert.Equal(_match.Me, _match.Watched);
        Assert.Equal(new[] { _match.Me, Bert }.Order(), _match.Armies);
    }

    /// <summary>Also the first of the list, who was the healthiest when the round began.</summary>
    [Theory]
    [InlineData(Bert)]
    [InlineData(Clara)]
    [InlineData(Dora)]
    public void WhoIsOutSeesSomebodyWhoIsnt(string fallen)
    {
        // The player is out first, as only then must he go on watching others. With Bert as the
        // fallen, the view has to end at Clara or Dora, and never on his own empty board.
        _match.KnockOut(_match.Me);
        Client.Run($"Match.watch('{fallen}')");
        _match.Enter(ERoundStage.FIGHTENDSTAGE);
        _match.KnockOut(fallen);
        _match.Enter(ERoundStage.FIGHTREADYSTAGE);

        Assert.DoesNotContain(_match.Watched, new[] { _match.Me, fallen });
        // The view and the heroes have to change together: only the army of the one now watched
        // may be left.
        Assert.Equal([_match.Watched], _match.Armies);
    }

    [Fact]
    public void TheLastTwoStayOnOneBoard()
    {
        LeaveTheLastTwo();
        for (var round = 0; round < 2; round++)
        {
            _match.Enter(ERoundStage.FIGHTREADYSTAGE);
            Assert.Equal(new[] { _match.Me, Bert }.Order(), _match.Armies);
            // Goes on to the end of the fight without telling a pair, so that both armies in the
            // second round come from the final round alone.
            foreach (var stage in new[] { ERoundStage.FIGHTBUFFERSTAGE, ERoundStage.FIGHTINGSTAGE, ERoundStage.FIGHTENDSTAGE }) _match.Enter(stage);
        }
    }

    /// <summary>Each tells the cells from the own side, and both armies are seen from the side of the one who is watched.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheLastTwoSeeEachOthersHeroesMove(bool watchesRival)
    {
        // The near one is whoever is watched. His cells are taken as told, those of the other are
        // mirrored.
        var (near, far) = watchesRival ? (Bert, _match.Me) : (_match.Me, Bert);
        const int before = BoardCells.firstOwn + 2, after = BoardCells.firstOwn + 9;
        LeaveTheLastTwo();
        _match.Enter(ERoundStage.FIGHTREADYSTAGE);
        if (watchesRival) Client.Run($"Match.watch('{Bert}')");

        // The second pass tells the same numbers, 50 and 51, for another cell, so known heroes
        // have to move. Neither cell is the home cell, firstOwn + 12, where the first heroes
        // stand.
        foreach (var cell in new[] { before, after })
        {
            _match.Bring(near, 50, cell);
            _match.Bring(far, 51, cell);
            Client.Play(seconds: 1);
            Assert.Equal(0, PlayedMatch.DistanceToCell(50, cell), 0.01f);
            // Both were told the same cell, firstOwn + 2 in the first pass. The far hero has to
            // stand on its mirror image, not on the cell itself.
            Assert.Equal(0, PlayedMatch.DistanceToCell(51, BoardCells.mirrored(cell)), 0.01f);
        }
    }

    [Fact]
    public void TheRivalIsThatOfThisRound()
    {
        // The player is guest, host and guest again, and the rival is the other one of his pair
        // each time. The third round repeats the first, so a name kept from the second would show.
        foreach (var (host, guest, rival) in new[] { (Bert, _match.Me, Bert), (_match.Me, Clara, Clara), (Bert, _match.Me, Bert) })
        {
            // The two who are left make the other pair: Clara and Dora when Bert is the rival,
            // otherwise Bert and Dora.
            _match.Meet((host, guest), rival == Bert ? (Clara, Dora) : (Bert, Dora));
            Assert.Equal("player " + rival, TextOf(RivalName));
            _match.Enter(ERoundStage.FIGHTENDSTAGE);
            _match.Enter(ERoundStage.FIGHTREADYSTAGE);
            _match.Tell(MessageType.SC_GET_ROUND_PLAYER_PROP, new RoundPlayerPropInfoResponse());
        }

        // The server may say a little later who meets whom: until then nobody goes to the last host.
        _match.Enter(ERoundStage.FIGHTBUFFERSTAGE);
        Client.Play(seconds: 2);
        // Bert was the host of the last round. With no new pair told, the player still has to see
        // himself at home, and not Bert.
        Assert.Equal((true, false), (IsSeen(_match.Me), IsSeen(Bert)));
    }

    // ---- Bids ----

    [Fact]
    public void WhatNobodyBuysLeavesTheStage()
    {
        // Only 11 gets a result, and it is one without a buyer. Hero 12 is there to show that the
        // others stay.
        Offer(11, 12);
        _match.Tell(MessageType.SC_RUSH_BUY_BID_RESULT, new BattleRushBuy_BidResult
        {
            ListResultRole = { new BattleRushBuy_BidResult.Types.ResultRoleInfo { RushBuyRoleSvrID = 11, IsPassBuy = true } },
        });
        Client.Play(seconds: 5);

        Assert.Equal([12u], Client.Shown.Select(role => role.serverId));
    }

    [Fact]
    public void OnlyTheChosenHeroIsLitUntilTheBidsAreClosed()
    {
        Offer(11, 12);
        // Taken before any hero is chosen, to compare with the shaders once the bids are locked.
        var colours = Shaders();
        foreach (var place in new[] { 1, 2 })
        {
            Client.PlayUntil(() => Find($"{Bid}tags/{place}") != null);
            Client.Play(seconds: 1);
            FakeInput.Click(Find($"{Bid}tags/{place}")!);
            Client.Step();
            // Place 1 belongs to hero 11 and place 2 to hero 12. The list must hold exactly one,
            // so the second click also has to take the mark from the first hero.
            Assert.Equal([10 + (uint)place], Client.Shown.Where(role => role.effects.Exists(effect => effect.id == EEffectId.CHOSEN_MARK)).Select(role => role.serverId));
        }

        _match.Enter(ERoundStage.BIDLOCKSTAGE);
        Assert.DoesNotContain(Client.Shown, role => role.effects.Exists(effect => effect.id == EEffectId.CHOSEN_MARK));
        // No shader from before may still be in use, so every hero has to look different once the
        // bids are locked, not just the one that was chosen.
        Assert.Empty(colours.Intersect(Shaders()));

        string[] Shaders() => [.. Client.Shown.Select(role => role.gameObject!.GetInChildren<SkinnedRenderer>()!.SharedMaterials[0].Shader.Name).Distinct()];
    }

    [Fact]
    public void NobodyBidsMoreThanTheyHave()
    {
        Offer(11);
        Client.PlayUntil(() => Find(Bid + "bar") != null);
        Client.Play(seconds: 1);

        // The bid starts at the lowest price of 3 that Offer sets. One plus makes 4, twenty more
        // stop at the 10 crystals the player has, and twenty minus stop at 3 again. The presses
        // build on each other, so their order matters.
        Assert.Equal(["4", "10", "3"], [Press("plus", 1), Press("plus", 20), Press("minus", 20)]);

        string Press(string button, int times)
        {
            for (var i = 0; i < times; i++)
            {
                FakeInput.Click(Find($"{Bid}bar/{button}")!);
                Client.Step();
            }

            return TextOf(Bid + "bar/price/number");
        }
    }

    // ---- The panels ----

    [Fact]
    public void ACardTellsWhatItWouldMake()
    {
        _match.Tell(MessageType.SC_BATTLE_STORE_SYNCINFO, new BattleStore_SyncContext_Res { UserID = _match.Me, ListCardID = { Hero, 0, 0, 0, 0 } });
        Client.PlayUntil(() => Find(Card) != null);
        // The player has one such hero, so the card would make a pair.
        Assert.Equal((true, false), Marks());

        // With a second copy on the bench the card would be the third, which makes a star. That
        // mark takes the place of the one for a pair.
        _match.Bring(_match.Me, 50, BoardCells.firstOnBench);
        Assert.Equal((false, true), Marks());

        // Hero 50 is used up and the first has two stars. No copy with one star is left, so the
        // card makes neither a pair nor a star.
        _match.Tell(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, new BattleAction_LevelUp_Role_Res { UserID = _match.Me, SrcSvrID = _match.HeroOf(_match.Me), NStar = 2, ListUseSvrID = { 50 } });
        Assert.Equal((false, false), Marks());

        // And the card about the hero itself has its star.
        Client.Ask(_match.HeroOf(_match.Me));
        Client.PlayUntil(() => Find(Stars)?.Get<Image>() is { IsActiveAndEnabled: true });
        Assert.Equal("stars-2", Path.GetFileNameWithoutExtension(Find(Stars)!.Get<Image>()!.Sprite!.Name));

        static (bool Pair, bool Star) Marks() => (Find(Card + "copies") != null, Find(Card + "star") != null);
    }

    /// <summary>Its three parts, of which the win and the run of wins are one.</summary>
    [Fact]
    public void ThePurseTellsWhatTheRoundBrings()
    {
        // Told directly, since Enter has no way to add what the round brings.
        _match.Tell(MessageType.SC_BATTLE_ROUND_STATE_CHANGE, new BattleRoundStateChangeNotify
        {
            RoundType = (uint)ERoundState.FIGHTSTATE, RoundState = (uint)ERoundStage.FIGHTREADYSTAGE, ContinueSec = 30, RoundNum = 5,
            ExpandData = new Protobuf.RoundExpandData
            {
                ReadyInfo = new RoundReadyInfoNotify
                {
                    ListUserReadyInfo =
                    {
                        new RoundReadyInfoUnit
                        {
                            Uid = _match.Me,
                            EconomicPreview = new RoundReadyEconomicPreviewInfo { BaseCrystal = 6, InterestCrystal = 2, WinCrystal = 1, ContinueCrystal = 3 },
                        },
                    },
                },
            },
        });
        Client.Play(seconds: 1);

        // Interest is 2 and the round itself 6. The win of 1 and the run of 3 are shown as one
        // sum, 4.
        Assert.Equal(["+2", "+4", "+6"], new[] { "interest", "streak", "round" }.Select(part => TextOf($"{MatchPanel}table/purse/income/{part}/gold")));
    }

    [Fact]
    public void ACardIsGreyOnlyWhenTheGoldIsMissing()
    {
        var user = LuaCallCS.GetFightUserDataByUId(_match.Me)!;
        // The quality of a hero is also its price. One coin less has to grey the card, and exactly
        // the price must not.
        var price = Client.Ask<uint>($"Heroes.find({Hero}).quality");
        foreach (var (gold, isClear) in new[] { (price - 1, false), (price, true) })
        {
            // Sets the gold in the client's own data. The store is told again afterwards, so that
            // the card is shown with the new amount.
            user.UpdateProperty((uint)EUserProperty.CRYSTAL, gold);
            _match.Tell(MessageType.SC_BATTLE_STORE_SYNCINFO, new BattleStore_SyncContext_Res { UserID = _match.Me, ListCardID = { Hero, 0, 0, 0, 0 } });
            Client.Play(seconds: 1);
            // The path ends with a slash for the nodes below the card. Here the card itself is
            // meant, so the slash has to go.
            Assert.Equal(isClear, Find(Card.TrimEnd('/'))!.Get<CanvasGroup>()!.Alpha == 1);
        }
    }

    /// <summary>The server only tells who changes it.</summary>
    [Fact]
    public void EachStageBeginsWithNobodyReady()
    {
        Tell(_match.Me);
        Tell(Bert);
        Assert.Equal(new[] { _match.Me, Bert }.Order(), Client.Ready.Order());

        _match.Enter(ERoundStage.FIGHTBUFFERSTAGE);
        _match.Enter(ERoundStage.FIGHTREADYSTAGE);
        Assert.Empty(Client.Ready);
        // Now only Bert may be listed. If the player had been kept from the stage before, he would
        // turn up again here.
        Tell(Bert);
        Assert.Equal([Bert], Client.Ready);

        void Tell(string uid) => _match.Tell(MessageType.SC_BATTLE_SYNC_READY_STATE, new BattleSyncReadyState { Uid = uid });
    }

    [Fact]
    public void TheClockIsRedInTheLastSeconds()
    {
        // The match already is in a ready stage of 30 seconds. It leaves that one first, so that
        // the next begins anew with 10.
        _match.Enter(ERoundStage.FIGHTBUFFERSTAGE);
        _match.Enter(ERoundStage.FIGHTREADYSTAGE, seconds: 10);
        Client.Play(seconds: 1);
        Assert.Equal(Colour.Parse("5B9CF5"), ColourOfClock());

        // About 9 seconds were left at the first look and about 3 are at this one. The change lies
        // somewhere between, and the test doesn't settle where.
        Client.Play(seconds: 6);
        Assert.Equal(Colour.Parse("E4573F"), ColourOfClock());

        static Colour ColourOfClock() => Find(Clock)!.Get<Image>()!.Colour;
    }

    /// <summary>
    /// Ends the running fight before Clara and Dora go out and the final is told. The match is left
    /// in the end stage, so a caller enters FIGHTREADYSTAGE next.
    /// </summary>
    private void LeaveTheLastTwo()
    {
        _match.Enter(ERoundStage.FIGHTENDSTAGE);
        _match.KnockOut(Clara);
        _match.KnockOut(Dora);
        _match.Tell(MessageType.SC_BATTLE_FINAL_ROUND, new BattleFinalRound { MainUserID = _match.Me, CustomerUserID = Bert });
    }

    /// <summary>
    /// A node or text that isn't there throws, so wait with PlayUntil for panels that take time to
    /// open.
    /// </summary>
    private static string TextOf(string path) => Find(path)!.Get<Text>()!.Content;

    /// <summary>
    /// Looks for a player's figure, whose object is named after his uid, in all scenes. One that
    /// exists but is switched off doesn't count.
    /// </summary>
    private static bool IsSeen(string avatar) => Scenes.Roots.Any(root => root.GetAllInChildren<RoleBindler>().Any(view => view.Object.Name == avatar && view.Object.IsActive));

    /// <summary>
    /// The heroes are told between the ready stage and the bidding. Pos counts from 0 and the tags
    /// of the panel from 1: Offer(11, 12) puts 12 at Pos 1, under tags/2.
    /// </summary>
    private void Offer(params uint[] heroes)
    {
        _match.Enter(ERoundStage.BIDREADYSTAGE);
        _match.Tell(MessageType.SC_RUSH_BUY_GOTO_SCENES, new BattleRushBuy_GotoScenes
        {
            ScenesID = 1, ScenesResID = "QZ_JJCJ", MaxBidNum = 1,
            RoleList = { heroes.Select((id, place) => new BattleRushBuy_GotoScenes.Types.RushRoleInfo { SvrID = id, ConfID = Hero, Star = 2, Pos = (uint)place, MinPrice = 3 }) },
        });
        _match.Enter(ERoundStage.BIDINGSTAGE);
    }
}
