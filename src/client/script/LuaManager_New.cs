namespace Orveline.Client;

/// <summary>Hosts the one Lua runtime of the client.</summary>
public class LuaManager_New
{
    /// <summary>Makes the runtime and shows the core's classes to it.</summary>
    public void init()
    {
    }

    /// <summary>Runs the scripts.</summary>
    public void InitStart()
    {
    }

    /// <summary>Calls a global function of the scripts; null when there is none of that name.</summary>
    public object?[]? CallFunction(string name, params object?[] args) => null;

    public void update()
    {
    }

    public void lateUpdate()
    {
    }

    public void fixedUpdate()
    {
    }

    /// <summary>Ends the scripts and their runtime.</summary>
    public void Close()
    {
    }
}
