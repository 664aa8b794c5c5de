/*
 * Runs small Lua chunks through LuaRuntime and checks what they can reach, how long they may run
 * and where their files may come from. C# objects enter a script as globals set through the
 * indexer, and Run gives the chunk's results back as an array or throws a LuaException. xUnit
 * makes a new instance of the class for each test case, so no case sees the globals or limits of
 * another, and Dispose closes the runtime afterwards. The last test builds runtimes of its own
 * over a ScriptFiles that it changes while they are in use.
 */
using System.IO.Compression;

namespace Orveline.Engine.Tests.Lua;

/// <summary>The ways in which a script from outside would try to reach the machine.</summary>
public sealed class LuaSafetyTests : IDisposable
{
    private readonly LuaRuntime _lua = new();

    public void Dispose() => _lua.Dispose();

    [Theory]
    [InlineData("luanet")]
    [InlineData("import")]
    [InlineData("io")]
    [InlineData("dofile")]
    [InlineData("loadfile")]
    [InlineData("os.execute")]
    [InlineData("os.exit")]
    [InlineData("os.getenv")]
    [InlineData("os.remove")]
    [InlineData("package.loadlib")]
    [InlineData("package.searchpath")]
    [InlineData("package.loaded.io")]
    [InlineData("package.loaded.os.execute")]
    [InlineData("package.loaded.debug.getregistry")]
    [InlineData("debug.getupvalue")]
    [InlineData("debug.setmetatable")]
    [InlineData("debug.sethook")]
    [InlineData("string.dump")]
    [InlineData("package.searchers[3]")]
    [InlineData("getmetatable(thing).__index")]
    public void TheWaysOutAreGone(string way)
    {
        // Only the last case looks at this object; it is there so that getmetatable has something
        // to be asked about.
        _lua["thing"] = new object();
        // The path has to give exactly one nil. In os.execute the table os must therefore still
        // exist, because indexing a nil would throw instead of returning.
        Assert.Equal([null], _lua.Run($"return {way}", "test.lua"));
    }

    [Theory]
    [InlineData("thing:GetType()")]
    [InlineData("thing.Length")]
    [InlineData("callback.Method")]
    [InlineData("type.Assembly")]
    [InlineData("setmetatable(thing, {})")]
    [InlineData("getmetatable(callback).__gc(callback)")]
    [InlineData("require 'io'.open('x')")]
    [InlineData("require '../../../etc/passwd'")]
    [InlineData("require('/etc/passwd')")]
    public void TryingIsAnError(string attempt)
    {
        // An instance, a delegate and a Type: each has members from which a script could get on to
        // reflection, such as Method or Assembly.
        _lua["thing"] = new FileInfo("secret");
        _lua["callback"] = () => { };
        _lua["type"] = typeof(File);

        // A nil is not enough here, the attempt itself has to throw.
        Assert.Throws<LuaException>(() => _lua.Run($"return {attempt}", "test.lua"));
    }

    [Fact]
    public void EndlessRecursionThroughBothSidesIsAnError()
    {
        // Goes from Lua into C# and back into Lua, so each round of the recursion puts frames of
        // both sides on the same stack.
        _lua["again"] = (Action<LuaFunction>)(function => function.Call());

        // A stack overflow in C# can't be caught and would end the test process, so the recursion
        // has to be stopped as a Lua error before that.
        var error = Assert.Throws<LuaException>(() => _lua.Run("function f() again(f) end f()", "test.lua"));

        Assert.Contains("stack overflow", error.Message);
        // The runtime stays usable after the error. Lua integers arrive as long, hence 2L.
        Assert.Equal([2L], _lua.Run("return 1 + 1", "test.lua"));
    }

    /// <summary>
    /// The cases are loops that could swallow or miss the interruption: pcall catches errors, a
    /// coroutine is a Lua thread of its own, and again starts a second call from C# within the
    /// first.
    /// </summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(error) end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("while true do coroutine.wrap(function() while true do end end)() end")]
    [InlineData("again(function() while true do end end)")]
    public void AScriptThatNeverEndsIsEnded(string endless)
    {
        _lua["again"] = (Action<LuaFunction>)(function => function.Call());
        _lua.LongestCall = TimeSpan.FromMilliseconds(50);

        var error = Assert.Throws<LuaException>(() => _lua.Run("\n" + endless, "test.lua"));

        Assert.Contains("test.lua:2: the script took too long", error.Message);
        // With the limit raised again, three million rounds must run to their end: the call that
        // was ended leaves nothing behind that stops the next one.
        _lua.LongestCall = TimeSpan.FromMinutes(1);
        Assert.Equal([3_000_000L], _lua.Run("local n = 0 for i = 1, 3000000 do n = n + 1 end return n", "test.lua"));
    }

    [Fact]
    public void AFinalizerMayUseTheCore()
    {
        var collected = 0;
        _lua["count"] = () => { collected++; };
        // Each table is garbage as soon as its round ends, but Lua decides when its finalizer
        // runs, which may be during any later allocation.
        _lua.Run("for i = 1, 50 do setmetatable({}, { __gc = function() count() end }) end", "test.lua");

        // While C# is in the middle of handing objects over.
        for (var i = 0; i < 20_000; i++) _lua["thing"] = new object();
        // Closing the runtime runs the finalizers still waiting, so the count is exactly 50
        // afterwards, and count must still be callable meanwhile. The class's own Dispose then
        // closes the runtime a second time, which has to be harmless.
        _lua.Dispose();

        Assert.Equal(50, collected);
    }

    [Fact]
    public void OnlyTextIsLoaded()
    {
        // What a Lua compiler writes starts like this.
        const string compiled = "'\\27Lua\\x54\\0\\x19\\x93\\r\\n\\x1a\\n'";

        // Standard Lua would accept a binary chunk in all three cases: without a mode, with b, and
        // with bt and an environment.
        foreach (var mode in new[] { "", ", 'x', 'b'", ", 'x', 'bt', {}" })
        {
            // A load that fails doesn't throw, it returns nil and the message, so the message is
            // result[1].
            var result = _lua.Run($"return load({compiled}{mode})", "test.lua");
            Assert.Contains("attempt to load a binary chunk", (string)result[1]!);
        }

        // Text still loads with all four arguments: x is looked up in the given table, which gives
        // 5.
        Assert.Equal([5L], _lua.Run("return load('return x', 'n', 't', { x = 5 })()", "test.lua"));
    }

    [Fact]
    public void AHandleThatLuaCollectedLeadsNowhere()
    {
        // A finalizer sees the handle after it has been given back, when its slot may hold another object.
        _lua["list"] = new List<int> { 1 };
        // The finalizer keeps the handle in the global late, so the script still holds it after
        // the collection. Setting list to nil removes the only other reference.
        _lua.Run("setmetatable({ thing = list }, { __gc = function(t) late = t.thing end }) list = nil", "test.lua");
        _lua.CollectGarbage();
        _lua["other"] = new List<int> { 2 };

        // If the old handle still led to its slot, this could read from the second list.
        Assert.Throws<LuaException>(() => _lua.Run("return late[1]", "test.lua"));
    }

    [Fact]
    public void ScriptsComeFromTheirFoldersAndPackagesOnly()
    {
        var root = Directory.CreateTempSubdirectory();
        try
        {
            Directory.CreateDirectory(Path.Combine(root.FullName, "scripts", "Game"));
            File.WriteAllText(Path.Combine(root.FullName, "outside.lua"), "return 'outside'");
            // The file begins with a byte order mark, which has to be skipped, and returns its
            // first argument, the module name that require passes on.
            File.WriteAllText(Path.Combine(root.FullName, "scripts", "Game", "Rules.lua"), "\uFEFFreturn 'folder ' .. ...");
            var package = Path.Combine(root.FullName, "lua_game.vesdat");
            // Both are disposed after the one statement, the writer before the archive, so the
            // package is complete when it is added below.
            using (var zip = ZipFile.Open(package, ZipArchiveMode.Create))
            using (var entry = new StreamWriter(zip.CreateEntry("Rules.lua.bytes").Open()))
                entry.Write("return 'package'");

            File.WriteAllText(Path.Combine(root.FullName, "scripts", "Broken.lua"), "\nlocal = 5");
            var files = new ScriptFiles();
            files.AddFolder(Path.Combine(root.FullName, "scripts"));
            using var fromFolder = new LuaRuntime(files);

            Assert.Equal("folder Game.Rules", fromFolder.Run("return require 'Game.Rules'", "test.lua")[0]);
            // The dots of a module name become slashes in the path that is searched.
            Assert.Contains("no script 'Game/None.lua'", Assert.Throws<LuaException>(() => fromFolder.Run("require 'Game.None'", "t")).Message);
            Assert.Contains("Broken.lua:2:", Assert.Throws<LuaException>(() => fromFolder.Run("require 'Broken'", "t")).Message);
            // Neither a path that climbs out of the folder nor an absolute one is read, though the
            // file exists.
            Assert.Null(files.Read("../outside.lua"));
            Assert.Null(files.Read(Path.Combine(root.FullName, "outside.lua")));

            // From here on the script in the folder no longer counts, although its folder is still
            // added.
            files.PackagesOnly = true;
            using var fromPackage = new LuaRuntime(files);
            Assert.Throws<LuaException>(() => fromPackage.RunFile("Game/Rules.lua"));
            // The package lua_game serves the folder Game: its Rules.lua.bytes answers to
            // Game/Rules.lua, whatever the case of the package's name.
            Assert.True(files.AddPackage("LUA_game", package));
            // A missing file and one that is no zip give false and don't throw.
            Assert.False(files.AddPackage("lua_none", package + "x"));
            Assert.False(files.AddPackage("lua_text", Path.Combine(root.FullName, "outside.lua")));
            // The same runtime failed to find this file before; the failure must not have been
            // remembered.
            Assert.Equal(["package"], fromPackage.RunFile("Game/Rules.lua"));
        }
        finally
        {
            root.Delete(recursive: true);
        }
    }
}
