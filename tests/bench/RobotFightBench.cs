/*
 * Plays seeded fights between two random camps, once in frames of 1/60 s and once in a single long
 * step, and compares speed and results. Run loads the Lua tables into a RobotDataManager that both
 * passes share. Measure times a series of seeds, and Play sets up one fight, updates it until the
 * finish event, and returns winner and time. Since the seed decides the roles as well as the
 * fight, equal seeds must give equal ends.
 */
using System.Diagnostics;
using System.Xml;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;

namespace Orveline.Bench;

/// <summary>
/// How many fights of up to 10 against 10 are decided in a second, each in one step, beside the same fights
/// in frames. Every fight must end, and with the same winner at the same moment in both.
/// </summary>
public static class RobotFightBench
{
    private const int Fights = 10_000;
    private const int FightsInFrames = 1_000;
    private const float LongestSeconds = 1800;

    /// <summary>24 heroes: each rule, near and far, quick and slow, alone and over an area, with a skill of its own.</summary>
    private const string Tables = """
        tables = { SkillDataConf = {}, AIConf = {}, RoleDataConf = { {} }, RoleLevelDataConf = {} }
        local function skill(id, type, rule, distance, cost, milliseconds)
            tables.SkillDataConf[id] = { id = id, consumeValue = cost, skillType = type, cd = type, attackAdd = 0, magicAdd = 0,
                attackType = 2, attackDistance = distance, checkType = rule, checkFail = id % 3 * 20, attackSpeed = milliseconds,
                hurtType = 1, hurtBaseValue = 0, hitRate = 100, ignoreDodge = 0, ignoreDefense = 0, attackNumber = id % 5 + 1,
                nextSkill = 0, canBreak = id % 7 == 0 and { 1 } or nil }
        end
        for id = 1, 24 do
            skill(id, 1, 6, id % 4 + 1, 0, 600 + id * 50)
            tables.SkillDataConf[id].cd = 0
            skill(id + 100, 2, id % 8 + 1, id % 6 == 0 and -1 or id % 4 + 1, 100, 1500)
            tables.AIConf[id] = { skillIds = { id, id + 100 } }
            tables.RoleDataConf[1][id] = { id = id, quality = 1, moveSpeed = 3 + id % 5, AiDelay = { 0, id % 3 / 2 } }
            tables.RoleLevelDataConf[id] = { { lv = 1, maxHp = 400 + id * 30, maxMp = 100, atk = 0, def = 0, mDef = 0, atkSpeed = 0,
                crit = 0, critDamage = 0, evasionRate = 0, aiId = id } }
        end
        """;

    public static void Run()
    {
        using var lua = new LuaRuntime();
        lua.Run(Tables, "tables");
        var tables = (LuaTable)lua["tables"]!;
        var data = new RobotDataManager(name => tables[name] as LuaTable, Document);

        var (frameRate, endsInFrames) = Measure(data, FightsInFrames, secondsEach: 1 / 60f);
        // With a step as long as the limit, the loop in Play calls update just once: it starts at
        // 0 and stands at 1800 afterwards.
        var (rate, ends) = Measure(data, Fights, secondsEach: LongestSeconds);
        // Both series begin at seed 1, so the first 1000 ends belong to the same fights. Winner
        // and milliseconds must both agree, in order.
        if (!endsInFrames.SequenceEqual(ends.Take(FightsInFrames)))
            throw new InvalidOperationException("The same fights ended differently in frames of 1/60 s");

        Console.WriteLine($"{Fights} fights, all ended: {rate:N0} a second; in frames of 1/60 s: {frameRate:N0} a second");
        Console.WriteLine($"length: {ends.Average(end => end.Milliseconds) / 1000:F1} s on average, {ends.Max(end => end.Milliseconds) / 1000.0:F1} s at most");
    }

    private static (double PerSecond, List<(int Winner, long Milliseconds)> Ends) Measure(RobotDataManager data, int count, float secondsEach)
    {
        var ends = new List<(int, long)>();
        // The time covers setting up each fight and its roles as well as deciding it.
        var watch = Stopwatch.StartNew();
        for (var seed = 1; seed <= count; seed++) ends.Add(Play(data, seed, secondsEach));
        return (count / watch.Elapsed.TotalSeconds, ends);
    }

    private static (int Winner, long Milliseconds) Play(RobotDataManager data, int seed, float secondsEach)
    {
        (int, long)? end = null;
        var fight = new RobotFightManager(data, new Client.Framework.EventDispatcher(), seed);
        fight.addEvents();
        // Registered before startFight so that the event can't be missed. Reading the clock inside
        // the listener gives the moment of the event, even if it falls within a long step.
        fight.events.listen(ClientEvent.SC_FIGHT_FINISH, winner => end = (winner, fight.clock.now));
        AddRoles(fight, new Random(seed));

        fight.startFight();
        // In frames of 1/60 s the limit allows about 108,000 updates. A fight without a winner by
        // then throws below instead of entering the figures.
        for (var seconds = 0f; end == null && seconds < LongestSeconds; seconds += secondsEach) fight.update(secondsEach);
        return end ?? throw new InvalidOperationException($"Fight {seed} didn't end in {LongestSeconds} s");
    }

    /// <summary>
    /// The order of the random calls is part of the result: one call more or less changes the roles
    /// of every seed.
    /// </summary>
    private static void AddRoles(RobotFightManager fight, Random random)
    {
        var id = 0u;
        for (var camp = 1; camp <= 2; camp++)
        {
            // Camp 1 gets cells 32 to 63, which are rows 4 to 7, and camp 2 cells 0 to 31, rows 0
            // to 3. Taking 1 to 10 from a shuffled list means that no two roles share a cell. Cell
            // 42, for example, is column 2 in row 5.
            var cells = Enumerable.Range(camp == 1 ? 32 : 0, 32).ToArray();
            random.Shuffle(cells);
            foreach (var cell in cells.Take(random.Next(1, 11)))
            {
                // The upper bound of Next is exclusive, so configId runs from 1 to 24, just the
                // heroes in Tables. The serverId counts on across both camps and stays unique in
                // the fight.
                fight.addRobotRole(new RobotRoleInfo
                {
                    serverId = ++id, configId = (uint)random.Next(1, 25), column = cell % 8, row = cell / 8, camp = camp, level = 1,
                    atkNum = (uint)random.Next(1, 3), atkDamage = (uint)random.Next(20, 80), skillDemage = (uint)random.Next(50, 250),
                });
            }
        }
    }

    private static XmlDocument Document(int id)
    {
        var document = new XmlDocument();
        // Lists 64 places, eight to a row and 2.5 apart: index 10 becomes "5,-2.5". The invariant
        // format matters because a decimal comma would be mixed up with the comma between the
        // coordinates.
        var places = string.Join(';', Enumerable.Range(0, 64).Select(i => FormattableString.Invariant($"{2.5 * (i % 8)},{-2.5 * (i / 8)}")));
        document.LoadXml(id == 6 ? $"<data><item property='gridPosition' value='{places}'/></data>" : "<data/>");
        return document;
    }
}
