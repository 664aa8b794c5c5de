/*
 * Checks the texts of the game in three ways: the languages against each other, the ids in the
 * templates against the first language, and a made-up language against the tables built from it.
 * Content gathers the Lua files of the repository, with some replaced or added in memory, and
 * TextTables turns them into a menu and rows of texts, which Read runs as Lua.
 */
using System.Text;
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Content.Build;
using Orveline.Engine;

namespace Orveline.Content.Tests.Build;

public class TextTests
{
    [Fact]
    public void EveryLanguageHasEveryText()
    {
        using var texts = new TextTables(Content());
        // Comparing the joined faults with "" makes a failure show them all.
        Assert.Equal("", string.Join('\n', texts.Faults));
    }

    [Fact]
    public void EveryTextThatATemplateShowsExists()
    {
        // The first language is enough here, because the test above holds the others to the same
        // texts.
        var known = Language.readAll(Content())[0].texts;
        var shown = Directory.GetFiles(BuiltContent.Source, "*.json", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/.built/"))
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), "\"sId\": \"(\\w+)\"").Select(id => (File: Path.GetFileName(file), Id: id.Groups[1].Value)))
            .ToList();

        // If the pattern no longer fitted the templates, the next check would pass with nothing to
        // look at.
        Assert.NotEmpty(shown);
        Assert.DoesNotContain(shown, text => !known.ContainsKey(text.Id));
    }

    [Fact]
    public void ALanguageIsAFileAndALine()
    {
        const string file = """
            return {
                login_start = "Úteinset",
                store_refresh_help = "{Cards in words} \"nije\"\nfoar {0}, op {tables in words} tafels.",
                hero_skill_10001 = "{stun}",
                begjinne = "",
                words = { [6] = "seis", [4] = "fjouwer" },
            }
            """;
        var number = Language.readAll(Content()).Count + 1;
        // The list of languages loses its closing brace, gets one more entry and is closed again,
        // so its file must end with that brace. The rules are changed to 6 cards and 2.25 s of
        // stun to show that the numbers come from the tables: {Cards in words} must become "Seis",
        // with a capital, while the 4 tables left unchanged give "fjouwer". {0} must stay for the
        // game to fill.
        using var texts = new TextTables(Content(
            ("texts/fy.lua", file),
            ("texts/languages.lua", Source("texts/languages.lua").TrimEnd()[..^1] + $"{{ number = {number}, prefix = \"fy\", name = \"Frysk\" }} }}"),
            ("common/MatchRules.lua", Source("tables/MatchRules.lua").Replace("cards = 5", "cards = 6")),
            ("common/Heroes.lua", Source("tables/Heroes.lua").Replace("stun = 1.5", "stun = 2.25"))));
        using var lua = new LuaRuntime();
        var (menu, rows) = (Read(lua, texts.Menu), Read(lua, texts.Texts));

        Assert.Equal(("Frysk", "F", 1L), (Cell(menu, (long)number, "describe"), Cell(menu, (long)number, "icon"), Cell(menu, (long)number, "isActive")));
        Assert.Equal(("Úteinset", "Start"), (Cell(rows, "login_start", "FY"), Cell(rows, "login_start", "EN")));
        Assert.Equal("Seis \"nije\"\nfoar {0}, op fjouwer tafels.", Cell(rows, "store_refresh_help", "FY"));
        Assert.Equal("2.25", Cell(rows, "hero_skill_10001", "FY"));

        // English stands in for the others.
        Assert.Equal("Quit game", Cell(rows, "quit", "FY"));
        Assert.Contains("texts/fy.lua lacks quit", texts.Faults);
        Assert.Contains("texts/fy.lua: begjinne is no text of the game", texts.Faults);
    }

    /// <summary>The languages and tables of this repository, but for some files.</summary>
    private static ContentScripts Content(params (string Name, string Text)[] others)
    {
        // A changed file must bear the name that its original gets below, with "common/" for the
        // folder "tables"; under another name it would be an addition, not a replacement.
        var (changed, files) = (new ContentFiles(), new ContentFiles());
        foreach (var (name, text) in others) changed.Add(name, Encoding.UTF8.GetBytes(text));
        files.Read(Path.Combine(BuiltContent.Source, "texts"), "texts/");
        files.Read(Path.Combine(BuiltContent.Source, "tables"), "common/");
        return new ContentScripts(changed, files);
    }

    private static string Source(string file) => File.ReadAllText(Path.Combine(BuiltContent.Source, file));

    private static LuaTable Read(LuaRuntime lua, byte[] table) => (LuaTable)lua.Run(Encoding.UTF8.GetString(table), "table")[0]!;

    /// <summary>
    /// A row that doesn't exist fails here with an exception, not with null.
    /// </summary>
    private static object? Cell(LuaTable table, object row, string column) => ((LuaTable)table[row]!)[column];
}
