using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of "LanguageMenuConf": a language that the player can choose.</summary>
/// <param name="id">the language's number</param>
/// <param name="prefix">what the names of its pictures begin with</param>
public sealed record LanguageMenu(int id, string icon, string describe, string prefix, string isActive)
{
    public LanguageMenu(int id, LuaTable row)
        : this(id, SystemTools.toString(row, "icon"), SystemTools.toString(row, "describe"), SystemTools.toString(row, "prefix"), SystemTools.toString(row, "isActive"))
    {
    }
}
