using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

// Cells of the scripts' tables, read as LuaCells does: a row is read whole or not at all. Lists and vectors may be missing.
public static partial class SystemTools
{
    public static int toInt(LuaTable table, string key) => table.NumberAt<int>(key);

    public static uint toUint(LuaTable table, string key) => table.NumberAt<uint>(key);

    public static long toLong(LuaTable table, string key) => table.NumberAt<long>(key);

    public static float toFloat(LuaTable table, string key) => table.NumberAt<float>(key);

    public static string toString(LuaTable table, string key) => table.TextAt(key);

    /// <summary>True only for 1; a Lua "true" is not.</summary>
    public static bool toBool(LuaTable table, string key) => toString(table, key) == "1";

    // ---- Lists: none for a cell that is missing, no table or empty. Without a key the table is the list itself. ----

    public static int[]? toIntArray(LuaTable table, string? key) => table.NumbersAt<int>(key);

    public static uint[]? toUintArray(LuaTable table, string? key) => table.NumbersAt<uint>(key);

    public static long[]? toLongArray(LuaTable table, string? key) => table.NumbersAt<long>(key);

    public static float[]? toFloatArray(LuaTable table, string? key) => table.NumbersAt<float>(key);

    /// <summary>Also none when the first text is empty.</summary>
    public static string[]? toStringArray(LuaTable table, string? key) =>
        table.ItemsAt(key) is { } items && LuaCells.TextOf(items[0]) != "" ? Array.ConvertAll(items, LuaCells.TextOf) : null;

    /// <summary>The rows of a list; nothing for a missing one.</summary>
    internal static IEnumerable<LuaTable> toTables(LuaTable table, string key) => table.ItemsAt(key)?.OfType<LuaTable>() ?? [];

    /// <summary>A list of lists of texts.</summary>
    public static string[][]? toStringArray2(LuaTable table, string? key)
    {
        if (table.ItemsAt(key) is not { } items || LuaCells.TextOf(items[0]) == "") return null;

        return Array.ConvertAll(items, item => item is LuaTable texts
            ? Array.ConvertAll(texts.Items(), LuaCells.TextOf)
            : throw new FormatException($"{key}: a list of lists expected, found \"{LuaCells.TextOf(item)}\""));
    }

    public static Vector2? toVector2(LuaTable table, string key) =>
        toVector(table, key, 2, "转换vector2错误，数组长度应该是2个") is [var x, var y] ? new Vector2(x, y) : null;

    public static Vector3? toVector3(LuaTable table, string key) =>
        toVector(table, key, 3, "转换vector3错误，数组长度应该是3个") is [var x, var y, var z] ? new Vector3(x, y, z) : null;

    public static Vector4? toVector4(LuaTable table, string key) =>
        toVector(table, key, 4, "转换vector4错误，数组长度应该是4个") is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null;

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
