/*
 * Compares names in the text of the scripts with what a started game, its tables and the client
 * really have. ScriptSource gives the quoted texts and the code without them, ScriptGlobals the
 * globals; the tests look these up in the running Lua by IsThere, or in sets of keys taken from
 * the tables. Faults are gathered with their places and reported together by AssertNone. Most
 * tests first assert that something well known was found, since an empty search would otherwise
 * pass.
 */
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

/// <summary>Reads the scripts for names that lead nowhere: a player would meet them only where the line runs.</summary>
public sealed class ScriptTests : IDisposable
{
    /// <summary>
    /// Events that only one side knows, by the reason. Who joins one takes it off the list. Questions, which begin with "get",
    /// needn't be asked.
    /// </summary>
    private static readonly Dictionary<string, string> _unjoined = new()
    {
        ["steps and help that our guided match doesn't have"] =
            "guideCSBattleTreasureBoxPickup guideCSBattleActionSellRole displayGridEffect updateGuidePanel guideDragRoleUpResult "
            + "guideUpgradeRoleResult guideNotifyWaitRoleChangeGrideIndex guideSCBattleActionDownRole guideSCBattleActionSwapPlace "
            + "guideSCBattleActionSellRoleRes guideBattleAddEffect guideRayCast guidePanelOpened guideSCGetRoundPlayerProp guideSCRoundKnockOut "
            + "guidePlayAutoMove",
        ["our panels see it themselves, or hear the same by another event"] =
            "updateProp onDragShowEffect changeSceneResetScene roleChangePosition cs2LuaShowEffect onRayCastReset removeRoleFromScene fightStart "
            + "roleCancelClick bidGetResult bidRoundGetData setServiceTime awake",
        ["what our rules don't have: technologies, heroes raised by hand, watching on after the match"] =
            "technologyFlyByRole autoLevelUpReqError lua2CsBattleFetterListChanged enterResultWaitingScene",
        ["lists, fields and buttons that none of our panels has"] = "optionChosen textWritten csOpenPanelById",
        ["services and stores that aren't here"] =
            "requestServerGroup requestServerGroupResult onlySdkLogin sdkLogout quickSdkLogout settingClickExitLogin requestAuthentication "
            + "requestAuthenticationResult rerequestUploadStatistics onUserEarnReward checkSubpackDown",
        ["ways to steer the program that our scripts have no use for"] =
            "recoveryAllBlood openOrCloseRay playAnimeSound stopAnimeSound stopSoundById stopSoundByType stopAllCurrentSound gameMuteOn "
            + "gameMuteOff gmDisconnect gmReconnect",
    };

    private readonly HeadlessGame _game = BuiltContent.StartGame();
    private readonly LuaFunction _load;

    public ScriptTests()
    {
        BuiltContent.LoadMain(_game);
        // Lua's load compiles the text "return load(...)" into a function, and that function is
        // kept: called with a text, it returns the text compiled. IsThere builds on it.
        _load = (LuaFunction)GameCommon.instance.luaMgr!.CallFunction("load", "return load(...)")![0]!;
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EveryGlobalIsDefined()
    {
        var scripts = ScriptSource.All.Select(script => (script.Name, Globals: ScriptGlobals.Of(script))).ToList();
        Assert.Contains(scripts, script => script.Globals.Defined.Contains("Match"));

        // Names are looked up in the running game, not in the other scripts' Defined, so globals
        // that Lua or the program provides count too.
        AssertNone(scripts.SelectMany(script => script.Globals.Read.Where(name => !IsThere($"_G['{name}']")).Select(name => $"{script.Name}: {name} is nowhere")));
        // A write inside a function is a fault even if the global exists.
        AssertNone(scripts.SelectMany(script => script.Globals.WrittenLater.Select(name => $"{script.Name}: {name} lacks its \"local\"")));
    }

    [Fact]
    public void EveryFunctionOfAnotherScriptOrOfTheProgramExists()
    {
        // The owner must begin with a capital and stand first: "Texts.of(" gives Texts and of,
        // while "self.Texts.of(" gives nothing. A brace counts as a call as well, for Lua allows a
        // single table as argument without parentheses. Code is as long as Text, so the index
        // found in one gives the right line in the other.
        var calls = ScriptSource.All.SelectMany(script => Regex.Matches(script.Code, @"(?<![\w.:])([A-Z]\w*)[.:](\w+) ?[({]").Select(call =>
            (Owner: call.Groups[1].Value, Name: call.Groups[2].Value, Place: script.PlaceOf(call.Index)))).ToList();

        Assert.Contains(calls, call => call is { Owner: "LuaCallCS", Name: "dispatchEventToCs" });
        // Locals may have a capital too.
        AssertNone(calls.Where(call => IsThere($"_G['{call.Owner}']") && !IsThere($"{call.Owner}['{call.Name}']"))
            .Select(call => $"{call.Place}: {call.Owner} has no {call.Name}"));
    }

    [Fact]
    public void EveryEventIsToldAndHeard()
    {
        var (program, texts) = (new ClientEvents(), ScriptSource.All.SelectMany(script => script.Texts).ToList());
        // These dictionaries lead from an event's name to the first place where it stands, which
        // the message then shows.
        var raised = PlacesOf(text => text.Callee == "Events.raise");
        var toldToProgram = PlacesOf(text => text.Callee is "LuaCallCS.dispatchEventToCs" or "tell");
        var heard = PlacesOf(text => text.Callee == "Events.add" || text.Callee.EndsWith(":onEvent"));
        // In a list or a constant, for a call with a variable.
        var named = PlacesOf(text => text.Callee == "");
        Assert.True(heard.Count > 40 && program.Heard.Count > 100 && program.ToldToScripts.Count > 40);

        // Each line takes the names of its first dictionary that are in none of the others. Names
        // found without a callee may be used either way, so they excuse a script's event on both
        // sides.
        var alone = Lacking("is heard and never told", heard, raised, named, program.ToldToScripts)
            .Concat(Lacking("is told and never heard", raised, heard, named))
            .Concat(Lacking("is told to the program, which doesn't hear it", toldToProgram, program.Heard))
            .Concat(Lacking("is told to the scripts, and nobody hears it", program.ToldToScripts, heard, named, program.Heard))
            .Concat(Lacking("is heard by the program and never told", program.Heard, program.Told, toldToProgram))
            .Where(lack => !lack.Name.StartsWith("get")).ToList();

        var known = _unjoined.Values.SelectMany(names => names.Split(' ')).ToHashSet();
        AssertNone(alone.Where(lack => !known.Contains(lack.Name)).Select(lack => $"\"{lack.Name}\" {lack.What}"));
        // The list must not grow stale: a name on it that is no longer alone fails the test too.
        AssertNone(known.Except(alone.Select(lack => lack.Name)).Select(name => $"\"{name}\" is joined by now: take it off the list"));

        Dictionary<string, string> PlacesOf(Func<QuotedText, bool> isMeant) =>
            texts.Where(isMeant).GroupBy(text => text.Text).ToDictionary(same => same.Key, same => same.First().Place);
    }

    /// <summary>
    /// A text is only judged if its first word is that of a known key, so ordinary words pass; what
    /// goes to Texts.of is judged regardless. A text that is continued by ".." or ends in "-", "_"
    /// or "/" needs just some key that begins with it, any other the whole key. One without a
    /// callee may also be the end of a key, after a "_".
    /// </summary>
    [Fact]
    public void EveryTextPictureAndMessageExists()
    {
        var texts = KeysOf("LanguageConf");
        var resources = KeysOf("ResPath");
        // The fields are read without an object, as static ones can be; those that hold no string
        // fall away.
        var routes = typeof(MessageType).GetFields().Select(field => field.GetValue(null) as string).OfType<string>().ToHashSet();
        var (textWords, folders, modules) = (WordsOf(texts, '_'), WordsOf(resources, '/'), WordsOf(routes, '/'));
        Assert.True(textWords.Contains("match") && folders.Contains("pictures") && modules.Contains("Fight"));

        // Nodes are found by their paths, and sounds have names of their own.
        AssertNone(ScriptSource.All.SelectMany(script => script.Texts)
            .Where(text => !text.EndsOther && text.Text != "" && !text.Callee.EndsWith(":Child") && text.Callee != "Sound.play")
            .Where(text => text.Callee == "Texts.of" || textWords.Contains(text.Text.Split('_')[0]) && text.Text.Contains('_') ? IsUnknown(text, texts)
                : folders.Contains(text.Text.Split('/')[0]) && text.Text.Contains('/') ? IsUnknown(text, resources)
                : modules.Contains(text.Text.Split('/')[0]) && text.Text.Contains('/') && IsUnknown(text, routes))
            .Select(text => $"{text.Place}: there is no \"{text.Text}\""));

        // Only names that contain the separator give a word: "match_start" gives "match", but
        // "quit" gives nothing.
        static HashSet<string> WordsOf(IEnumerable<string> names, char end) => [.. names.Where(name => name.Contains(end)).Select(name => name.Split(end)[0])];

        // Some are put together elsewhere, from their beginning and this end.
        static bool IsUnknown(QuotedText text, HashSet<string> names) =>
            !(text.IsBeginning || text.Text[^1] is '-' or '_' or '/' ? names.Any(name => name.StartsWith(text.Text)) : names.Contains(text.Text))
            && !(text.Callee == "" && names.Any(name => name.EndsWith("_" + text.Text)));
    }

    [Fact]
    public void EverySoundExists()
    {
        var sounds = CsCallLua.getConfData("SoundConf")!.Select(row => ((LuaTable)row.Value!)["name"]).OfType<string>().ToHashSet();
        // The group repeats, so that a choice such as play(won and "a" or "b") yields both names;
        // Captures keeps them all, where the group's Value would be only the last. It searches
        // Text because quoted names are blanked in Code. A parenthesis within the argument ends
        // the search.
        var played = ScriptSource.All.SelectMany(script => Regex.Matches(script.Text, @"Sound\.play\((?<choice>[^""()]*""(?<name>\w+)"")+").SelectMany(call =>
            call.Groups["name"].Captures.Select(name => (name.Value, Place: script.PlaceOf(name.Index))))).ToList();

        Assert.Contains(played, sound => sound.Value == "tick");
        AssertNone(played.Where(sound => !sounds.Contains(sound.Value)).Select(sound => $"{sound.Place}: there is no sound \"{sound.Value}\""));
    }

    /// <summary>
    /// Puts all faults into one message, a line for each. The sequence is run through twice, so it
    /// must give the same both times.
    /// </summary>
    private static void AssertNone(IEnumerable<string> faults) => Assert.True(!faults.Any(), string.Join('\n', faults));

    private static IEnumerable<(string Name, string What)> Lacking(string what, Dictionary<string, string> names, params Dictionary<string, string>[] others) =>
        names.Where(name => !others.Any(other => other.ContainsKey(name.Key))).Select(name => (name.Key, $"{what} ({name.Value})"));

    /// <summary>
    /// Keys become strings, so that numbers used as keys can be compared with texts from the
    /// scripts.
    /// </summary>
    private static HashSet<string> KeysOf(string table) => [.. CsCallLua.getConfData(table)!.Select(row => row.Key.ToString()!)];

    /// <summary>
    /// Compiles the comparison and runs it in the game's Lua. A value of false is there, only nil
    /// isn't. In an expression like "Owner['name']" the owner must exist, as indexing nil is an
    /// error; callers check it first.
    /// </summary>
    private bool IsThere(string expression) => ((LuaFunction)_load.Call($"return {expression} ~= nil")[0]!).Call()[0] is true;
}
