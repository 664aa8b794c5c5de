namespace Orveline.Client;

/// <summary>Reads the scripts' language tables.</summary>
internal static class LanguageTables
{
    private static readonly (string Escaped, string Plain)[] _escapes =
        [("&lt;", "<"), ("&gt;", ">"), ("&amp;", "&"), ("&apos;", "'"), ("&quot;", "\"")];

    public static Dictionary<int, LanguageMenu> readMenu() =>
        ConfTable.read("LanguageMenuConf", (id, row) => new LanguageMenu(id, row)).ToDictionary(menu => menu.id);

    public static Dictionary<string, LanguageData> readTexts() =>
        ConfTable.readNamed("LanguageConf", (id, row) => new LanguageData(id, row)).ToDictionary(text => text.id);

    public static string unescape(string text) =>
        _escapes.Aggregate(text, (result, escape) => result.Replace(escape.Escaped, escape.Plain, StringComparison.Ordinal));
}
