using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Which of the game's languages the player's machine speaks.</summary>
internal static class DeviceLanguage
{
    /// <summary>The device's language by the game's numbers: 1 simplified Chinese, 2 traditional Chinese, 4 any other.</summary>
    public static uint number
    {
        get
        {
            var parts = Device.Current.Language.Split('-', '_');
            if (parts[0] != "zh") return 4;
            if (parts.Contains("Hant")) return 2;
            if (parts.Contains("Hans")) return 1;
            return parts[^1] switch
            {
                "CN" or "SG" => 1,
                "TW" or "HK" or "MO" => 2,
                _ => 4,
            };
        }
    }
}
