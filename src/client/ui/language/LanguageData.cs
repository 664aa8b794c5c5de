using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of "LanguageConf": one text in all languages, in the order of their numbers.</summary>
public sealed record LanguageData(string id, string[] strArr)
{
    private static readonly string[] _columns = ["CN", "TW", "HK", "EN"];

    public LanguageData(string id, LuaTable row)
        : this(id, Array.ConvertAll(_columns, column => LanguageTables.unescape(SystemTools.toString(row, column))))
    {
    }
}
