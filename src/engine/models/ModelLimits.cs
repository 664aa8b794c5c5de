using System.Buffers.Binary;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// Looks through the description of a model file before it is read. A few words in it can ask for more memory than
/// there is, or for nodes so deep within each other that reading them ends the program.
/// </summary>
internal static class ModelLimits
{
    private const int MostValuesWithoutData = 1_000_000;
    private const int MostDepth = 200;

    internal static void Check(ReadOnlyMemory<byte> file)
    {
        const int LengthAt = 12, TextAt = 20;
        if (file.Length < TextAt) return;

        var length = BinaryPrimitives.ReadUInt32LittleEndian(file.Span[LengthAt..]);
        using var json = JsonDocument.Parse(file.Slice(TextAt, (int)Math.Min(length, file.Length - TextAt)));
        CheckValues(json.RootElement);
        CheckNodes(json.RootElement);
    }

    /// <summary>Values that have no bytes in the file count as zeros, as many as it says.</summary>
    private static void CheckValues(JsonElement json)
    {
        var count = 0L;
        foreach (var values in ItemsOf(json, "accessors"))
        {
            if (!values.TryGetProperty("bufferView", out _)) count += values.GetProperty("count").GetInt32();
        }

        if (count > MostValuesWithoutData) throw new InvalidDataException($"{count} values without data, at most {MostValuesWithoutData} allowed");
    }

    private static void CheckNodes(JsonElement json)
    {
        var parents = new Dictionary<int, int>();
        var node = 0;
        foreach (var item in ItemsOf(json, "nodes"))
        {
            foreach (var child in ItemsOf(item, "children"))
            {
                if (!parents.TryAdd(child.GetInt32(), node)) throw new InvalidDataException($"node {child} hangs below two others");
            }

            node++;
        }

        for (var i = 0; i < node; i++)
        {
            var depth = 0;
            for (var at = i; parents.TryGetValue(at, out var parent); at = parent)
            {
                if (++depth > MostDepth) throw new InvalidDataException($"more than {MostDepth} nodes within each other");
            }
        }
    }

    private static IEnumerable<JsonElement> ItemsOf(JsonElement json, string name) =>
        json.TryGetProperty(name, out var items) ? items.EnumerateArray() : [];
}
