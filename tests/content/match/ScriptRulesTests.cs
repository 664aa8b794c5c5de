/*
 * Checks the rules that the Lua scripts work out, by asking the scripts themselves instead of
 * looking at a panel. A test tells ToldMatch what the server would say, or calls a script
 * directly, and then reads the result with Client.Ask. Where a script sends something itself, as
 * when the bench is sorted, a handler on the server's line writes down what arrives.
 */
using Orveline.Client;
using Orveline.Protocol;
using Protobuf;
using static Orveline.Content.Tests.Match.ToldMatch;

namespace Orveline.Content.Tests.Match;

/// <summary>What the scripts work out from what the server tells, before a panel shows it.</summary>
public sealed class ScriptRulesTests : IDisposable
{
    // A mage, an elf as the heroes of a told match are, and a knight who is neither.
    private const uint Mage = 10009, Elf = 10002, Knight = 10001;

    private readonly ToldMatch _match = new();

    private PlayedMatch Client => _match.Client;

    public void Dispose() => _match.Dispose();

    [Fact]
    public void TheCheapestOfTooManyHasToLeaveAndOfEqualOnesTheLast()
    {
        // With the first hero four stand on the board, one more than the population of 3 that
        // ToldMatch gives. Hero 52 gets a second star and is worth more, so 1, 50 and 51 are
        // equally cheap, and the last of them, 51, has to leave.
        uint[] others = [50, 51, 52];
        foreach (var (place, id) in others.Index()) _match.Bring(_match.Me, id, BoardCells.firstOwn + place);
        _match.Tell(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, new BattleAction_LevelUp_Role_Res { UserID = _match.Me, SrcSvrID = 52, NStar = 2 });

        // Lineup.look() is called for what it puts into Lineup.leaving. It has to return nothing
        // for "or" to go on to the joined numbers.
        Assert.Equal("51", Client.Ask<string>("(Lineup.look() or table.concat(Lineup.leaving, ' '))"));
    }

    /// <summary>Once with two stars, a hero makes no pair with its card: only the others on the board speak for that.</summary>
    [Theory]
    [InlineData(false, Mage)]
    [InlineData(false, Mage, Mage)] // a second copy is no reason more
    [InlineData(false, Mage, Knight)]
    [InlineData(true, Mage, Elf)]
    public void ACardIsAdvisedForTwoKinAndNotForItself(bool isAdvised, params uint[] others)
    {
        var hero = _match.HeroOf(_match.Me);
        _match.Tell(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, new BattleAction_LevelUp_Role_Res { UserID = _match.Me, SrcSvrID = hero, NStar = 2 });
        // The rows give the heroes beside the player's own. A second Mage or a Knight next to the
        // Mage doesn't reach two kin; only Mage and Elf together do.
        foreach (var (place, kind) in others.Index()) _match.Bring(_match.Me, 50 + (uint)place, BoardCells.firstOwn + place, kind);
        _match.Tell(MessageType.SC_BATTLE_STORE_SYNCINFO, new BattleStore_SyncContext_Res { UserID = _match.Me, ListCardID = { 0, Hero, 0, 0, 0 } });

        // Both must agree in every row: the card is advised exactly when its best kin is two.
        Assert.Equal((isAdvised, isAdvised), (Client.Ask<bool>($"Store.isAdvised({Hero})"), Client.Ask<bool>("Store.bestKin() == 2")));
    }

    [Fact]
    public void OnTheBenchStarsCountMoreThanQuality()
    {
        var moves = new List<(uint, uint)>();
        // Takes the place of the server's own answer to a move on the bench and notes each hero
        // with its new cell, in the order of arrival.
        Client.Server.Do(() => Client.Server.Line.On<BattleAction_MoveWaitRole_Req>(MessageType.CS_BATTLE_ACTION_MOVE_WAIT, (_, move) =>
        {
            moves.Add((move.NServerID, move.NPos));
            return new Result();
        }));
        // Heroes 50, 51 and 52 on the first three cells. The Mage with two stars has to come
        // first, and of those with one star the Hero goes before the Mage.
        foreach (var (place, (kind, star)) in new[] { (Mage, 1u), (Hero, 1u), (Mage, 2u) }.Index())
            _match.Bring(_match.Me, 50 + (uint)place, BoardCells.firstOnBench + place, kind, star);

        Client.Run("Settings.set('sortsBench', true) Bench.sort()");

        // The moves arrive on the server's side, so they can't be read right after the script has
        // run.
        Client.Wait(() => moves.Count == 3);
        // Hero 51 begins and ends on the second cell, yet a move is sent for it too. So three are
        // expected, from the first cell on.
        Assert.Equal([(52, BoardCells.firstOnBench), (51, BoardCells.firstOnBench + 1), (50, BoardCells.firstOnBench + 2)], moves);
    }

    [Fact]
    public void WhoDidMostStandsFirst()
    {
        _match.Tell(MessageType.SC_BATTLE_HURT_STATISTICS, new BattleHurtStatistics_Res
        {
            ListPlayerInfo = { new MsgBattleHurtPlayerInfo
            {
                UserID = _match.Me, RoleList = { Done(1, 10), Done(2, 30), Done(3, 20) },
            } },
        });

        // Damage of 10, 30 and 20 puts the heroes in the order 2, 3, 1. The function only joins
        // their ids by place, as Ask takes a single expression.
        Assert.Equal("2 3 1", Client.Ask<string>("(function() local ids = {} for place, hero in ipairs(Damage.of(User.info.uid)) do ids[place] = hero.id end return table.concat(ids, ' ') end)()"));

        static MsgBattleHurtRoleInfo Done(uint id, uint hurt) =>
            new() { ServerID = id, NConfigID = Hero, NStar = 1, HurtList = { new MsgBattleHurtInfo { HurtValue = hurt } } };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACopyOfAnArmyIsKnownAsOne(bool isCopy)
    {
        _match.Tell(MessageType.SC_ROUND_MATCH_INFO, new RoundMatchInfoNotify
        {
            RoundCombatList = { new RoundMatchInfoNotify.Types.RoundMatchCombat { HostUid = _match.Me, PlayerList = { Present(_match.Me), Present(Bert, isCopy) } } },
        });
        _match.Enter(ERoundStage.FIGHTBUFFERSTAGE);

        // The second value of Match.rival() tells whether the rival is a copy. The outer
        // parentheses make sure that just this one value is returned.
        Assert.Equal(isCopy, Client.Ask<bool>("(select(2, Match.rival()))"));
    }

    [Fact]
    public void ALostRunCountsBelowNothing()
    {
        // Hands the result straight to the script, with no message in between. Two wins are kept
        // as 2 and three defeats as -3, so the sign alone tells which kind of run it is.
        Client.Run("""
            Match:onFightEnd { roundResultList = {
                { uid = "9002", realPlayer = true, continueResult = { isWin = true, num = 2 } },
                { uid = "9003", realPlayer = true, continueResult = { isWin = false, num = 3 } } } }
            """);

        Assert.Equal("2 -3", Client.Ask<string>("(Match.streaks['9002'] .. ' ' .. Match.streaks['9003'])"));
    }

    [Fact]
    public void OnlyWhatIsNewInAKeptStoreIsDealt()
    {
        // The listener writes down the places of each deal, with a comma after it, so a deal too
        // many or too few also shows.
        Client.Run("dealt = '' Events.add('cardsDealt', {}, function(_, places) dealt = dealt .. table.concat(places, ' ') .. ', ' end)");
        // The mark of the previous message decides, not that of the new one. Nothing was kept
        // before the first, so all five places are dealt, even the empty second. That store is
        // kept, so the next deal brings only place 2. The second isn't kept, so the third deals
        // all five again, though the last is empty.
        Deal(isKept: true, Hero, 0, Hero, Hero, Hero);
        Deal(isKept: false, Hero, Hero, Hero, Hero, Hero);
        Deal(isKept: false, Hero, Hero, Hero, Hero, 0);

        Assert.Equal("1 2 3 4 5, 2, 1 2 3 4 5, ", Client.Ask<string>("dealt"));

        void Deal(bool isKept, params uint[] cards) =>
            _match.Tell(MessageType.SC_BATTLE_STORE_SYNCINFO, new BattleStore_SyncContext_Res { UserID = _match.Me, BLock = isKept, ListCardID = { cards } });
    }
}
