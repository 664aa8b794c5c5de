/*
 * Builds the paths from the device's folders whenever they are asked for, beside switches fixed at
 * compile time.
 */
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Folders and switches for developing scripts.</summary>
public static class LuaConst
{
    public const string osDir = "orveline";

    /// <summary>The remote debugger needs sockets.</summary>
    public const bool openLuaDebugger = true;
    /// <summary>
    /// LuaManager_New adds the socket modules when AppConst.DebugMode is true as well.
    /// </summary>
    public const bool openLuaSocket = true;

    /// <summary>
    /// Has no slash at its end, unlike AppConst.luaDir.
    /// </summary>
    public static string luaDir => Device.Current.DataFolder + "/Lua";

    public static string luaConfDir => Device.Current.DataFolder + "/Config/Lua";

    public static string baseLuaDir => Device.Current.DataFolder + "/LuaBase";

    public static string luaResDir => $"{Device.Current.PersistentFolder}/{osDir}/Lua";

    public static string zbsDir => luaResDir + "/mobdebug/";
}
