using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Content.Build;

/// <summary>Makes the tables of texts that the program reads, out of the files of the languages.</summary>
internal sealed partial class TextTables : IDisposable
{
    // Lists of HeroKinds, and how the names of their kinds begin in the texts.
    private static readonly (string List, string Prefix)[] _kinds = [("races", "race_"), ("jobs", "job_")];

    private readonly IReadOnlyList<Language> _languages;
    private readonly LuaRuntime _lua;
    private readonly LuaTable _numbers;

    /// <param name="scripts">with the folders "texts" and "common", the tables</param>
    public TextTables(ScriptFiles scripts)
    {
        _languages = Language.readAll(scripts);
        _lua = new LuaRuntime(scripts);
        _numbers = Run("texts.numbers");
    }

    /// <summary>What the languages lack, and what they have for nothing.</summary>
    public IEnumerable<string> Faults => _languages.Where(language => language.canBeChosen).SelectMany(language => language.faults);

    /// <summary>The table "LanguageMenuConf": the languages by their numbers.</summary>
    public byte[] Menu => Table(_languages.Select(language =>
        $"{{ icon = {Quote(language.icon)}, describe = {Quote(language.name)}, prefix = {Quote(language.prefix)}, isActive = {(language.canBeChosen ? 1 : 0)} }}"));

    /// <summary>The table "LanguageConf": each text in the columns of the languages, which are called by their prefixes.</summary>
    public byte[] Texts
    {
        get
        {
            var columns = _languages.Select(language => (Name: language.prefix.ToUpperInvariant(), Texts: Fill(language))).ToList();
            return Table(columns[0].Texts.Keys.Order(StringComparer.Ordinal).Select(id =>
                $"{id} = {{ {string.Join(", ", columns.Select(column => $"{column.Name} = {Quote(column.Texts[id])}"))} }}"));
        }
    }

    public void Dispose() => _lua.Dispose();

    private static byte[] Table(IEnumerable<string> rows) => Encoding.UTF8.GetBytes("return {\n" + string.Concat(rows.Select(row => $"    {row},\n")) + "}\n");

    private static string Quote(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("\n", "\\n")}\"";

    [GeneratedRegex(@"\{([A-Za-z]\w*)( in words)?\}")]
    private static partial Regex Place();

    private LuaTable Run(string table) => (LuaTable)_lua.Run($"return require \"{table}\"", table)[0]!;

    /// <summary>All texts as the player reads them, but for what the game itself puts in. Those in groups are parts of others.</summary>
    private Dictionary<string, string> Fill(Language language)
    {
        var skills = Run("common.Heroes").Items().Cast<LuaTable>().ToDictionary(hero => $"hero_skill_{hero["id"]}", hero => (LuaTable)hero["skill"]!);
        var texts = language.texts.Where(text => !text.Key.Contains('.')).ToDictionary(text => text.Key, text =>
            Fill(language, text.Key, text.Value, name => skills.GetValueOrDefault(text.Key)?[name] ?? _numbers[name]));
        foreach (var (id, text) in FetterTexts(language)) texts.Add(id, text);
        return texts;
    }

    private static string Fill(Language language, string id, string text, Func<string, object?> find) => Place().Replace(text, place =>
    {
        var name = place.Groups[1].Value;
        var value = find(char.ToLowerInvariant(name[0]) + name[1..]) ?? throw new InvalidDataException($"texts/{language.prefix}.lua, {id}: there is no number {name}");
        var written = Convert.ToString(value, CultureInfo.InvariantCulture)!;
        if (place.Groups[2].Success) written = language.texts.GetValueOrDefault($"words.{written}", written);
        return char.IsUpper(name[0]) ? char.ToUpperInvariant(written[0]) + written[1..] : written;
    });

    /// <summary>What heroes of each race and job give each other, with the numbers and without.</summary>
    private IEnumerable<(string Id, string Text)> FetterTexts(Language language)
    {
        foreach (var (list, prefix) in _kinds)
        {
            foreach (var (key, value) in (LuaTable)Run("common.HeroKinds")[list]!)
            {
                var kind = (LuaTable)value!;
                var fetter = (LuaTable)kind["fetter"]!;
                var form = fetter["isForTeam"] is true ? "team" : "kind";
                var parts = new Dictionary<string, object>
                {
                    ["kind"] = language.texts[prefix + key],
                    ["value"] = language.texts[$"fetters.{fetter["value"]}"],
                    ["percents"] = string.Join('/', ((LuaTable)fetter["percents"]!).Items()),
                };
                yield return ($"fetter_{kind["id"]}", Fill(language, form, language.texts[$"fetters.{form}"], parts.GetValueOrDefault));
                yield return ($"fetter_gain_{kind["id"]}", Fill(language, form, language.texts[$"fetters.gain_{form}"], parts.GetValueOrDefault));
            }
        }
    }
}
