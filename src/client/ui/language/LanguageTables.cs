/*
 * Turns the menu rows into languages by number, then uses that menu to pick the columns from which
 * each text row is built.
 */
namespace Orveline.Client;

/// <summary>Reads the scripts' language tables.</summary>
internal static class LanguageTables
{
    /// <summary>
    /// Order counts: "&amp;amp;" comes after "&amp;lt;", so "&amp;amp;lt;" ends as "&amp;lt;", not
    /// "&lt;".
    /// </summary>
    private static readonly (string Escaped, string Plain)[] _escapes =
        [("&lt;", "<"), ("&gt;", ">"), ("&amp;", "&"), ("&apos;", "'"), ("&quot;", "\"")];

    public static Dictionary<int, LanguageMenu> readMenu() =>
        ConfTable.read("LanguageMenuConf", (id, row) => new LanguageMenu(id, row)).ToDictionary(menu => menu.id);

    /// <param name="menu">a language's column is called by its prefix</param>
    public static Dictionary<string, LanguageData> readTexts(Dictionary<int, LanguageMenu> menu)
    {
        // Sorted because a text is looked up at language number minus one: 5 must land at index 4,
        // so numbers may have no gaps.
        string[] others = [.. menu.Values.Where(language => language.id > LanguageData.FirstLanguages)
            .OrderBy(language => language.id).Select(language => language.prefix.ToUpperInvariant())];
        // A repeated id throws here.
        return ConfTable.readNamed("LanguageConf", (id, row) => new LanguageData(id, row, others)).ToDictionary(text => text.id);
    }

    public static string unescape(string text) =>
        _escapes.Aggregate(text, (result, escape) => result.Replace(escape.Escaped, escape.Plain, StringComparison.Ordinal));
}
