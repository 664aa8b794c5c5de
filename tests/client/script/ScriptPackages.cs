using System.IO.Compression;

namespace Orveline.Client.Tests.Script;

/// <summary>A script host whose scripts come from packages, as those that a player downloads.</summary>
internal static class ScriptPackages
{
    /// <summary>Starts a host on scripts given as path and text; the package follows from the folder.</summary>
    public static LuaManager_New Start(params (string Path, string Text)[] scripts)
    {
        foreach (var (path, text) in scripts)
        {
            var folder = Path.GetDirectoryName(path)!.Replace('/', '_').ToLowerInvariant();
            var package = $"{Util.DataPath}lua/{(folder == "" ? "lua" : "lua_" + folder)}.vesdat";
            Directory.CreateDirectory(Path.GetDirectoryName(package)!);
            using var zip = ZipFile.Open(package, ZipArchiveMode.Update);
            using var writer = new StreamWriter(zip.CreateEntry(Path.GetFileName(path) + ".bytes").Open());
            writer.Write(text);
        }

        AppConst.LuaBundleMode = true;
        var host = new LuaManager_New();
        host.init();
        host.InitStart();
        return host;
    }
}
