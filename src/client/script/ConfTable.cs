using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Reads the scripts' configuration tables, each row into an object, in the table's own order. A missing table is
/// an error of its reader. A row that can't be read is logged with its table, key and what was expected, and left out.
/// </summary>
internal static class ConfTable
{
    /// <summary>A table whose rows are numbered.</summary>
    public static List<T> read<T>(string name, Func<int, LuaTable, T> create) => read(name, find(name), create);

    /// <param name="table">the table of this name, for those who have it from elsewhere</param>
    public static List<T> read<T>(string name, LuaTable table, Func<int, LuaTable, T> create)
    {
        var rows = new List<T>();
        foreach (var (key, value) in table)
            readRow(name, $"{key}", value, row => rows.Add(create(toId(key), row)));
        return rows;
    }

    /// <summary>A table whose rows lie in groups: the id is that of the group.</summary>
    public static List<T> readGroups<T>(string name, Func<int, LuaTable, T> create) => readGroups(name, find(name), create);

    public static List<T> readGroups<T>(string name, LuaTable table, Func<int, LuaTable, T> create)
    {
        var rows = new List<T>();
        foreach (var (key, value) in table)
        {
            readRow(name, $"{key}", value, group =>
            {
                var id = toId(key);
                foreach (var (number, row) in group)
                    readRow(name, $"{key}/{number}", row, cells => rows.Add(create(id, cells)));
            });
        }

        return rows;
    }

    /// <summary>A table whose rows have names.</summary>
    /// <param name="mayMiss">a missing table has no rows</param>
    public static List<T> readNamed<T>(string name, Func<string, LuaTable, T> create, bool mayMiss = false)
    {
        var rows = new List<T>();
        if (mayMiss && CsCallLua.getConfData(name) == null) return rows;

        foreach (var (key, value) in find(name))
            readRow(name, $"{key}", value, row => rows.Add(create($"{key}", row)));
        return rows;
    }

    private static LuaTable find(string name) =>
        CsCallLua.getConfData(name) ?? throw new ArgumentException($"Can not found {name} file.");

    private static int toId(object key) => Convert.ToInt32(key, CultureInfo.InvariantCulture);

    private static void readRow(string name, string key, object? value, Action<LuaTable> readCells)
    {
        try
        {
            readCells(value as LuaTable ?? throw new FormatException($"a table expected, found \"{value}\""));
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            Log.Error($"{name}, row {key}: {error.Message}");
        }
    }
}
