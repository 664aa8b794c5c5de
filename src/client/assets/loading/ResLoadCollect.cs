using System.Globalization;
using System.Text;

namespace Orveline.Client;

/// <summary>Remembers every bundle file that was loaded and its size, for those who look after the memory.</summary>
public static class ResLoadCollect
{
    private const float Megabyte = 1024 * 1024;

    static ResLoadCollect() => Framework.Singletons.OnReset(collectLog.Clear);

    public static List<LoadInfo> collectLog { get; } = [];

    public static void Record(string path)
    {
        if (collectLog.Exists(info => info.name == path)) return;
        collectLog.Add(new LoadInfo(path, MathF.Round(new FileInfo(path).Length / Megabyte, 3)));
    }

    /// <summary>Writes the list to a file, and marks where the sizes reach the limit (megabytes).</summary>
    public static void LogRecord(string filePath, float limit)
    {
        var text = new StringBuilder();
        var total = 0f;
        var isOver = false;
        for (var i = 0; i < collectLog.Count; i++)
        {
            var info = collectLog[i];
            total += info.size;
            text.Append(CultureInfo.InvariantCulture, $"{i + 1}--------名称: {info.name}--------大小: {info.size}M\n");
            if (isOver || total < limit) continue;
            isOver = true;
            text.Append(CultureInfo.InvariantCulture, $"\n=================加载资源总大小{total}M,已达到上限值{limit}M==================\n\n");
        }

        text.Append(isOver
            ? "资源加载信息输出完毕,总大小为==================="
            : string.Create(CultureInfo.InvariantCulture, $"资源加载信息输出完毕,未达到上限值==================={limit}M\n资源总大小为==================="));
        text.Append(CultureInfo.InvariantCulture, $"{total}M");
        File.WriteAllText(filePath, text.ToString());
    }

    /// <param name="name">the bundle's file</param>
    /// <param name="size">its size in megabytes</param>
    public sealed record LoadInfo(string name, float size);
}
