using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

// Turns a posted row into a table of the scripts, which is what the game's rows are read from. Whatever was posted only ever
// becomes data in it.
public sealed partial class HttpListen
{
    /// <summary>Makes the posted row a table of the scripts, and lets the game's row read it.</summary>
    public static void serializeByTable<T>(T row, JsonObject body) where T : class
    {
        var chunk = convertJsonToLua(body, out var tableName);
        var lua = GameCommon.instance.luaMgr!.lua!;
        lua.Run(chunk, tableName);
        var table = (LuaTable)lua[tableName]!;
        switch (row)
        {
            case EffectData effect:
                effect.reset(table);
                EffectManager.instance.destroyIdleEffects(effect.id);
                break;
            case RoleData role: role.resetData(HandleConfigJsonData.readInt(body, "id"), table); break;
            case RoleLevelData level: level.reset(table); break;
            case SkillData skill: skill.reset(table); break;
            case RoleBaseAiData ai: ai.reset(table); break;
            case BuffData buff: buff.reset(table); break;
            case TriggerData trigger: trigger.reset(table); break;
        }
    }

    /// <summary>Copies what was posted into the properties of the same names, of any object. Others than the known types stay as they are.</summary>
    public static void serialize<T>(T row, JsonObject body) where T : class
    {
        foreach (var property in row.GetType().GetProperties().Where(property => property.SetMethod is { IsPublic: true }))
        {
            if (!body.TryGetPropertyValue(property.Name, out var member)) continue;

            Log.Info($"type =====  {property.PropertyType}");
            if (toValue(property.PropertyType, member) is { } value) property.SetValue(row, value);
            else Log.Info($"unmatch type =====  {property.PropertyType}");
        }
    }

    /// <summary>Whether the type or one of those below it has this name.</summary>
    public static bool IsType(Type? type, string typeName) => type != null && (type.Name == typeName || IsType(type.BaseType, typeName));

    private static object? toValue(Type type, JsonNode? member)
    {
        var text = member is JsonArray ? "" : member?.ToString() ?? "";
        if (IsType(type, nameof(String))) return text;
        if (IsType(type, nameof(Boolean))) return uint.TryParse(text, CultureInfo.InvariantCulture, out var flag) && flag == 1;
        if (IsType(type, nameof(Int32))) return int.Parse(text, CultureInfo.InvariantCulture);
        if (IsType(type, nameof(UInt32))) return uint.Parse(text, CultureInfo.InvariantCulture);
        if (IsType(type, nameof(Single))) return float.Parse(text, CultureInfo.InvariantCulture);
        if (IsType(type, nameof(Double))) return double.Parse(text, CultureInfo.InvariantCulture);

        if (member is not JsonArray items) return null;
        if (type == typeof(int[])) return items.Select(item => int.Parse($"{item}", CultureInfo.InvariantCulture)).ToArray();
        if (type == typeof(uint[])) return items.Select(item => uint.Parse($"{item}", CultureInfo.InvariantCulture)).ToArray();
        if (type != typeof(Vector3?) || items.Count < 3) return null;
        return new Vector3((float)toNumber(items[0]!), (float)toNumber(items[1]!), (float)toNumber(items[2]!));
    }

    /// <summary>The script that makes the row a global table. Takes "sheet" out of the row, which names the table.</summary>
    public static string convertJsonToLua(JsonObject body, out string tableName)
    {
        tableName = (string?)body["sheet"] + "_t";
        body.Remove("sheet");

        var cells = from cell in body
                    let value = toCell(cell.Value)
                    where value != null
                    select $"[{quote(cell.Key)}]={value}";
        return $"_G[{quote(tableName)}]={{{string.Join(',', cells)}}}";
    }

    /// <summary>None for what no cell holds, as a flag.</summary>
    private static string? toCell(JsonNode? value) => value?.GetValueKind() switch
    {
        null => "0",
        JsonValueKind.Array => value.AsArray() is { Count: > 0 } items ? toList(items) : null,
        JsonValueKind.String => quote((string)value!),
        JsonValueKind.Number when isWhole(value) => toText(int.Parse(value.ToJsonString(), CultureInfo.InvariantCulture)),
        JsonValueKind.Number => toText((float)toNumber(value), "G7"),
        _ => null,
    };

    private static string toList(JsonArray items) => $"{{{string.Join(',', items.Select(toItem))}}}";

    private static string toItem(JsonNode? item) => item?.GetValueKind() switch
    {
        JsonValueKind.Array => toList(item.AsArray()),
        JsonValueKind.String => quote((string)item!),
        JsonValueKind.Number => isWhole(item) ? item.ToJsonString() : toText(toNumber(item), "G15"),
        _ => throw new JsonException($"{item?.ToJsonString() ?? "null"} in a list: texts, numbers and lists expected"),
    };

    private static bool isWhole(JsonNode number) => !number.ToJsonString().AsSpan().ContainsAny(".eE");

    private static double toNumber(JsonNode number)
    {
        var value = double.Parse(number.ToJsonString(), CultureInfo.InvariantCulture);
        return float.IsFinite((float)value) ? value : throw new OverflowException($"{number.ToJsonString()} is too large");
    }

    private static string toText(IFormattable number, string? format = null) => number.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Byte by byte, so that no text can end its own quotes.</summary>
    private static string quote(string text)
    {
        var quoted = new StringBuilder("\"");
        foreach (var letter in Encoding.UTF8.GetBytes(text))
        {
            if (char.IsAsciiLetterOrDigit((char)letter)) quoted.Append((char)letter);
            else quoted.Append(CultureInfo.InvariantCulture, $"\\{letter:000}");
        }

        return quoted.Append('"').ToString();
    }
}
