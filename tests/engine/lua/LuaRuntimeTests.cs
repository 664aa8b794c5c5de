/*
 * Runs scripts against a few C# classes declared at the end, and checks how values, calls, errors
 * and lifetimes pass between the two sides. The constructor binds those classes to a fresh runtime
 * and puts one Hero into the global hero. Most tests then go through Ask for the value of an
 * expression or Fail for the error of a script. Static members of Hero and Tools outlast a
 * runtime, so a test that changes them affects the others.
 */
using System.Numerics;

namespace Orveline.Engine.Tests.Lua;

/// <summary>What crosses between scripts and C#, seen from a script.</summary>
public sealed class LuaRuntimeTests : IDisposable
{
    private readonly LuaRuntime _lua = new();

    public LuaRuntimeTests()
    {
        _lua.Bind(typeof(Hero));
        _lua.Bind(typeof(Mood));
        _lua.Bind(typeof(Tools));
        // Vector2 belongs to the platform and can't carry our attributes, so its visible members
        // are named here, before it is bound.
        ScriptClass.Show(typeof(Vector2), "X", "Y");
        _lua.Bind(typeof(Vector2));
        _lua["hero"] = new Hero();
    }

    public void Dispose() => _lua.Dispose();

    /// <summary>
    /// Gives the first result only. Null stands both for nil and for no result at all;
    /// CallsGiveEveryResult tells the two apart.
    /// </summary>
    private object? Ask(string expression) => _lua.Run($"return {expression}", "test.lua") is [var first, ..] ? first : null;

    /// <summary>
    /// Fails the test if the script runs through without an error.
    /// </summary>
    private LuaException Fail(string text) => Assert.Throws<LuaException>(() => _lua.Run(text, "test.lua"));

    /// <summary>
    /// Integers arrive as long, whatever their type in C#. Lists count from 1 in scripts, so
    /// friends[2] is the second item, and reading past the end gives nil, as with a table. Passing
    /// nil for the place leaves both overloads of Place possible by that argument; the hero before
    /// it decides.
    /// </summary>
    [Theory]
    [InlineData("hero.level", 3L)]
    [InlineData("hero.Name", "Ash")]
    [InlineData("hero:Greet('Bo')", "Hello Bo")]
    [InlineData("hero:Greet('Bo', 'Hi')", "Hi Bo")]       // optional argument
    [InlineData("Hero('Kim').Name", "Kim")]                // constructors
    [InlineData("Hero().Name", "Ash")]
    [InlineData("Hero.Count", 7L)]
    [InlineData("Hero.Limit", 99L)]
    [InlineData("Mood.Angry", 2L)]
    [InlineData("Tools.Kind(1)", "int")]                   // overloads
    [InlineData("Tools.Kind(1.5)", "float")]
    [InlineData("Tools.Kind('1')", "text")]
    [InlineData("Tools.Kind({ 1, 2 })", "list of 2")]
    [InlineData("Tools.Kind(hero)", "hero")]
    [InlineData("Tools.Place(hero, nil)", "no place")]
    [InlineData("Tools.Place(hero, Vector2(1, 2))", "place")]
    [InlineData("Tools.Text(12.0)", "12")]                 // a number where text is wanted
    [InlineData("Tools.Text(0.5)", "0.5")]
    [InlineData("hero:BaseMember()", "base")]
    [InlineData("hero == hero:Self()", true)]              // one object, one handle
    [InlineData("#hero.friends", 2L)]
    [InlineData("hero.friends[2]", "Cy")]
    [InlineData("hero.friends[3]", null)]
    [InlineData("hero.scores.best", 10L)]
    [InlineData("hero.scores.none", null)]
    [InlineData("getmetatable(hero)", "Hero")]
    public void ScriptsUseVisibleMembers(string expression, object? expected) =>
        Assert.Equal(expected, Ask(expression));

    [Fact]
    public void ValuesConvertToTheTypeOfTheMember()
    {
        _lua.Run("""
            hero.level = 12
            hero.mood = Mood.Angry
            hero.friends = { 'Dee', 'Eve', 'Flo' }
            hero.ids = { 5, 6 }
            hero.scores = { worst = 1 }
            hero.place = Vector2(1, 2) + Vector2(0, 1)
            hero.place.X = 50          -- a copy, as in C#
            hero.maybe = 4
            Hero.Count = 8
            for i, friend in pairs(hero.friends) do hero.log = hero.log .. i .. friend end
            for i, friend in ipairs(hero.friends) do hero.log = hero.log .. i .. friend end
            hero.friends[#hero.friends + 1] = 'Gus'
            """, "test.lua");
        // The script worked on the same object that the constructor put in, so its fields can be
        // read directly.
        var hero = (Hero)_lua["hero"]!;

        Assert.Equal(12, hero.level);
        Assert.Equal(Mood.Angry, hero.mood);
        // Gus was added through the list itself, at the place after its last item, when the table
        // had already become a List.
        Assert.Equal(["Dee", "Eve", "Flo", "Gus"], hero.friends);
        Assert.Equal([5u, 6u], hero.ids!);
        Assert.Equal(1, hero.scores["worst"]);
        // (1, 2) + (0, 1). Had the script written into the field and not into a copy, X would be
        // 50.
        Assert.Equal(new Vector2(1, 3), hero.place);
        Assert.Equal(4, hero.maybe);
        Assert.Equal("1Dee2Eve3Flo1Dee2Eve3Flo", hero.log);
        // Put back because the field is static and ScriptsUseVisibleMembers expects 7.
        Hero.Count = 7;
    }

    [Theory]
    [InlineData("hero.levle = 1", "Hero has no member 'levle'")]
    [InlineData("return hero.secret", "Hero has no member 'secret'")]
    [InlineData("return hero.Hidden", "Hero has no member 'Hidden'")]
    [InlineData("return Mood.Sad", "Mood has no member 'Sad'")]
    [InlineData("return Tools.Nothing()", "Tools has no member 'Nothing'")]
    [InlineData("hero.level = 2.5", "int expected, got 2.5")]
    [InlineData("hero.level = '2'", "int expected, got string")]
    [InlineData("hero.level = nil", "int expected, got nil")]
    [InlineData("hero.ids = { 1, -1 }", "item 2: uint expected, got -1")]
    [InlineData("hero.friends = hero", "got Hero")]
    [InlineData("hero:Greet({})", "bad argument #1 to 'Hero.Greet' (string expected, got table)")]
    [InlineData("hero:Greet()", "invalid arguments to method: Hero.Greet")]
    [InlineData("hero:Greet('a', 'b', 'c')", "invalid arguments to method: Hero.Greet")]
    [InlineData("hero.Greet('a', 'b')", "called with ':'")]
    [InlineData("Tools.Kind(true)", "invalid arguments to method: Tools.Kind")]
    [InlineData("return hero.friends[0]", "items from 1 to #list")]
    [InlineData("Tools()", "Tools can't be created by scripts")]
    public void AFaultNamesFileLineAndMember(string text, string expected)
    {
        var error = Fail("\n" + text);

        Assert.StartsWith("test.lua:2: ", error.Message);
        Assert.Contains(expected, error.Message);
    }

    [Fact]
    public void AnErrorCarriesItsCauseThroughBothSides()
    {
        _lua.Run("function inner() hero:Break('bowl') end function outer() inner() end", "deep.lua");

        // The error starts in C#, passes through inner and outer, and reaches C# again. The
        // message gains the script's place, the member and the exception's type on the way, while
        // the exception itself is kept as the cause.
        var error = Assert.Throws<LuaException>(() => ((LuaFunction)_lua["outer"]!).Call());

        Assert.Equal("deep.lua:1: Hero.Break: InvalidOperationException: broke the bowl", error.Message);
        Assert.IsType<InvalidOperationException>(error.InnerException);
        Assert.Contains("in function 'outer'", error.ScriptStack);
        // A script may also deal with it, and then nothing of it is left.
        Assert.Equal(false, Ask("pcall(inner)"));
        // Raised right after a C# exception that pcall swallowed. A cause still remembered from
        // that one would turn up here, where none belongs.
        Assert.Null(Fail("error('plain')").InnerException);
    }

    [Fact]
    public void StringsKeepEveryByte()
    {
        byte[] all = [.. Enumerable.Range(0, 256).Select(i => (byte)i)];
        _lua["fromCore"] = all;

        Assert.Equal(true, Ask("#fromCore == 256 and fromCore:byte(1) == 0 and fromCore:byte(256) == 255"));
        // The parameter is a byte array, so all 256 values must return unchanged, though they are
        // not valid text.
        Assert.Equal(all, Ask("Tools.Bytes(fromCore)"));
        // Without a wanted type, bytes that are no valid UTF-8 come back as an array, whereas text
        // such as "Hello Bo" comes back as a string.
        Assert.Equal(new byte[] { 0x00, 0x80, 0xFF }, Ask("'\\x00\\x80\\xFF'"));
        Assert.Equal("棋\0子", Ask("Tools.Text('棋\\0子')"));
    }

    [Fact]
    public void AFunctionKeepsItsIdentityAsACallback()
    {
        _lua.Run("calls = 0 function click(x) calls = calls + x end hero.onClick = click", "test.lua");
        var hero = (Hero)_lua["hero"]!;
        var first = hero.onClick!;
        first(5);
        // Read back, the delegate is the very function that was put in. Setting it to nil and then
        // to click again must give an equal delegate, or C# code could not remove a callback it
        // had added.
        _lua.Run("same = hero.onClick == click hero.onClick = nil hero.onClick = click", "test.lua");

        Assert.Equal(5L, _lua["calls"]);
        Assert.Equal(true, _lua["same"]);
        Assert.Equal(first, hero.onClick);
        // The delegate's types set the conversion: the float arrives with its fraction, and the
        // int stays whole, so it prints as 2 and not 2.0.
        Assert.Equal("1.5 and 2", ((LuaFunction)_lua.Run("return function(a, b) return a .. ' and ' .. b end", "f")[0]!)
            .ToDelegate<Func<float, int, string>>()(1.5f, 2));
    }

    [Fact]
    public void AFailingCallbackIsLoggedAndItsCallerGoesOn()
    {
        var lines = new List<LogEntry>();
        Action<LogEntry> listen = lines.Add;
        // The log is static, so the listener is taken off again before the assertions.
        Log.Written += listen;
        _lua.Run("hero.onClick = function() error('no') end", "test.lua");

        ((Hero)_lua["hero"]!).onClick!(1);
        Log.Written -= listen;

        Assert.Contains("test.lua:1: no", Assert.Single(lines).Message);
    }

    [Fact]
    public void CallsGiveEveryResult()
    {
        _lua.Run("function none() end function nothing() return nil end function two(...) return select('#', ...), ... end", "test.lua");

        Assert.Empty(((LuaFunction)_lua["none"]!).Call());
        Assert.Equal([null], ((LuaFunction)_lua["nothing"]!).Call());
        // The nil in front is an argument like any other: select counts two, and the result keeps
        // its place as null. The float comes back as a double.
        Assert.Equal([2L, null, 1.5], ((LuaFunction)_lua["two"]!).Call(null, 1.5f));
        Assert.Null(_lua["missing"]);
    }

    [Fact]
    public void TablesAreReadByReference()
    {
        // The object is a reference to the script's table, so what is written through it is read
        // back from there. Lookups follow __index and find "inherited". Counting doesn't: two
        // items and id make 3.
        var table = (LuaTable)Ask("setmetatable({ 10, 20, id = 7 }, { __index = { inherited = 'yes' } })")!;
        table["id"] = 8;

        Assert.Equal(8L, table["id"]);
        Assert.Equal("yes", table["inherited"]);
        Assert.Null(table["none"]);
        Assert.Equal([10L, 20L], table.Items());
        Assert.Equal(3, table.Count());
    }

    [Fact]
    public void ClosingFromWithinAScriptWaitsForIt()
    {
        var lua = new LuaRuntime();
        lua.Bind(typeof(Tools));
        // Lets the script close the very runtime it is running in. The runtime is one of the
        // test's own, apart from the one that Dispose closes.
        Tools.Close = lua.Dispose;
        var after = (LuaFunction)lua.Run("return function() Tools.Shut() return 'went on' end", "test.lua")[0]!;
        var callback = after.ToDelegate<Func<string>>();
        // Function, delegate and table are all taken before the closing, as they are what is tried
        // afterwards.
        var table = (LuaTable)lua.Run("return { 1 }", "test.lua")[0]!;

        // The script still reaches its return after Shut. Tearing the runtime down during that
        // call would pull it away from under the running function.
        Assert.Equal(["went on"], after.Call());

        // Whatever is still kept from it does nothing any more.
        Assert.True(lua.IsClosed);
        Assert.Empty(after.Call());
        Assert.Null(callback());
        Assert.Null(table[1]);
        // A second closing must do no harm.
        lua.Dispose();
    }

    [Fact]
    public void ObjectsAreReleasedWhenScriptsLetGo()
    {
        var hero = Lend();
        _lua.Run("kept = nil", "test.lua");
        // Order matters: the script drops its reference, then Lua's collector releases the handle,
        // and only then can the .NET collector take the object.
        _lua.CollectGarbage();
        GC.Collect();

        Assert.False(hero.IsAlive);

        // The object is made in a method that may not be inlined. Otherwise its local could live
        // on in the test's own frame and keep the hero alive.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        WeakReference Lend()
        {
            var lent = new Hero();
            _lua["kept"] = lent;
            return new WeakReference(lent);
        }
    }

    [Fact]
    public void CoroutinesCallTheCoreToo()
    {
        // In a coroutine the call comes from another Lua thread than the main one, and must work
        // there too, including the error that leaves through wrap.
        Assert.Equal("Hello Bo", Ask("coroutine.wrap(function() coroutine.yield(hero:Greet('Bo')) end)()"));
        Assert.Contains("broke the jar", Fail("coroutine.wrap(function() hero:Break('jar') end)()").Message);
    }

    /// <summary>
    /// The class isn't marked, only its method. So a Hero shows BaseMember to scripts but not
    /// secret, although both are public.
    /// </summary>
    public class Ancestor
    {
        [ScriptVisible] public string BaseMember() => "base";
        public string secret = "";
    }

    /// <summary>
    /// Marked as a whole, so its public members are visible unless hidden singly. The starting
    /// values are expected by the tests above.
    /// </summary>
    [ScriptVisible]
    public sealed class Hero : Ancestor
    {
        public const int Limit = 99;
        public static int Count = 7;
        public int level = 3;
        public Mood mood;
        public List<string> friends = ["Bo", "Cy"];
        public uint[]? ids;
        public Dictionary<string, int> scores = new() { ["best"] = 10 };
        public Vector2 place;
        public int? maybe;
        public string log = "";
        public Action<int>? onClick;

        /// <summary>
        /// Has to be written out: with the other constructor present, C# adds none without
        /// parameters, and both Hero() in scripts and new Hero() here need it.
        /// </summary>
        public Hero()
        {
        }

        public Hero(string name) => Name = name;

        public string Name { get; } = "Ash";
        [ScriptHidden] public int Hidden => 1;

        public string Greet(string name, string word = "Hello") => $"{word} {name}";
        public Hero Self() => this;
        public void Break(string what) => throw new InvalidOperationException($"broke the {what}");
    }

    [ScriptVisible]
    public enum Mood
    {
        /// <summary>
        /// Calm is 0 and Angry skips 1, so a conversion by position instead of value would be
        /// noticed.
        /// </summary>
        Calm,
        Angry = 2,
    }

    [ScriptVisible]
    public static class Tools
    {
        [ScriptHidden] public static Action? Close;

        /// <summary>
        /// Close must have been set from C# beforehand; it is null at first, and the call would
        /// then throw.
        /// </summary>
        public static void Shut() => Close!();
        /// <summary>
        /// The overloads differ by parameter type alone and answer with the one chosen. None takes
        /// a bool, which is why Kind(true) is an error.
        /// </summary>
        public static string Kind(int _) => "int";
        public static string Kind(float _) => "float";
        public static string Kind(string _) => "text";
        public static string Kind(List<int> list) => $"list of {list.Count}";
        public static string Kind(Hero _) => "hero";
        public static string Place(Hero _, Vector2? place) => place == null ? "no place" : "place";
        public static string Place(string _, Vector2? place) => "of a text";
        public static string Text(string text) => text;
        public static byte[] Bytes(byte[] bytes) => bytes;
    }
}
