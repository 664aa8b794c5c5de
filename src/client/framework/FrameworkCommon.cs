using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>Where assets come from.</summary>
public enum LoadType
{
    FromeResPath = 0,
    AbFromeLocal = 1,
    AbFromeRemote = 2,
    FromeResourcesPath = 3,
    FromeStreamingAssets = 4,
}

/// <summary>What the first scenes decide for the whole framework.</summary>
public static class FrameworkCommon
{
    static FrameworkCommon() => Singletons.OnReset(FirstValues.Of(typeof(FrameworkCommon)));

    public static LoadType loadType { get; set; }

    public static bool hotUpdate { get; set; }

    /// <summary>The folder that assets are read from.</summary>
    public static string targetPath { get; set; } = "";

    /// <summary>The login shows a list of servers from this machine instead of asking for one.</summary>
    public static bool isLocalServerGroup { get; set; }

    /// <summary>Loose assets take their time too, as packaged ones do.</summary>
    public static bool isEditorAsync { get; set; }

    /// <summary>Seconds that they take.</summary>
    public static float asyncTime { get; set; } = 0.1f;

    /// <summary>The object that carries the message box.</summary>
    public static SceneObject? messagePanel { get; set; }
}
