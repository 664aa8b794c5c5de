using Orveline.Client.Framework;

namespace Orveline.Client;

public static class LoadEventType
{
    public static readonly Signal LOAD_COMPLETE = new("loadComplete");
    public static readonly Event<AssetRequest> LOAD_ASSETS_BY_PATH = new("loadAssetsByPath");
    public static readonly Event<AssetRequest> LOAD_ASSETS_BY_ID = new("loadAssetsById");
    public static readonly Event<string[]> UNLOAD_ASSETS_BY_ID = new("unloadAssetsById");

    /// <summary>The part that is done, from 0 to 1.</summary>
    public static readonly Event<float> LOAD_PROGRESS = new("loadProgress");

    /// <summary>Bytes that came in the last second.</summary>
    public static readonly Event<float> LOAD_SIZE = new("loadSize");

    /// <summary>Whole percents of what loads while the player goes on.</summary>
    public static readonly Event<uint> UPDATE_LOADING_PROGRESS = new("updateLoadingProgress");
}

/// <summary>Somebody needs assets. Of several requests, the one with the lowest priority comes first.</summary>
/// <param name="names">their resource ids, or their paths</param>
/// <param name="callBack">told when they are there: a <see cref="LoadCallBack"/>, or a script's function</param>
/// <param name="luaThis">the script object that the function belongs to</param>
public sealed record AssetRequest(string[] names, LoadPanelType loadPanelType, int priority, object? callBack, object? luaThis = null);
