using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Something that lies on a board until its owner picks it up.</summary>
[ScriptVisible]
public sealed class DropEquipData
{
    public uint mapId { get; set; }

    /// <summary>The cell.</summary>
    public uint pos { get; set; }

    public uint goodsType { get; set; }

    public uint goodsConfID { get; set; }

    public uint goodsNum { get; set; }

    public string ownerUserId { get; set; } = "";

    /// <summary>The server's id of this one thing.</summary>
    public uint svrID { get; set; }
}

/// <summary>What lies on the boards, in the order in which it fell.</summary>
public sealed class EquipDataManager
{
    private readonly List<DropEquipData> _dropEquips = [];

    public IReadOnlyList<DropEquipData> dropEquips => _dropEquips;

    public void AddEquip(DropEquipData equipData) => _dropEquips.Add(equipData);

    public void RemoveEquip(uint mapId, uint pos, string userId)
    {
        if (_dropEquips.Count == 0)
            Log.Error($"已经没有可捡的装备了,角色id：{userId}");
        else if (_dropEquips.RemoveAll(drop => drop.mapId == mapId && drop.pos == pos && drop.ownerUserId == userId) == 0)
            Log.Error($"掉落的装备列表里面没有这件装备:{pos}, 玩家id为:{userId}");
    }

    public DropEquipData? GetDropEquip(uint mapId, uint pos, string userId)
    {
        if (_dropEquips.Count == 0) Log.Error($"已经没有装备了,角色id：{userId}");
        return _dropEquips.Find(drop => drop.mapId == mapId && drop.pos == pos && drop.ownerUserId == userId);
    }

    public List<DropEquipData> GetDropEquipsByUserId(string? userId) => _dropEquips.FindAll(drop => drop.ownerUserId == userId);

    /// <summary>Any of the player's own.</summary>
    public DropEquipData? GetRandomDropEquipData()
    {
        var own = GetDropEquipsByUserId(GameCommon.instance.myUserData.uid);
        return own.Count > 0 ? own[Chance.Range(0, own.Count)] : null;
    }

    public void onExitCopyScene() => _dropEquips.Clear();
}
