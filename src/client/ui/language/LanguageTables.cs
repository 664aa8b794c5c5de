using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Reads the scripts' language tables. A row that can't be read is reported and left out.</summary>
internal static class LanguageTables
{
    private static readonly (string Escaped, string Plain)[] _escapes =
        [("&lt;", "<"), ("&gt;", ">"), ("&amp;", "&"), ("&apos;", "'"), ("&quot;", "\"")];

    public static Dictionary<int, LanguageMenu> readMenu() =>
        read("LanguageMenuConf", (key, row) => new LanguageMenu(Convert.ToInt32(key, CultureInfo.InvariantCulture), row), menu => menu.id);

    public static Dictionary<string, LanguageData> readTexts() =>
        read("LanguageConf", (key, row) => new LanguageData(key.ToString()!, row), text => text.id);

    public static string textOf(LuaTable row, string column) =>
        Convert.ToString(row[column] ?? throw new FormatException($"\"{column}\" is missing"), CultureInfo.InvariantCulture)!;

    public static string unescape(string text) =>
        _escapes.Aggregate(text, (result, escape) => result.Replace(escape.Escaped, escape.Plain, StringComparison.Ordinal));

    private static Dictionary<TKey, TRow> read<TKey, TRow>(string table, Func<object, LuaTable, TRow> readRow, Func<TRow, TKey> keyOf)
        where TKey : notnull
    {
        var rows = new Dictionary<TKey, TRow>();
        foreach (var (key, value) in CsCallLua.getConfData(table) ?? Enumerable.Empty<KeyValuePair<object, object?>>())
        {
            try
            {
                var row = readRow(key, value as LuaTable ?? throw new FormatException("a row expected"));
                rows[keyOf(row)] = row;
            }
            catch (FormatException error)
            {
                Log.Error($"{table}, row {key}: {error.Message}");
            }
        }

        return rows;
    }
}
