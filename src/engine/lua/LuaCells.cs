using System.Globalization;
using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Reads cells of the scripts' tables. A cell is read by its text: the number 3 and the text "3" are both an integer,
/// 2.5 is none. A cell that is missing or doesn't parse is a <see cref="FormatException"/>.
/// </summary>
public static class LuaCells
{
    public static string TextAt(this LuaTable table, object key) => TextOf(Find(table, key));

    public static T NumberAt<T>(this LuaTable table, object key) where T : INumberBase<T> => Parse<T>(key, Find(table, key));

    /// <summary>The numbers of a list; none for a cell that is missing, no table or empty.</summary>
    /// <param name="key">without one the table is the list itself</param>
    public static T[]? NumbersAt<T>(this LuaTable table, object? key) where T : INumberBase<T> =>
        table.ItemsAt(key) is { } items ? Array.ConvertAll(items, item => Parse<T>(key, item)) : null;

    /// <inheritdoc cref="NumbersAt"/>
    public static object?[]? ItemsAt(this LuaTable table, object? key)
    {
        var list = key == null ? table : table[key] as LuaTable;
        return list?.Items() is { Length: > 0 } items ? items : null;
    }

    public static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static object Find(LuaTable table, object key) => table[key] ?? throw new FormatException($"{key}: missing");

    private static T Parse<T>(object? key, object? value) where T : INumberBase<T> =>
        T.TryParse(TextOf(value), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"{key}: \"{TextOf(value)}\" is no {typeof(T).Name}");
}
