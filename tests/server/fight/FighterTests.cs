using Orveline.Server.Fights;

namespace Orveline.Server.Tests.Fights;

/// <summary>What happens to single heroes, by numbers that are made for these tests.</summary>
public class FighterTests
{
    private const int Own = 35, Beside = 27, BesideToo = 28, Far = 3;

    private static readonly FightRules Rules = TestFights.Rules.Fight with
    {
        LongestTime = 5000, RageTime = 4000, FullMana = 100, ManaOfAttack = 0, ManaOfHealth = 50, Slowness = 50,
    };

    private static readonly Skill Strike = new() { Id = 1, IsPlain = true, Time = 1000, HitTime = 500, Range = 1, Damage = 100 };

    [Theory]
    [InlineData(0, 200, "800 0 10")]
    [InlineData(150, 200, "950 0 2")] // only lost health gives mana
    [InlineData(300, 200, "1000 100 0")]
    public void AShieldTakesTheDamageFirst(int shield, int damage, string expected)
    {
        var fight = new Fight(Rules, seed: 1);
        var hero = Add(fight, 1, Own);

        hero.AddShield(shield);
        hero.Hurt(damage, hero, null);

        Assert.Equal(expected, $"{hero.Health} {hero.Shield} {hero.Mana}");
    }

    /// <summary>Each has what the others lack, and who stands farther away doesn't count.</summary>
    [Theory]
    [InlineData(Aim.Nearest, 10)]
    [InlineData(Aim.Farthest, 14)]
    [InlineData(Aim.Weakest, 11)]
    [InlineData(Aim.Strongest, 12)]
    [InlineData(Aim.Brightest, 13)]
    public void ASkillSeeksWhomItIsMeantFor(Aim aim, uint expected)
    {
        var fight = new Fight(Rules, seed: 1);
        var hero = Add(fight, 1, Own);
        Add(fight, 10, Beside, side: 2);
        Add(fight, 11, 19, side: 2, health: 500);
        Add(fight, 12, 20, side: 2, attack: 300);
        Add(fight, 13, 18, side: 2).AddMana(50, hero);
        Add(fight, 14, 11, side: 2);
        Add(fight, 15, Far, side: 2, health: 1, attack: 999).AddMana(100, hero);

        Assert.Equal(expected, Targeting.Aimed(fight, hero, Strike with { Range = 3, Aim = aim })!.Id);
    }

    /// <summary>Milliseconds after which each of two begins and how long it lasts, and when the hero is free again.</summary>
    [Theory]
    [InlineData(0, 2000, 500, 500, 2000)]
    [InlineData(0, 1000, 500, 1500, 2000)]
    public void OfTwoEqualConditionsTheLongerOneCounts(int first, int firstLasts, int second, int secondLasts, int end)
    {
        var fight = new Fight(Rules, seed: 1);
        var hero = Add(fight, 1, Own);
        Add(fight, 2, Far, side: 2);
        var seen = new List<bool>();
        fight.After(first, () => hero.Begin(Condition.Blind, firstLasts));
        fight.After(second, () => hero.Begin(Condition.Blind, secondLasts));
        foreach (var time in new[] { end - 1, end }) fight.After(time, () => seen.Add(hero.Has(Condition.Blind)));

        fight.Play();

        Assert.Equal([true, false], seen);
    }

    /// <summary>How much health the one it has before it loses in three seconds, and another beside that.</summary>
    [Theory]
    [InlineData(null, false, 300, 0)]
    [InlineData(Condition.Blind, false, 0, 0)]
    [InlineData(Condition.Blind, true, 300, 0)] // a skill finds its way
    [InlineData(Condition.Slowed, false, 200, 0)]
    [InlineData(Condition.Taunted, false, 0, 300)] // by the other one
    public void AConditionChangesWhatAHeroDoes(Condition? condition, bool usesSkill, int expected, int expectedOfOther)
    {
        var fight = new Fight(Rules with { FullMana = usesSkill ? 0 : 100 }, seed: 1);
        var hero = Add(fight, 1, Own, attack: 100);
        var (target, other) = (Add(fight, 2, Beside, side: 2), Add(fight, 3, BesideToo, side: 2));
        if (condition == Condition.Taunted) hero.Taunt(other, Rules.LongestTime);
        else if (condition is { } its) hero.Begin(its, Rules.LongestTime);
        var lost = (0, 0);
        fight.After(3000, () => lost = (1000 - target.Health, 1000 - other.Health));

        fight.Play();

        Assert.Equal((expected, expectedOfOther), lost);
    }

    /// <summary>A wounded hero without mana strikes one who has 50 mana and a shield of 60.</summary>
    [Theory]
    [InlineData(1000, "500 0, 960 50")]
    [InlineData(1000, "520 0, 960 50", 50)]     // half of what the other has really lost
    [InlineData(1000, "500 30, 960 20", 0, 30)] // steals mana
    [InlineData(1000, "500 50, 960 0", 0, 70)]  // as much as there is
    [InlineData(40, "500 100, 0 50", 0, 0, true)] // may go on, as the other fell
    [InlineData(1000, "500 0, 960 50", 0, 0, true)]
    public void ABlowBringsWhatItsSkillSays(int health, string expected, int drain = 0, int steal = 0, bool goesOn = false)
    {
        var fight = new Fight(Rules with { ManaOfHealth = 0 }, seed: 1);
        var (hero, enemy) = (Add(fight, 1, Own, attack: 100), Add(fight, 2, Beside, side: 2, health: health));
        hero.Hurt(500, hero, null);
        enemy.AddMana(50, hero);
        enemy.AddShield(60);

        new Blow(fight, hero, Strike with { IsPlain = false, Drain = drain, Steal = steal, GoesOn = goesOn }).Strike(enemy);

        Assert.Equal(expected, $"{hero.Health} {hero.Mana}, {enemy.Health} {enemy.Mana}");
    }

    [Fact]
    public void AShotSpringsToAsManyAsItsSkillSays()
    {
        var fight = new Fight(Rules, seed: 1);
        var hero = Add(fight, 1, Own, attack: 100);
        var enemies = new[] { Beside, BesideToo, Beside - 8, BesideToo - 8 }.Select((cell, i) => Add(fight, 10 + (uint)i, cell, side: 2)).ToList();

        new Blow(fight, hero, Strike with { Spread = Spread.Bounce, Count = 3 }).Strike(enemies[0]);

        Assert.Equal(3, enemies.Count(enemy => enemy.Health < 1000));
    }

    [Fact]
    public void CourageDoesntAddUp()
    {
        var hero = Add(new Fight(Rules, seed: 1), 1, Own, attack: 100);

        foreach (var percent in new[] { 30, 50, 20 }) hero.Encourage(percent);

        Assert.Equal(150, hero.Attack);
    }

    /// <summary>Nobody is in anybody's reach before.</summary>
    [Theory]
    [InlineData(1, 59, 0)]
    [InlineData(2, 3, 7)]
    public void WhoLeapsLandsBehindTheEnemies(int side, int cell, int row)
    {
        var fight = new Fight(Rules, seed: 1);
        fight.Add(new FighterInfo(1, side, cell, 1000, 0, 100, 400, true, Strike, Strike));
        Add(fight, 2, 63 - cell, 3 - side);
        var hero = fight.Fighters[0];

        fight.Play();

        Assert.Equal(row, hero.Cell / 8);
    }

    /// <summary>Each keeps a part of its health: what counts is how large that is.</summary>
    [Theory]
    [InlineData(1000, 400, 100, 10, 2)]
    [InlineData(100, 10, 1000, 400, 1)]
    public void WhenTimeIsUpTheHealthierSideWins(int health, int lost, int otherHealth, int otherLost, int winner)
    {
        var fight = new Fight(Rules, seed: 1);
        var (hero, other) = (Add(fight, 1, Own, health: health), Add(fight, 2, Beside, side: 2, health: otherHealth));
        hero.Hurt(lost, hero, null);
        other.Hurt(otherLost, other, null);

        Assert.Equal(winner, fight.Play().Winner);
    }

    /// <summary>Where it stands after a second: it takes a cell with each step.</summary>
    [Theory]
    [InlineData(false, 59 - 3 * 8)]
    [InlineData(true, 59 - 2 * 8)]
    public void WhoIsSlowedTakesLongerForEachStep(bool isSlowed, int expected)
    {
        var fight = new Fight(Rules, seed: 1);
        var hero = Add(fight, 1, 59);
        Add(fight, 2, Far, side: 2).Begin(Condition.Frozen, Rules.LongestTime);
        if (isSlowed) hero.Begin(Condition.Slowed, Rules.LongestTime);
        var cell = 0;
        fight.After(1000, () => cell = hero.Cell);

        fight.Play();

        Assert.Equal(expected, cell);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void InTheEndEveryBlowCountsTwice(bool rages, int times)
    {
        var fight = new Fight(Rules with { RageTime = rages ? 0 : 1 }, seed: 1);
        var hero = Add(fight, 1, Own);

        hero.Hurt(100, hero, null);

        Assert.Equal(1000 - 100 * times, hero.Health);
    }

    /// <summary>It doesn't do anything but what its blow does.</summary>
    private static Fighter Add(Fight fight, uint id, int cell, int side = 1, int health = 1000, int attack = 0)
    {
        fight.Add(new FighterInfo(id, side, cell, health, attack, 100, 400, false, Strike, Strike with { Id = 2, IsPlain = false }));
        return fight.Fighters[^1];
    }
}
