using Orveline.Client.Framework;
using Orveline.Engine;
using Offer = Protobuf.BattleRushBuy_GotoScenes;
using Outcome = Protobuf.BattleRushBuy_BidResult;

namespace Orveline.Client;

/// <summary>The heroes on offer in a bid round. There is one for the whole match; each offer takes the place of the last.</summary>
[ScriptVisible]
public sealed class BidRoundData
{
    public List<RushUserInfoData> userList { get; private set; } = [];

    /// <summary>In the order in which they stand on the stage.</summary>
    public List<RushRoleInfoData> roleList { get; private set; } = [];

    /// <summary>Those whom nobody wanted: they have left the stage.</summary>
    public HashSet<uint> goneIds { get; } = [];

    public uint scenesId { get; private set; }

    public string scenesResId { get; private set; } = "";

    /// <summary>For how many heroes a player may bid.</summary>
    public uint maxBidNum { get; private set; }

    public bool isUsing { get; private set; }

    public void update(Offer offer)
    {
        // New lists: whoever still shows the last offer keeps it.
        userList = [.. offer.UserList.Select(user => new RushUserInfoData(user))];
        roleList = [.. offer.RoleList.Select(role => new RushRoleInfoData(role))];
        goneIds.Clear();
        (scenesId, scenesResId, maxBidNum, isUsing) = (offer.ScenesID, offer.ScenesResID, offer.MaxBidNum, true);
    }

    public void destroy()
    {
        userList.Clear();
        roleList.Clear();
        (scenesId, scenesResId, maxBidNum, isUsing) = (0, "", 0, false);
    }
}

/// <summary>A hero on offer.</summary>
[ScriptVisible]
public sealed class RushRoleInfoData(Offer.Types.RushRoleInfo info)
{
    public uint serverId { get; } = info.SvrID;

    public uint configId { get; } = info.ConfID;

    public uint level { get; } = info.Star;

    public uint gridIndex { get; } = info.Pos;

    public uint minPrice { get; } = info.MinPrice;
}

/// <summary>A player who may bid.</summary>
[ScriptVisible]
public sealed class RushUserInfoData(Offer.Types.RushUserInfo info)
{
    public string userId { get; } = info.UserID;
}

/// <summary>What became of a hero on offer.</summary>
/// <param name="isPassBuy">Nobody bought it.</param>
/// <param name="rushBuyRoleId">Its id on the stage.</param>
/// <param name="userId">Who bought it.</param>
/// <param name="roleId">Its id among the buyer's heroes.</param>
/// <param name="area">Where it goes: 0 for nowhere.</param>
/// <param name="pos">The cell.</param>
[ScriptVisible]
public readonly record struct BidResultData(bool isPassBuy, uint rushBuyRoleId, string userId, uint roleId, uint area, int pos)
{
    public BidResultData(Outcome.Types.ResultRoleInfo info)
        : this(info.IsPassBuy, info.RushBuyRoleSvrID, info.MasterUserID, info.RoleSvrID, info.PosArea, info.PosGridIndex)
    {
    }
}

/// <summary>The player has bought a hero on offer.</summary>
public readonly record struct BoughtHero(uint hero) : IToldAsList
{
    public List<object?> toList() => [hero, true];
}
