using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Hosts the one Lua runtime of the client. After <see cref="Close"/> a new host takes its place.</summary>
public class LuaManager_New
{
    private LuaRuntime? lua;

    /// <summary>Makes the runtime and shows the core's classes to it.</summary>
    public void init()
    {
        var files = new ScriptFiles { PackagesOnly = true };
        files.AddPackage("lua", Path.Combine(Device.Current.PackagedFolder, "orveline/lua/lua.vesdat"));
        lua = new LuaRuntime(files);
        lua.Bind(GetType().Assembly);
    }

    /// <summary>Runs the scripts.</summary>
    public void InitStart()
    {
        lua!.RunFile("Main.lua");
        CallFunction("Main");
    }

    /// <summary>Calls a global function of the scripts; null when there is none of that name.</summary>
    public object?[]? CallFunction(string name, params object?[] args) => (lua?[name] as LuaFunction)?.Call(args);

    public void update() => CallFunction("Update");

    public void lateUpdate() => CallFunction("LateUpdate");

    public void fixedUpdate() => CallFunction("FixedUpdate");

    /// <summary>Ends the scripts and their runtime.</summary>
    public void Close()
    {
        CallFunction("onRemove");
        lua?.Dispose();
        lua = null;
    }
}
