namespace Orveline.Client;

/// <summary>
/// Services that the address file doesn't know: their addresses stand in the packaged configuration, and what
/// must stay secret in the environment. Whatever isn't set is empty.
/// </summary>
internal static class ServiceSettings
{
    public static string AccountService => read("accountService");

    public static string RealNameService => read("realNameService");

    public static string RealNameCode => Environment.GetEnvironmentVariable("ORVELINE_REAL_NAME_CODE") ?? "";

    /// <summary>The club that every player belongs to, as channels are told.</summary>
    public static string ClubName => read("clubName");

    /// <summary>The game's page in the shop of a channel.</summary>
    public static string StorePage(int channel) => read($"storePage{channel}");

    private static string read(string key) => GameCommon.decodeConfig().GetValueOrDefault(key, "");
}
