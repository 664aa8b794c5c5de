using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of "GroupBuffConf" or "GroupTechConf": the fetter of a race or job, whose id it has.</summary>
public sealed class GroupBuffData(int id, LuaTable data)
{
    public int id { get; } = id;

    /// <summary>How many roles each level of the fetter needs.</summary>
    public int[]? upStarNumNeed { get; } = SystemTools.toIntArray(data, "upStarNumNeed");

    public int[]? lv1TargetType { get; } = SystemTools.toIntArray(data, "lv1TargetType");

    public int[]? lv2TargetType { get; } = SystemTools.toIntArray(data, "lv2TargetType");

    public int[]? lv3TargetType { get; } = SystemTools.toIntArray(data, "lv3TargetType");

    public string icon { get; } = SystemTools.toString(data, "icon");
}

/// <summary>The two tables of fetters, and which fetters the scripts have reported in this fight.</summary>
public sealed class GroupBuffDataManager
{
    private const int TechnologyMode = 20001;

    private readonly Dictionary<int, GroupBuffData> _buffDatas = read("GroupBuffConf");
    private readonly Dictionary<int, GroupBuffData> _tecBuffDatas = read("GroupTechConf");
    private readonly List<uint> _currentFetterDatas = [];

    /// <summary>The fetter as it is in the current play mode.</summary>
    public GroupBuffData? getGroupBuffById(int buffId)
    {
        var isTechnology = CsCallLua.GetCurrentGameMode() is { } mode && SystemTools.toInt(mode, "gameMode") == TechnologyMode;
        return (isTechnology ? _tecBuffDatas : _buffDatas).GetValueOrDefault(buffId);
    }

    public void setCurrentFetter(uint id)
    {
        if (!checkFetterIsActive(id)) _currentFetterDatas.Add(id);
    }

    public bool checkFetterIsActive(uint id) => _currentFetterDatas.Contains(id);

    public void onExitCopyScene() => _currentFetterDatas.Clear();

    private static Dictionary<int, GroupBuffData> read(string table) =>
        ConfTable.read(table, (id, row) => new GroupBuffData(id, row)).ToDictionary(data => data.id);
}
