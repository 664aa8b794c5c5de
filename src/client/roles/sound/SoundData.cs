using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Kinds of sound: each has its volume in the player's settings.</summary>
public enum EAudioType
{
    GAME_MUSIC = 1,
    SOUND_EFFECT = 2,
    ROLE_SOUND = 3,
}

/// <summary>A row of the table "SoundConf". The table's times are milliseconds; here they are whole seconds.</summary>
public sealed class SoundData(LuaTable row)
{
    private const uint OverlappingChannel = 3;

    public uint id { get; } = SystemTools.toUint(row, "id");

    public EAudioType soundType { get; } = (EAudioType)SystemTools.toInt(row, "type");

    public uint delayPlay { get; } = SystemTools.toUint(row, "delayPlay") / 1000;

    /// <summary>0 plays once, a negative value repeats without end, a positive one repeats with pauses for so long.</summary>
    public int lifeTime { get; } = toLifeTime(SystemTools.toInt(row, "lifeTime"));

    /// <summary>The pause between repeats.</summary>
    public uint delayLoopTime { get; } = SystemTools.toUint(row, "delayLoopTime") / 1000;

    /// <summary>1 rises from silence.</summary>
    public uint fadein { get; } = SystemTools.toUint(row, "fadein");

    public uint chanelNum { get; } = SystemTools.toUint(row, "chanel");

    /// <summary>From 0 to 1.</summary>
    public float maxVolume { get; } = SystemTools.toFloat(row, "maxVolume") / 100;

    /// <summary>Resource id of the clip.</summary>
    public string audioName { get; } = SystemTools.toString(row, "audioName");

    /// <summary>
    /// Whether pitch and volume differ a little each time, as real knocks do. The column may be missing;
    /// sounds that are tuned to the music must not have it.
    /// </summary>
    public bool varies { get; } = row["vary"] != null && SystemTools.toBool(row, "vary");

    /// <summary>Whether the next sound of the channel takes this one's place.</summary>
    public bool canCover => chanelNum != OverlappingChannel;

    private static int toLifeTime(int milliseconds) => milliseconds > 0 ? milliseconds / 1000 : milliseconds;
}

/// <summary>A row of the table "SoundTypeConf": the sound of a kind of button.</summary>
public sealed class SoundTypeData(LuaTable row)
{
    public uint type { get; } = SystemTools.toUint(row, "type");

    public uint id { get; } = SystemTools.toUint(row, "id");
}

/// <summary>The two sound tables, read from the scripts once.</summary>
public sealed class SoundDataManager
{
    private readonly Dictionary<uint, SoundData> _soundDatas;
    private readonly Dictionary<uint, SoundTypeData> _soundTypeDatas;

    public SoundDataManager()
    {
        _soundDatas = ConfTable.read("SoundConf", (_, row) => new SoundData(row)).ToDictionary(data => data.id);
        _soundTypeDatas = ConfTable.read("SoundTypeConf", (_, row) => new SoundTypeData(row)).ToDictionary(data => data.type);
    }

    public SoundData? getSoundData(uint id) => _soundDatas.GetValueOrDefault(id);

    public SoundTypeData? getSoundTypeData(uint type) => _soundTypeDatas.GetValueOrDefault(type);

    public void destory()
    {
        _soundDatas.Clear();
    }
}
