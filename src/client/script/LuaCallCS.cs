using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What the scripts call in the core.</summary>
[ScriptVisible]
public static class LuaCallCS
{
    public static void dispatchEventToCs(string type, object? data)
    {
        GameFacade.instance.dispatchEventWith(type, data);
    }
}
