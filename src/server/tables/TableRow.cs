using System.Numerics;
using Orveline.Engine;

namespace Orveline.Server;

/// <summary>A row of a content table, or a table in one. A cell that is missing or can't be read is an error with its place.</summary>
/// <param name="Place">how messages call it</param>
internal readonly record struct TableRow(string Place, LuaTable Cells)
{
    public bool Has(object key) => Cells[key] != null;

    public bool IsTrue(string key) => Cells[key] is true;

    public string Text(object key) => Read(key, Cells.TextAt);

    public int Number(object key) => Read(key, Cells.NumberAt<int>);

    public int Number(object key, int otherwise) => Has(key) ? Number(key) : otherwise;

    public double Fraction(object key) => Read(key, Cells.NumberAt<double>);

    /// <summary>Milliseconds, of a cell in seconds; 0 if there is none.</summary>
    public int Time(object key) => Has(key) ? (int)Math.Round(1000 * Fraction(key)) : 0;

    /// <summary>A cell that names one of several things; the first of them if there is none.</summary>
    public T Choice<T>(string key) where T : struct, Enum
    {
        if (!Has(key)) return default;
        return Enum.TryParse<T>(Text(key), ignoreCase: true, out var choice) ? choice : throw Broken(key, string.Join(", ", Enum.GetNames<T>()));
    }

    public TableRow Row(object key) => Cells[key] is LuaTable row ? new($"{Place}, {key}", row) : throw Broken(key, "a table");

    /// <summary>The rows with their keys.</summary>
    public IEnumerable<(object Key, TableRow Row)> Rows()
    {
        var self = this;
        return Cells.Select(cell => (cell.Key, self.Row(cell.Key)));
    }

    public int[] Numbers(object key) => List<int>(key);

    public double[] Fractions(string key) => List<double>(key);

    private T[] List<T>(object key) where T : INumberBase<T>
    {
        if (Cells[key] is not LuaTable) throw Broken(key, "a table");
        return Read(key, Cells.NumbersAt<T>) ?? [];
    }

    private T Read<T>(object key, Func<object, T> cell)
    {
        try
        {
            return cell(key);
        }
        catch (FormatException error)
        {
            throw new InvalidDataException($"{Place}, {error.Message}");
        }
    }

    private InvalidDataException Broken(object key, string expected) => new($"{Place}, {key}: \"{Cells[key]}\", {expected} expected");
}
