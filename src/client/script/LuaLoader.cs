using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Finds the client's scripts: in the downloaded packages or in the development folders.</summary>
public sealed class LuaLoader : ScriptFiles
{
    private static readonly Singleton<LuaLoader> _instance = new();

    public LuaLoader()
    {
        _instance.Current = this;
        beZip = AppConst.LuaBundleMode;
    }

    public static LuaLoader? instance => _instance.Current;

    /// <summary>Scripts are read from packages only.</summary>
    public bool beZip { get => PackagesOnly; set => PackagesOnly = value; }

    /// <summary>Registers one package file of the host's data folder. Without the file nothing happens.</summary>
    public void AddBundle(string name)
    {
        var file = Util.DataPath + ("lua/" + name).ToLowerInvariant();
        var key = name.Replace("lua/", "").Replace(AppConst.ExtName, "");
        AddPackage(key, file);
    }
}
