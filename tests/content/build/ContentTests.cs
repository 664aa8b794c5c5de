/*
 * Starts a client on the built content and lets its own loaders judge that content. What must
 * exist is gathered from package lists, from the client's source by pattern, and from the server's
 * codes and enums; then each item is built, compiled or looked up. Tests that ask scripts or
 * tables call LoadMain first, because the Lua side is up only after that.
 */
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Server;
using Orveline.Server.Matches;

namespace Orveline.Content.Tests.Build;

/// <summary>Checks the content like code: each test fails with the first error that the program itself reports.</summary>
public sealed class ContentTests
{
    [Fact]
    public void EveryTemplateCanBeBuilt()
    {
        using var game = BuiltContent.StartGame();
        // The board and the bid stage look for it when they appear.
        game.ExpectError("没有主相机");
        var folder = Device.Current.PackagedFolder + "/ab/";
        // ToList opens all packages before the first template is built; otherwise a template could
        // want something from a package that isn't open yet.
        var packages = PackageCatalog.Load(folder + "ab")!.Packages.Keys.Select(name => Package.Open($"{folder}{name}.ab")!).ToList();

        // What a template creates is destroyed at once, so that it can't disturb the next one.
        foreach (var path in packages.SelectMany(package => package.AssetPaths).Where(path => path.EndsWith(".json")))
            Assert.All(Template.Load(path).CreateScene(), node => node.DestroyNow());
    }

    [Fact]
    public void EveryScriptIsFoundAndCanBeRead()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        // A runtime of its own, used just for compiling, so the client's state stays untouched.
        using var lua = new LuaRuntime();
        foreach (var folder in new[] { "scripts", "tables" })
        {
            var root = Path.Combine(BuiltContent.Source, folder);
            foreach (var file in Directory.Exists(root) ? Directory.GetFiles(root, "*.lua", SearchOption.AllDirectories) : [])
            {
                // The program asks for tables under "common/", with forward slashes:
                // tables/SoundConf.lua becomes "common/SoundConf.lua".
                var name = (folder == "tables" ? "common/" : "") + Path.GetRelativePath(root, file).Replace('\\', '/');
                Assert.True(LuaLoader.instance!.Read(name) != null, $"{name}: the program opens no package for its folder");
                (lua["text"], lua["name"]) = (File.ReadAllText(file), "@" + name);
                // Lua's load compiles without running and returns nil and a message on a syntax
                // error, which assert then raises. The "@" marks the name as a file's, so the
                // message gives file and line.
                lua.Run("assert(load(text, name))", "check");
            }
        }
    }

    /// <summary>A missing one would only be logged, and the game go on with a wrong answer.</summary>
    [Fact]
    public void EveryTableAndScriptFunctionOfTheClientExists()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        // Compiled inside the client's own Lua, so it sees that state's globals; the name to look
        // up comes in as the argument.
        var exists = (LuaFunction)GameCommon.instance.luaMgr!.CallFunction("load", "return _G[...] ~= nil")![0]!;

        var (functions, tables) = (new SortedSet<string>(StringComparer.Ordinal), new SortedSet<string>(StringComparer.Ordinal));
        foreach (var file in Directory.GetFiles(Path.Combine(BuiltContent.Source, "../src/client"), "*.cs", SearchOption.AllDirectories))
        {
            var code = File.ReadAllText(file);
            // CsCallLua.cs has short helpers of its own for calling scripts, while the other files
            // use the longer names. Only a name written as a literal first argument is found.
            var calls = Path.GetFileName(file) == "CsCallLua.cs" ? "tell|call|ask|askOrWarn|answers" : "CallFunction|getFunction|callScript";
            functions.UnionWith(Regex.Matches(code, $"\\b(?:{calls})\\(\\s*\"(\\w+)\"").Select(match => match.Groups[1].Value));
            tables.UnionWith(Regex.Matches(code, "\"(\\w+Conf|ResPath)\"").Select(match => match.Groups[1].Value));
        }

        // Guards the patterns: if they no longer matched the source, the checks below would pass
        // on empty sets.
        Assert.True(functions.Count > 40 && tables.Count > 15);
        Assert.All(functions, name => Assert.Equal(true, exists.Call(name)[0]));
        // Without shared assets there is no table of them.
        Assert.Equal(["CommonResConf"], tables.Where(name => CsCallLua.getConfData(name) == null));
    }

    [Fact]
    public void EveryErrorCodeOfTheServerHasAText()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        // Reads the raw constants, so the fields of ErrorCodes all have to be constants.
        var codes = typeof(ErrorCodes).GetFields().Select(field => (int)field.GetRawConstantValue()!).ToList();
        Assert.NotEmpty(codes);
        // None is no refusal and needs no text; the other values are sent as codes like the rest.
        codes.AddRange(Enum.GetValues<Refusal>().Where(refusal => refusal != Refusal.None).Select(refusal => (int)refusal));

        Assert.All(codes, code => Assert.NotEqual("", LogCodeUtils.GetErrcordCode(code)));
    }

    [Fact]
    public void TheGameStartsAndEveryResourceIdAndTextExists()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        // Ids of scenes are left out, as they aren't loaded as assets here.
        var ids = CsCallLua.getConfData("ResPath")!.Select(row => (string)row.Key).Where(id => !id.StartsWith("scenes/")).ToArray();
        var isLoaded = false;

        Client.Mediator.loadResourceByIds(_ => isLoaded = true, LoadPanelType.FULL_SCENE_PANEL, 0, ids);
        // The limit grows with the number of ids, because they are all requested in one go.
        game.PlayUntil(() => isLoaded, atMostFrames: 5 * ids.Length);

        Assert.NotEmpty(ids);
        // A set of pictures is known by what is in it.
        var assets = ids.Where(id => !id.EndsWith("Atlas")).Select(id => (id, Asset: AssetsManager.instance.getAssetsById(id))).ToArray();
        // The callback only says that loading has ended, so each asset is looked up for itself.
        Assert.All(assets, loaded => Assert.True(loaded.Asset != null, $"{loaded.id}: nothing was loaded"));

        // Inactive nodes count too: their texts can be shown later. The path goes along for the
        // message.
        var texts = assets.Select(loaded => loaded.Asset).OfType<Template>()
            .SelectMany(template => template.Create().GetAllInChildren<TextMulti>(includesInactive: true).Select(text => (template.Path, text.sId)));
        Assert.All(texts.Where(text => text.sId != ""), text =>
            Assert.True(CsCallLua.getTipsText(text.sId) != null, $"{text.Path}: there is no text \"{text.sId}\""));
    }
}
