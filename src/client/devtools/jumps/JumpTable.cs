using System.Globalization;
using System.Text;
using System.Text.Json;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>The speeds of jumps by their distance, as a developer has tuned them. A file keeps them between two runs.</summary>
public sealed class JumpTable(string path)
{
    private const string ExportHeader = "id,距离,垂直速度,水平速度|id,distance,verticalSpeed,horizontalSpeed|int,float,float,float|CS,CS,CS,CS|";

    private readonly Dictionary<float, PointData> _PointDic = [];

    /// <summary>The longest first.</summary>
    private IEnumerable<PointData> _ResultList => _PointDic.Values.OrderByDescending(data => data.Distance);

    public bool Has(float distance) => _PointDic.ContainsKey(distance);

    /// <summary>Without a file the table is empty. Of two rows for one distance the later counts.</summary>
    public void ReadData()
    {
        if (!File.Exists(path)) return;
        try
        {
            // Who doesn't move ahead would never arrive.
            foreach (var data in JsonSerializer.Deserialize<PointData[]>(File.ReadAllText(path)) ?? [])
                if (data.HorizontalSpeed > 0) _PointDic[data.Distance] = data;
        }
        catch (JsonException error)
        {
            Log.Error($"{path}: {error.Message}");
        }
    }

    /// <summary>The row of the longest distance that is covered; for less than all of them the shortest. None in an empty table.</summary>
    public PointData? GetPointData(float distance) =>
        _ResultList.FirstOrDefault(data => data.Distance <= distance) ?? _ResultList.LastOrDefault();

    public void Set(PointData data) => _PointDic[data.Distance] = data;

    public void SaveData() => AtomicFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(_ResultList));

    /// <summary>As a sheet whose rows fit the table "JumpDataConfig".</summary>
    public void OutPutTxt(string file)
    {
        var text = new StringBuilder(ExportHeader.Replace("|", Environment.NewLine, StringComparison.Ordinal));
        var id = 0;
        foreach (var data in _ResultList.Reverse())
            text.Append(CultureInfo.InvariantCulture, $"{++id},{data.Distance},{data.VerticalSpeed},{data.HorizontalSpeed}\n");
        AtomicFile.Write(file, Encoding.UTF8.GetBytes(text.ToString()));
    }
}

/// <summary>How a role jumps over one distance.</summary>
/// <param name="VerticalSpeed">how high</param>
/// <param name="HorizontalSpeed">units a second</param>
public sealed record PointData(float Distance, float VerticalSpeed, float HorizontalSpeed);
