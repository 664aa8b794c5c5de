using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Reads the scripts' configuration tables. A row that can't be read is reported with its table and key.</summary>
internal static class ConfTable
{
    /// <summary>An object for each row, in the table's own order.</summary>
    public static IEnumerable<T> read<T>(string name, Func<int, LuaTable, T> create)
    {
        foreach (var (id, row) in rowsOf(name, getTable(name))) yield return readRow(name, id, row, create);
    }

    /// <summary>The same for a table whose rows lie in groups: the id is that of the group.</summary>
    public static IEnumerable<T> readGroups<T>(string name, Func<int, LuaTable, T> create)
    {
        foreach (var (id, group) in rowsOf(name, getTable(name)))
        {
            foreach (var (_, row) in rowsOf(name, group)) yield return readRow(name, id, row, create);
        }
    }

    private static LuaTable getTable(string name) =>
        CsCallLua.getConfData(name) ?? throw new ArgumentException($"Can not found {name} file.");

    private static IEnumerable<(int Id, LuaTable Row)> rowsOf(string name, LuaTable table)
    {
        foreach (var (key, value) in table)
        {
            if (value is not LuaTable row) throw new FormatException($"{name}, row {key}: a table expected, found \"{value}\"");
            yield return (Convert.ToInt32(key, CultureInfo.InvariantCulture), row);
        }
    }

    private static T readRow<T>(string name, int id, LuaTable row, Func<int, LuaTable, T> create)
    {
        try
        {
            return create(id, row);
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            throw new FormatException($"{name}, row {id}: {error.Message}", error);
        }
    }
}
