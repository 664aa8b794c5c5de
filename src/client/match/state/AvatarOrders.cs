using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// What the events tell the players' avatars, and of them.

public readonly record struct AvatarWalk(string uid, ConvertData way);

public readonly record struct AvatarTaunt(string uid, string targetUid);

/// <param name="arrives">on the board that is watched; else it leaves</param>
public readonly record struct AvatarJourney(string uid, bool arrives);

/// <summary>An avatar was hurt.</summary>
/// <param name="damages">All of this match, the latest first.</param>
public readonly record struct AvatarHurt(string uid, IReadOnlyList<uint> damages) : IToldAsList
{
    /// <summary>Before each damage stands the player, as a number.</summary>
    public List<object?> toList()
    {
        var player = long.Parse(uid, CultureInfo.InvariantCulture);
        return [.. damages.SelectMany(damage => new object[] { player, damage })];
    }
}

/// <summary>The winner's avatar strikes this one.</summary>
public readonly record struct AvatarBlow(string uid, uint damage)
{
    public static AvatarBlow from(LuaTable table) => new(SystemTools.toString(table, "hurter"), SystemTools.toUint(table, "hurtHp"));
}

/// <summary>A fight is lost: the winners strike the avatar of the loser.</summary>
/// <param name="result">0 when a copy of an army has lost: then nobody is struck.</param>
/// <param name="isRealPlayer">The winner is there.</param>
public readonly record struct LostFight(string uid, int result, uint damage, bool isRealPlayer)
{
    public static LostFight from(LuaTable table) => new(
        SystemTools.toString(table, "hurterId"), SystemTools.toInt(table, "result"), SystemTools.toUint(table, "roleHurtHP"), SystemTools.toBool(table, "realPlayer"));
}

/// <summary>A hero has struck an avatar.</summary>
[ScriptVisible]
public struct AttackRoleData
{
    public string uid;
    public uint roleHurt;
}
