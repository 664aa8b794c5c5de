using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of "LanguageConf": one text in all languages, in the order of their numbers.</summary>
public sealed record LanguageData(string id, string[] strArr)
{
    private static readonly string[] _columns = ["CN", "TW", "HK", "EN"];

    /// <summary>So many have a column in every table.</summary>
    public static int FirstLanguages => _columns.Length;

    /// <param name="others">columns of the languages after the first four</param>
    public LanguageData(string id, LuaTable row, params string[] others)
        : this(id, Array.ConvertAll([.. _columns, .. others], column => LanguageTables.unescape(SystemTools.toString(row, column))))
    {
    }
}
