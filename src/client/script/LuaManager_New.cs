using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Hosts the one Lua runtime of the client: <see cref="init"/> makes it, <see cref="InitStart"/> runs the scripts.
/// After <see cref="Close"/> a new host takes its place. An error in a script reaches the caller as a
/// <see cref="LuaException"/>.
/// </summary>
public class LuaManager_New
{
    // The first holds the game states.
    private static readonly string[] _bundles =
    [
        "lua_game_gamestate.vesdat",
        "lua.vesdat",
        "lua_math.vesdat",
        "lua_system.vesdat",
        "lua_system_reflection.vesdat",
        "lua_kestrune.vesdat",
        "lua_common.vesdat",
        "lua_logic.vesdat",
        "lua_view.vesdat",
        "lua_controller.vesdat",
        "lua_misc.vesdat",
        "lua_protobuf.vesdat",
        "lua_3rd_cjson.vesdat",
        "lua_3rd_luabitop.vesdat",
        "lua_3rd_pbc.vesdat",
        "lua_3rd_pblua.vesdat",
        "lua_3rd_sproto.vesdat",
    ];

    private SceneObject? looper;
    private LuaFunction? updateFunc;
    private LuaFunction? lateUpdateFunc;
    private LuaFunction? fixedUpdateFunc;
    private LuaFunction? onRemoveFunc;
    private LuaTable? gameStateTable;

    protected internal LuaRuntime? lua { get; private set; }

    protected LuaLoader? loader { get; private set; }

    /// <summary>Whether the scripts have game states, and a looper.</summary>
    protected virtual bool hasGameStates => true;

    /// <summary>
    /// Makes ahead, on any thread, what takes long when the first runtime starts: the ways into the core's classes, and the
    /// table of all messages.
    /// </summary>
    public static void prepare()
    {
        using var lua = new LuaRuntime();
        ScriptProtocol.Open(lua);
        ScriptClasses.Bind(lua);
        lua.Run("return tostring(Vector3(1, 2, 3).X), AppConst.AppName", "prepare");
        _ = Protocol.Routes.All;
    }

    /// <summary>Makes the runtime and shows the core's classes to it.</summary>
    public void init()
    {
        Log.Info("LuaManager init..");
        loader = new LuaLoader();
        lua = new LuaRuntime(loader);
        OpenLibs();
        ScriptClasses.Bind(lua);

        if (!hasGameStates) return;
        looper = new SceneObject("LuaLooper");
        looper.KeepAcrossScenes();
        looper.Add(new LuaLooper(lua));
    }

    /// <summary>Finds the scripts and runs them.</summary>
    public void InitStart()
    {
        InitLuaPath();
        InitLuaBundle();
        StartMain();
    }

    public void DoFile(string fileName) => lua!.RunFile(fileName);

    /// <summary>
    /// Calls a global function of the scripts and gives all its results; null when there is none of that name.
    /// </summary>
    public object?[]? CallFunction(string name, params object?[] args) => getFunction(name)?.Call(args);

    /// <summary>Runs a script and gives the global table that it fills.</summary>
    public LuaTable? GetLuaTable(string fileName, string tableName)
    {
        DoFile(fileName + ".lua");
        return lua![tableName] as LuaTable;
    }

    public LuaTable? GetGameStateTable() =>
        gameStateTable ??= GetLuaTable("Game/GameState/GameStateList", "GameStateList");

    /// <summary>One full collection of the scripts' garbage.</summary>
    public void LuaGC() => lua?.CollectGarbage();

    /// <summary>Lets the scripts connect to a debugger, if they have a way to one.</summary>
    public void OpenZbsDebugger() => Guard.Run(() => (lua?["connectLuaIDE"] as LuaFunction)?.Call(), "connectLuaIDE");

    public void update() => updateFunc?.Call();

    public void lateUpdate() => lateUpdateFunc?.Call();

    public void fixedUpdate() => fixedUpdateFunc?.Call();

    /// <summary>Lets the scripts clean up, then ends their runtime. Functions kept from it do nothing any more.</summary>
    public void Close()
    {
        // A broken clean-up must not keep the client from closing or restarting.
        Guard.Run(() => onRemoveFunc?.Call(), "onRemove");
        updateFunc = lateUpdateFunc = fixedUpdateFunc = onRemoveFunc = null;
        gameStateTable = null;

        if (looper.Exists()) looper.Destroy();
        looper = null;
        lua?.Dispose();
        lua = null;
        loader = null;
    }

    /// <summary>Modules beside those that every runtime has.</summary>
    private void OpenLibs()
    {
        ScriptProtocol.Open(lua!);
        lua!.AddSystemModule("lpeg");

        // Sockets reach every service of the machine and its network: not for scripts that were downloaded.
        if (LuaConst.openLuaSocket && AppConst.DebugMode)
        {
            lua.AddSystemModule("socket.core");
            lua.AddSystemModule("mime.core");
        }
    }

    private void InitLuaPath()
    {
        if (!AppConst.DebugMode)
        {
            loader!.AddFolder(Util.DataPath + "lua");
            return;
        }

        loader!.AddFolder(AppConst.luaDir);
        loader.AddFolder(AppConst.luaDir + "proto/");
        loader.AddFolder(AppConst.baseLuaDir);
        if (hasGameStates) loader.AddFolder(AppConst.luaDir + "Game/GameState/");
    }

    private void InitLuaBundle()
    {
        Log.Info($"loader.beZip = {loader!.beZip}");
        if (!loader.beZip) return;
        foreach (var bundle in hasGameStates ? _bundles : _bundles.Skip(1)) loader.AddBundle(bundle);
    }

    private void StartMain()
    {
        DoFile("Main.lua");
        CallFunction("Main");
        updateFunc = getFunction("Update");
        lateUpdateFunc = getFunction("LateUpdate");
        fixedUpdateFunc = getFunction("FixedUpdate");
        onRemoveFunc = getFunction("onRemove");
    }

    private LuaFunction? getFunction(string name)
    {
        var function = lua?[name] as LuaFunction;
        if (function == null) Log.Warning($"Lua function {name} not exists");
        return function;
    }
}
