using Orveline.Engine;

namespace Orveline.Client;

// Records that the core hands to the scripts. What they mean is the scripts' business.

/// <summary>One role that went up a level with the others of its kind.</summary>
[ScriptVisible]
public readonly record struct MyRoleLevelUpResult(uint nStar, uint uidEntity);

[ScriptVisible]
public class AllRoleLevelUpResult
{
    public uint nStar;
    public string uidEntity = "";
    public string nPDBID = "";
}

/// <summary>Who plays whom in a round.</summary>
[ScriptVisible]
public class CS2Lua_MatchInfo
{
    public uint modeType;
    public string selfUid = "";
    public string hostUid = "";
    public string oppUid = "";
}

[ScriptVisible]
public class CS2Lua_RoundMatchInfo
{
    public CS2Lua_MatchInfo[] data = [];
}

/// <summary>One value of the scripts, as the developers' inspector shows it.</summary>
[ScriptVisible]
public class LuaValueInfo
{
    public string name = "";
    public string valueType = "";
    public string valueStr = "";
    public bool isValue;
}

public class SearchValueInfo
{
    public object? value;
    public string key = "";
    public LuaValueInfo? luaValueInfo;
}

/// <summary>How editing tools name a member of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumNameAttribute(string name) : Attribute
{
    public string name { get; } = name;
}
