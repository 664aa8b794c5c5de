using System.Diagnostics.CodeAnalysis;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What both back ends of the asset manager do alike.</summary>
internal static class AssetTools
{
    public const string NoId = "资源id不能为空";
    public const string NoPath = "路径不能为空";

    /// <summary>Scripts may pass nil: that is reported with this text.</summary>
    public static bool isGiven([NotNullWhen(true)] string? name, string message)
    {
        if (name == null) Log.Error(message);
        return name != null;
    }

    /// <summary>Empties the table and gives the memory back at once. Templates only go when nobody uses them.</summary>
    public static void unloadAll(Dictionary<string, object?> assets)
    {
        foreach (var asset in assets.Values)
        {
            if (asset is not (null or Template)) Assets.Unload(asset);
        }

        assets.Clear();
        Assets.UnloadUnused();
    }
}
