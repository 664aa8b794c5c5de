using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>A row of the table of sounds, as scenes without scripts know it.</summary>
public sealed record SoundData(
    uint id, string audioName, uint delayPlay = 0, uint loop = 0, uint delayLoopTime = 0, uint fadein = 0, uint chanel = 0, uint maxVolume = 0);

/// <summary>The table of sounds for scenes without scripts, from its file beside the program.</summary>
public sealed class TestConfigManager
{
    public Dictionary<string, SoundData>? soundDatas { get; } =
        LuaTableText.read<SoundData>(Device.Current.DataFolder + "/Config/Lua/Config/SoundConf.lua");

    public static string? loadLuaConfigFormatToJson(string filePath) => LuaTableText.loadLuaConfigFormatToJson(filePath);

    public SoundData? getSoundDataById(uint id) => soundDatas?.GetValueOrDefault(id.ToString(CultureInfo.InvariantCulture));
}
