namespace Orveline.Server.Fights;

/// <summary>What a hero brings into a fight.</summary>
/// <param name="Stars">health and attack with one star, two and three</param>
/// <param name="StepTime">milliseconds from cell to cell</param>
/// <param name="Leaps">begins behind the enemies</param>
public sealed record FightHero(
    IReadOnlyList<(int Health, int Attack)> Stars, int StepTime, bool Leaps, Skill PlainAttack, Skill Skill);

/// <summary>Reads the numbers of the fights.</summary>
internal static class FightTables
{
    private const int PlainDamage = 100;

    public static FightRules ReadRules(ContentTables tables)
    {
        var row = tables["FightRules"];
        return new FightRules
        {
            LongestTime = row.Time("longest"), RageTime = row.Time("rage"), FullMana = row.Number("fullMana"),
            ManaOfAttack = row.Number("manaOfAttack"), ManaOfHealth = row.Number("manaOfHealth"), LeapTime = row.Time("leap"),
            Slowness = row.Number("slowness"), CourageTime = row.Time("courageTime"), BurnTicks = row.Number("burns"),
            BounceRange = row.Number("bounceRange"), WoundedBelow = row.Number("woundedBelow"),
        };
    }

    /// <param name="row">of the table Heroes</param>
    /// <param name="job">of HeroKinds</param>
    /// <param name="levels">of RoleLevelDataConf</param>
    public static FightHero ReadHero(TableRow row, TableRow job, TableRow levels) => new(
        [.. levels.Cells.Items().Select((_, star) => levels.Row(star + 1L)).Select(level => (level.Number("maxHp"), level.Number("atk")))],
        job.Time("step"), job.IsTrue("leaps"), ReadPlainAttack(job), ReadSkill((uint)row.Number("id"), job, row.Row("skill")));

    // The client knows a plain attack by the id of the job, a skill by that of the hero.
    private static Skill ReadPlainAttack(TableRow job) => new()
    {
        Id = (uint)job.Number("id"), IsPlain = true, Time = job.Row("plain").Time(1L), HitTime = job.Row("plain").Time(2L),
        FlightTime = job.Time("flight"), Range = job.Number("range"), Damage = PlainDamage,
    };

    private static Skill ReadSkill(uint id, TableRow job, TableRow row) => new()
    {
        Id = id, IsPlain = false, Time = job.Row("skill").Time(1L), HitTime = job.Row("skill").Time(2L), FlightTime = row.Time("flight"),
        Aim = row.Choice<Aim>("aim"), Spread = row.Choice<Spread>("spread"), Help = row.Choice<Help>("help"),
        Radius = row.Number("radius", 1), Range = row.Number("range", Math.Max(job.Number("range"), row.Number("radius", 0))),
        Count = row.Number("count", 1), Damage = row.Number("damage", 0), Burn = row.Number("burn", 0), Drain = row.Number("drain", 0),
        Steal = row.Number("steal", 0), GoesOn = row.IsTrue("goesOn"), Freeze = row.Time("freeze"), Stun = row.Time("stun"),
        Slow = row.Time("slow"), Taunt = row.Time("taunt"), Blind = row.Time("blind"), Heal = row.Number("heal", 0),
        Shield = row.Number("shield", 0), Courage = row.Number("courage", 0),
    };
}
