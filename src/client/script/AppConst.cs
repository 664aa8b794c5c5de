using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Settings of the script host.</summary>
[ScriptVisible]
public static class AppConst
{
    public const int GameFrameRate = 30;

    static AppConst() => Singletons.OnReset(FirstValues.Of(typeof(AppConst)));

    /// <summary>Scripts are read from packages only, not from folders.</summary>
    public static bool LuaBundleMode { get; set; }
}
