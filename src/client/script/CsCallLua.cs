using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What the core asks and tells the scripts: one method for each of their global functions.</summary>
public static class CsCallLua
{
    public static void dispatchEventWith(string type, object? data)
    {
        GameCommon.instance.luaMgr?.CallFunction("luaReceiveEvent", type, data);
    }

    public static void removeEventListeners(string type)
    {
        GameCommon.instance.luaMgr?.CallFunction("luaRemoveEventListeners", type);
    }

    /// <summary>A configuration table: rows by their id.</summary>
    public static LuaTable? getConfData(string name)
    {
        return GameCommon.instance.luaMgr?.CallFunction("GetConfData", name) is [LuaTable table, ..] ? table : null;
    }

    /// <summary>A text in the player's language.</summary>
    public static string? getTipsText(string id)
    {
        return GameCommon.instance.luaMgr?.CallFunction("LuaGetLanguageText", id) is [var text, ..] ? text?.ToString() : null;
    }
}
