using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Where an asset lies.</summary>
public sealed record PathData(string id, string url);

/// <summary>Finds sounds by their resource ids in scenes without scripts, with the table of paths beside the program.</summary>
public sealed class TestAssetManager
{
    public Dictionary<string, PathData>? resPaths { get; } =
        LuaTableText.read<PathData>(Device.Current.DataFolder + "/Config/Lua/Config/ResPath.lua");

    /// <summary>Those found so far.</summary>
    public Dictionary<string, AudioClip> clips { get; } = [];

    /// <summary>Empty for an unknown id.</summary>
    public string getAssetPathById(string id) => resPaths?.GetValueOrDefault(id)?.url ?? "";

    public AudioClip? getAudioAssetById(string resId)
    {
        if (clips.TryGetValue(resId, out var known)) return known;

        var path = getAssetPathById(resId);
        if (path == "")
        {
            Log.Error($"资源表找不到资源id:{resId}");
            return null;
        }

        if (Assets.Find(path) is AudioClip clip) return clips[resId] = clip;
        Log.Error($"加载资源失败,res id:{resId}");
        return null;
    }
}
