using Google.Protobuf;
using Orveline.Server.Fights;
using Protobuf;

namespace Orveline.Server.Tests.Fights;

public class FightTests
{
    /// <summary>
    /// Follows the messages of many fights as a client does: nobody stands on another's cell or acts when he can't, and all
    /// that is told adds up to how the fight ended.
    /// </summary>
    [Fact]
    public void WhatIsToldOfAFightFitsTogether()
    {
        for (var seed = 1; seed <= 300; seed++)
        {
            var (fight, heroes) = TestFights.Draw(seed, star: 1 + seed % 3);
            var told = new FightMessages(fight, sceneId: 1);
            var situation = new FightSituation(heroes.Select(hero => hero.Fighter));
            var result = fight.Play();

            foreach (var (_, _, message) in told.All)
            {
                Check(message, situation);
                situation.See(message);
                Assert.Equal(situation.Living.Count, situation.Living.Values.Select(hero => hero.Cell).Distinct().Count());
            }

            Assert.All(situation.Living.Values, hero => Assert.Empty(hero.Buffs));
            Assert.All(result.Left, fighter => Assert.Contains(fighter.Id, situation.Living));
            if (result.Milliseconds < fight.Rules.LongestTime) Assert.Equal(result.Left.Count, situation.Living.Count);
            // Being watched doesn't change a fight.
            var unseen = TestFights.Draw(seed, star: 1 + seed % 3).Fight.Play();
            Assert.Equal((result.Winner, result.Milliseconds), (unseen.Winner, unseen.Milliseconds));
        }
    }

    private static void Check(IMessage message, FightSituation situation)
    {
        bool isHelpless(uint id) => situation.Living[id].Buffs.Overlaps([(int)Condition.Frozen, (int)Condition.Stunned]);
        switch (message)
        {
            case UseSkill use:
                Assert.False(isHelpless(use.AttackerId));
                Assert.All(use.HurterId, id => Assert.Contains(id, situation.Living));
                break;
            case CancelSkill cancel:
                Assert.False(isHelpless(cancel.RoleId));
                break;
            case RoleHurt hurt:
                foreach (var hero in hurt.Hurters.GroupBy(hurter => hurter.RoleId))
                {
                    Assert.Equal((int)hero.Last().Hp, situation.Living[hero.Key].Health + hero.Sum(hurter => hurter.DtHp));
                    Assert.Equal(hero.Last().Hp == 0, hero.Last().IsDeath);
                }

                break;
        }
    }

    /// <summary>Chance puts the teams together, with as many heroes of each quality. The bounds leave a designer room.</summary>
    [Fact]
    public void EachHeroIsWorthAsMuchAsTheOthersOfItsQuality()
    {
        var fights = TestFights.Rules.Heroes.ToDictionary(hero => hero.Id, _ => (Won: 0, All: 0));
        for (var seed = 1; seed <= 6000; seed++)
        {
            var (fight, heroes) = TestFights.Draw(seed);
            var winner = fight.Play().Winner;
            foreach (var (fighter, hero) in heroes)
                fights[hero.Id] = (fights[hero.Id].Won + (fighter.Side == winner ? 1 : 0), fights[hero.Id].All + 1);
        }

        Assert.All(fights, hero => Assert.InRange(hero.Value.Won / (double)hero.Value.All, 0.4, 0.6));
    }

    private const uint Own = 1, Friend = 2;

    /// <summary>
    /// The hero stands on column 3 of the fifth row, and a wounded friend to its right. Cells of the enemies, who stay where
    /// they are; then whom its first skill reaches, enemies by their number from 10, and which conditions begin with it.
    /// </summary>
    [Theory]
    [InlineData(10001, new[] { 27, 28 }, new uint[] { 10 }, new[] { Condition.Stunned })]               // one
    [InlineData(10003, new[] { 27, 28, 19 }, new uint[] { 10, 11 }, new[] { Condition.Slowed, Condition.Slowed })] // around
    [InlineData(10006, new[] { 27, 19, 11 }, new uint[] { Own, 10, 11 }, new[] { Condition.Taunted, Condition.Taunted })]
    [InlineData(10010, new[] { 27, 19, 11, 7 }, new uint[] { 10, 11, 12 }, new Condition[0])]               // springs: 7 is too far
    [InlineData(10011, new[] { 19, 11, 3 }, new uint[] { 10, 11 }, new[] { Condition.Frozen, Condition.Frozen })]  // a burst
    [InlineData(10013, new[] { 27, 7, 19 }, new uint[] { 11 }, new Condition[0])]                           // the farthest
    [InlineData(10015, new[] { 27, 19, 3, 18 }, new uint[] { 10, 11, 12 }, new Condition[0])]               // a line
    [InlineData(10008, new[] { 27, 7, 0 }, new uint[] { 10, 11, 12 }, new Condition[0])]                    // all
    [InlineData(10018, new[] { 27 }, new uint[] { 10 }, new[] { Condition.Burning })]
    [InlineData(10004, new[] { 27 }, new uint[] { 10 }, new[] { Condition.Blind })]
    [InlineData(10025, new[] { 27 }, new uint[] { Friend }, new Condition[0])]                              // the wounded
    [InlineData(10027, new[] { 27 }, new uint[] { Own, Friend }, new[] { Condition.Brave, Condition.Brave })]
    public void ASkillReachesWhomItsCardSays(uint heroId, int[] enemies, uint[] reached, Condition[] begun)
    {
        var hero = TestFights.Hero(heroId).Fight;
        // Its first attack fills the mana.
        var fight = new Fight(TestFights.Rules.Fight with { ManaOfAttack = TestFights.Rules.Fight.FullMana }, seed: 1);
        fight.Add(new FighterInfo(Own, 1, 35, 100_000, 100, 100, hero.StepTime, false, hero.PlainAttack with { Range = 8 }, hero.Skill));
        var still = hero.PlainAttack with { Range = 8, FlightTime = 0 };
        fight.Add(new FighterInfo(Friend, 1, 36, 100_000, 0, 100, 400, false, still, still));
        for (var i = 0; i < enemies.Length; i++)
            fight.Add(new FighterInfo(10 + (uint)i, 2, enemies[i], 100_000, 0, 100, 400, false, still, still));
        fight.Fighters[1].Hurt(50_000, fight.Fighters[0], null);

        var told = new FightMessages(fight, sceneId: 1);
        fight.Play();

        var first = told.All.First(message => message.Message is UseSkill use && use.SkillId == heroId).Milliseconds;
        var after = told.All.Where(message => message.Milliseconds > first && message.Milliseconds < first + hero.Skill.Time + hero.PlainAttack.Time).ToArray();
        var hurters = after.Select(message => message.Message).OfType<RoleHurt>().SelectMany(hurt => hurt.Hurters);
        Assert.Equal(reached, hurters.Where(hurter => hurter.AttackTypeId == heroId).Select(hurter => hurter.RoleId).Distinct().Order());
        var buffs = after.Select(message => message.Message).OfType<BattleBuff_ChangeRes>().SelectMany(change => change.ListUserBuff[0].ListBuffID);
        Assert.Equal(begun, buffs.Where(buff => buff > 0).Select(buff => (Condition)buff));
    }
}
