using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

// Reads cells of the scripts' tables. A cell is read by its text: the number 3 and the text "3" are both an integer,
// 2.5 is none. A missing cell or one that doesn't parse raises an error, so a row is read whole or not at all.
// Lists and vectors may be missing.
public static partial class SystemTools
{
    public static int toInt(LuaTable table, string key) => parse(table, key, parseInt);

    public static uint toUint(LuaTable table, string key) => parse(table, key, parseUint);

    public static long toLong(LuaTable table, string key) => parse(table, key, parseLong);

    public static float toFloat(LuaTable table, string key) => parse(table, key, parseFloat);

    public static string toString(LuaTable table, string key) => parse(table, key, text => text);

    /// <summary>True only for 1; a Lua "true" is not.</summary>
    public static bool toBool(LuaTable table, string key) => toString(table, key) == "1";

    // ---- Lists: none for a cell that is missing, no table or empty. Without a key the table is the list itself. ----

    public static int[]? toIntArray(LuaTable table, string? key) => toArray(table, key, parseInt);

    public static uint[]? toUintArray(LuaTable table, string? key) => toArray(table, key, parseUint);

    public static long[]? toLongArray(LuaTable table, string? key) => toArray(table, key, parseLong);

    public static float[]? toFloatArray(LuaTable table, string? key) => toArray(table, key, parseFloat);

    /// <summary>Also none when the first text is empty.</summary>
    public static string[]? toStringArray(LuaTable table, string? key) =>
        toArray(table, key, text => text) is { } texts && texts[0] != "" ? texts : null;

    /// <summary>The rows of a list; nothing for a missing one.</summary>
    internal static IEnumerable<LuaTable> toTables(LuaTable table, string key) => itemsOf(table, key)?.OfType<LuaTable>() ?? [];

    /// <summary>A list of lists of texts.</summary>
    public static string[][]? toStringArray2(LuaTable table, string? key)
    {
        if (itemsOf(table, key) is not { } items || textOf(items[0]) == "") return null;

        return Array.ConvertAll(items, item => item is LuaTable texts
            ? Array.ConvertAll(texts.Items(), textOf)
            : throw new FormatException($"{key}: a list of lists expected, found \"{textOf(item)}\""));
    }

    public static Vector2? toVector2(LuaTable table, string key) =>
        toVector(table, key, 2, "转换vector2错误，数组长度应该是2个") is [var x, var y] ? new Vector2(x, y) : null;

    public static Vector3? toVector3(LuaTable table, string key) =>
        toVector(table, key, 3, "转换vector3错误，数组长度应该是3个") is [var x, var y, var z] ? new Vector3(x, y, z) : null;

    public static Vector4? toVector4(LuaTable table, string key) =>
        toVector(table, key, 4, "转换vector4错误，数组长度应该是4个") is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null;

    // ---- How cells are read ----

    private static int parseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static uint parseUint(string text) => uint.Parse(text, CultureInfo.InvariantCulture);

    private static long parseLong(string text) => long.Parse(text, CultureInfo.InvariantCulture);

    private static float parseFloat(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    private static string textOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static T parse<T>(LuaTable table, string key, Func<string, T> parseText)
    {
        var value = table[key] ?? throw new FormatException($"{key}: missing");
        return parse(key, value, parseText);
    }

    private static T parse<T>(string? key, object? value, Func<string, T> parseText)
    {
        var text = textOf(value);
        try
        {
            return parseText(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new FormatException($"{key}: \"{text}\" is no {typeof(T).Name}", error);
        }
    }

    private static T[]? toArray<T>(LuaTable table, string? key, Func<string, T> parseText) =>
        itemsOf(table, key) is { } items ? Array.ConvertAll(items, item => parse(key, item, parseText)) : null;

    private static object?[]? itemsOf(LuaTable table, string? key)
    {
        var list = key == null ? table : table[key] as LuaTable;
        return list?.Items() is { Length: > 0 } items ? items : null;
    }

    private static float[]? toVector(LuaTable table, string key, int count, string problem)
    {
        var parts = toFloatArray(table, key);
        if (parts != null && parts.Length != count)
        {
            Engine.Log.Error(problem);
            return null;
        }

        return parts;
    }
}
