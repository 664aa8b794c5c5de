/*
 * Runs the measurements named as arguments, or all of them when there are none; the order of the
 * arguments has no effect. UpdateBench also starts this program with three arguments of its own,
 * which are handled first because they would fail the check of names.
 */
using Orveline.Bench;

if (args is [UpdateBench.OnceToTheLogin, var scene, var folder])
{
    UpdateBench.ReachLogin(scene, folder);
    return 0;
}

// Each measurement prints its own lines, always beside something to compare with.
var measurements = new Dictionary<string, Action>
{
    ["start"] = StartBench.Run,
    ["update"] = UpdateBench.Run,
    ["objects"] = ObjectsBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["heroes"] = HeroFightBench.Run,
    ["fight"] = FightBench.Run,
    ["lua"] = LuaBench.Run,
    ["link"] = LinkBench.Run,
    ["interface"] = InterfaceBench.Run,
    ["fights"] = RobotFightBench.Run,
    ["matches"] = MatchBench.Run,
    ["tables"] = TablesBench.Run,
};

// Checked before anything runs, so a mistyped name doesn't surface after minutes of measuring.
var unknown = args.Except(measurements.Keys).ToList();
if (unknown.Count > 0)
{
    Console.Error.WriteLine($"No measurement is called {unknown[0]}. There are: {string.Join(", ", measurements.Keys)}");
    return 1;
}

foreach (var (name, measure) in measurements)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    Console.WriteLine($"== {name}");
    measure();
}

return 0;
