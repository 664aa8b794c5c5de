using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One of the game's languages with its texts, as "content/texts" has them.</summary>
/// <param name="prefix">what the names of its file and its pictures begin with</param>
/// <param name="name">how it calls itself; empty for one that nobody can choose</param>
/// <param name="texts">by their ids, "fetters.kind" for one in a group; the English ones stand in for those that it lacks</param>
/// <param name="faults">texts that it lacks or that nobody knows</param>
public sealed record Language(
    int number, string prefix, string name, string icon, IReadOnlyDictionary<string, string> texts, IReadOnlyList<string> faults)
{
    private const string StandIn = "en";

    private static readonly Lazy<IReadOnlyList<Language>> _builtIn = new(() => readAll(new BuiltInScripts(typeof(Language).Assembly)));

    /// <summary>Those that came with the program, for as long as there is no other content.</summary>
    public static IReadOnlyList<Language> builtIn => _builtIn.Value;

    public bool canBeChosen => name != "";

    /// <param name="files">with the folder "texts"</param>
    public static IReadOnlyList<Language> readAll(ScriptFiles files)
    {
        using var lua = new LuaRuntime(files);
        var english = readTexts(lua, StandIn);
        var languages = run(lua, "languages").Items().Select(row => read(lua, (LuaTable)row!, english)).ToList();
        for (var i = 0; i < languages.Count; i++)
        {
            if (languages[i].number != i + 1) throw new FormatException($"texts/languages.lua, {languages[i].prefix}: number {i + 1} expected");
        }

        return languages;
    }

    private static Language read(LuaRuntime lua, LuaTable row, Dictionary<string, string> english)
    {
        var (prefix, name) = (cell("prefix"), cell("name"));
        var file = cell("texts") is { Length: > 0 } other ? other : prefix;
        var own = readTexts(lua, file);
        var texts = english.ToDictionary(text => text.Key, text => own.GetValueOrDefault(text.Key, text.Value));
        var icon = cell("icon") is { Length: > 0 } sign ? sign : StringInfo.GetNextTextElement(name);
        return new Language(Convert.ToInt32(row["number"], CultureInfo.InvariantCulture), prefix, name, icon, texts,
        [
            .. english.Keys.Except(own.Keys).Order(StringComparer.Ordinal).Select(id => $"texts/{file}.lua lacks {id}"),
            .. own.Keys.Except(english.Keys).Order(StringComparer.Ordinal).Select(id => $"texts/{file}.lua: {id} is no text of the game"),
        ]);

        string cell(string key) => row[key] as string ?? "";
    }

    private static Dictionary<string, string> readTexts(LuaRuntime lua, string file)
    {
        var texts = new Dictionary<string, string>();
        add("", run(lua, file));
        return texts;

        void add(string group, LuaTable table)
        {
            foreach (var (id, text) in table)
            {
                if (text is LuaTable inner) add($"{group}{id}.", inner);
                else texts.Add($"{group}{id}", Convert.ToString(text, CultureInfo.InvariantCulture)!);
            }
        }
    }

    private static LuaTable run(LuaRuntime lua, string file) => (LuaTable)lua.RunFile($"texts/{file}.lua")[0]!;
}
