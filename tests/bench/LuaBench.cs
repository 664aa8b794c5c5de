/*
 * Runs the same scripts in the engine's Lua runtime and in plain NLua, and compares how often a
 * second they cross the border to C# and back. Run prepares both runtimes with the same object,
 * functions and table, then hands pairs of actions to Compare, which prints the two rates and
 * their ratio. The loops for calls into C# are written in Lua, those for calls into Lua in C#, so
 * that the crossings outweigh the rest.
 */
using System.Diagnostics;
using Orveline.Engine;

namespace Orveline.Bench;

/// <summary>What it costs to cross between scripts and C#, beside the plain library doing the same.</summary>
public static class LuaBench
{
    private const int Calls = 20_000;
    private const int Rows = 200;
    private const int Rounds = 500;

    /// <summary>
    /// The functions copy globals to locals before they loop, so that looking up a global isn't
    /// measured with each call. The call of require in callHandWritten likewise stands before its
    /// loop.
    /// </summary>
    private const string CallCore = """
        function callCore(count)
            local hero, sum = hero, 0
            for i = 1, count do sum = sum + hero:Add(i, 2) end
            return sum
        end
        function readCore(count)
            local hero, sum = hero, 0
            for i = 1, count do hero.Level = i sum = sum + hero.Level end
            return sum
        end
        function callStatic(count)
            local add, sum = Hero.Sum, 0
            for i = 1, count do sum = sum + add(i, 2) end
        end
        function callHandWritten(count)
            local add, sum = require('hand').sum, 0
            for i = 1, count do sum = sum + add(i, 2) end
        end
        function answer(a, b) return a + b end
        """;

    /// <summary>
    /// Row 5, for example, has star 2, speed 1.25 and the skills 5, 6 and 7, so whole numbers,
    /// fractions, text and an inner table are all read. The 200 must agree with Rows, by which the
    /// rate is reckoned.
    /// </summary>
    private const string Table = """
        rows = {}
        for i = 1, 200 do
            rows[i] = { id = i, name = 'hero ' .. i, star = i % 3, speed = i / 4, skills = { i, i + 1, i + 2 } }
        end
        """;

    public static void Run()
    {
        using var ours = new LuaRuntime();
        ours.Bind(typeof(Hero));
        ours["hero"] = new Hero();
        ours.Run(CallCore, "bench.lua");
        ours.Run(Table, "bench.lua");

        using var plain = new NLua.Lua();
        plain["hero"] = new Hero();
        // Plain NLua finds the type by reflection: the first name is that of the assembly, and the
        // plus sign marks a nested class. Renaming either breaks this string without an error from
        // the compiler.
        plain.DoString("luanet.load_assembly 'orveline-bench' Hero = luanet.import_type 'Orveline.Bench.LuaBench+Hero'");
        plain.DoString(CallCore);
        plain.DoString(Table);

        (string Name, string Function)[] loops =
        [
            ("static calls from Lua to C#", "callStatic"),
            ("method calls from Lua to C#", "callCore"),
            ("property writes and reads from Lua", "readCore"),
        ];
        foreach (var (name, function) in loops)
        {
            var (mine, other) = ((LuaFunction)ours[function]!, plain.GetFunction(function));
            // The count goes to the script as its argument. C# enters Lua once, and the 20,000
            // crossings happen inside that call.
            Compare(name, Calls, () => mine.Call(Calls), () => other.Call(Calls));
        }

        // What a source generator would write for the same method.
        ours.AddModule("hand", ("sum", stack => stack.Push(Hero.Sum(stack.Read<int>(1), stack.Read<int>(2)))));
        // Both functions belong to the engine's runtime this time, since the module \"hand\" was
        // added there. It is required when callHandWritten is called, so adding it after the
        // script was run is early enough.
        var (compiled, written) = ((LuaFunction)ours["callStatic"]!, (LuaFunction)ours["callHandWritten"]!);
        Compare("the same static calls", Calls, () => compiled.Call(Calls), () => written.Call(Calls), "by hand-written code");

        var answer = (LuaFunction)ours["answer"]!;
        var add = answer.ToDelegate<Func<int, int, int>>();
        var plainAnswer = plain.GetFunction("answer");
        Compare("calls from C# to Lua", Calls, () => Repeat(i => answer.Call(i, 2)), () => Repeat(i => plainAnswer.Call(i, 2)));
        // The delegate spares the general call with its untyped arguments on one side; the plain
        // side is the same as in the comparison before.
        Compare("calls from C# to Lua as a delegate", Calls, () => Repeat(i => add(i, 2)), () => Repeat(i => plainAnswer.Call(i, 2)));

        Compare("rows of a table read by C#", Rows,
            () =>
            {
                foreach (var (_, row) in (LuaTable)ours["rows"]!)
                {
                    var cells = (LuaTable)row!;
                    // The inner table is copied to an array on both sides, so its elements are
                    // read as well and not just a reference to it. What counts as one in the
                    // result is a row with everything in it.
                    _ = (cells["id"], cells["name"], cells["star"], cells["speed"], ((LuaTable)cells["skills"]!).Items());
                }
            },
            () =>
            {
                foreach (KeyValuePair<object, object> pair in plain.GetTable("rows"))
                {
                    var cells = (NLua.LuaTable)pair.Value;
                    _ = (cells["id"], cells["name"], cells["star"], cells["speed"], ((NLua.LuaTable)cells["skills"]).Values.Cast<object>().ToArray());
                }
            });
    }

    private static void Repeat(Action<int> call)
    {
        for (var i = 0; i < Calls; i++) call(i);
    }

    private static void Compare(string what, int count, Action ours, Action plain, string name = "plain NLua")
    {
        // Our rounds all run before the plain ones, unlike in the benches that take turns; the
        // best round is used, which makes this matter less.
        var (mine, other) = (PerSecond(count, ours), PerSecond(count, plain));
        Console.WriteLine($"{what}: {mine:N0} a second; {name} {other:N0} ({mine / other:F1} times)");
    }

    private static double PerSecond(int count, Action run)
    {
        // Many short rounds, of which the best counts: other programs disturb it less.
        var best = TimeSpan.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            var watch = Stopwatch.StartNew();
            run();
            if (watch.Elapsed < best) best = watch.Elapsed;
        }

        // The best time stands for one whole run of the action, so 20,000 calls in 2 ms give 10
        // million a second.
        return count / best.TotalSeconds;
    }

    /// <summary>
    /// The members do next to nothing, so that the time measured is that of the crossing and not of
    /// their work.
    /// </summary>
    [ScriptVisible]
    public sealed class Hero
    {
        public int Level { get; set; }
        public int Add(int a, int b) => a + b;
        public static int Sum(int a, int b) => a + b;
    }
}
