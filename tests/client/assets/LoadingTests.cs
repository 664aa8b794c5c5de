/*
 * Drives the client's asset loading in a headless game and checks order, errors, progress and
 * release. Script says which id stands for which path, and Packages puts the matching packages on
 * disk. A test opens a ClientGame on both, queues batches through Load, plays frames until the
 * callbacks have filled _done, and then looks assets up with Get. A batch whose assets failed is
 * answered too, so _done shows that a batch ended and Get what it brought.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Tests.Assets;

/// <summary>Loading as the scripts and the core ask for it, from packages on disk.</summary>
public sealed class LoadingTests
{
    /// <summary>
    /// These ids and the packages below must be changed together: gone has a path but no package,
    /// and the path of outside climbs out of the asset folder. ABMapConf ties coin to the package
    /// pictures, and CommonResConf names effect as one that a general release keeps.
    /// </summary>
    private const string Script = """
        tables.ResPath = {
            hero = { url = "models/hero.json" }, rock = { url = "models/rock.json" }, gone = { url = "models/gone.json" },
            Fire = { url = "effect/fire.json" }, smoke = { url = "effect/smoke.json" }, coin = { url = "pictures/coin.txt" },
            hat = { url = "parts/hat.json" }, common = { url = "effect/common.json" }, outside = { url = "../../persistent/version.txt" },
        }
        tables.ABMapConf = { Coin = { "pictures/coin.txt", "pictures" } }
        tables.CommonResConf = { ["effect/common.json"] = { url = "effect" } }
        Panel = {}
        function Panel:onLoaded(isLoaded) self.answer = isLoaded end
        function load() LuaCallCS.loadResourceByIds(Panel.onLoaded, Panel, LoadPanelType.FULL_SCENE_PANEL, 0, { "hero" }) end
        function getAnswer() return Panel.answer end
        """;

    /// <summary>
    /// hero includes a part out of the package of hat, so it is whole only if that one is opened
    /// too. rock names a need, nowhere, that no package here fulfils.
    /// </summary>
    private static readonly TestPackage[] Packages =
    [
        new("models/hero.json", ["parts/hat.json"], ("models/hero.json", """{ "children": [{ "name": "hat", "include": "parts/hat.json" }] }""")),
        new("parts/hat.json", [], ("parts/hat.json", """{ "children": [{ "name": "feather" }] }""")),
        new("models/rock.json", ["nowhere"], ("models/rock.json", "{}")),
        new("effect", [], ("effect/fire.json", "{}"), ("effect/smoke.json", "{}"), ("effect/common.json", "{}")),
        new("pictures", [], ("pictures/coin.txt", "coin"), ("pictures/star.txt", "star")),
    ];

    /// <summary>
    /// One entry for each answered batch, its ids joined by blanks, in the order of the answers.
    /// xUnit makes a new object for each test case, so the list starts empty.
    /// </summary>
    private readonly List<string> _done = [];

    private void Load(LoadPanelType panel, int priority, params string[] ids) =>
        Mediator.loadResourceByIds(_ => _done.Add(string.Join(' ', ids)), panel, priority, ids);

    private static object? Get(string id) => AssetsManager.instance.getAssetsById(id);

    private static void Restart(ClientGame game)
    {
        // The old script host is kept for comparison: luaMgr may be null or still the old one for
        // some frames after the event.
        var host = GameCommon.instance.luaMgr;
        GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
        game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host);
    }

    [Fact]
    public void AScriptLoadsAModelWithWhatItNeedsAndAgainAfterARestart()
    {
        using var game = new ClientGame(Script, Packages);
        for (var round = 0; round < 3; round++)
        {
            ClientGame.Ask("load");
            game.PlayUntil(() => ClientGame.Ask("getAnswer") is true);

            // HERO finds what was loaded as hero, so the lookup ignores case. hat/feather exists
            // only if the include was resolved from the other package.
            Assert.NotNull(((Template)Get("HERO")!).Create().Child("hat/feather"));
            Assert.False(game.LoadingPanel.IsActive);
            Restart(game);
            Assert.Null(Get("hero"));
        }
    }

    /// <summary>
    /// A full-screen batch goes first even with a high number: hero with 9 passes smoke and coin
    /// with -10. Among the batches without a panel the lower number wins, and equal ones keep the
    /// order of the requests, so Fire comes before common. At the fourth answer neither rock nor
    /// the empty batch has answered.
    /// </summary>
    [Fact]
    public void BatchesComeByPriorityAndTheFullScreenOnesFirst()
    {
        using var game = new ClientGame(Script, Packages);
        Load(LoadPanelType.NONE, 5, "Fire");
        Load(LoadPanelType.NONE, -10, "smoke", "coin");
        Load(LoadPanelType.NONE, 5, "common");
        Load(LoadPanelType.WINDOW_PANEL, 0, "rock");
        Load(LoadPanelType.FULL_SCENE_PANEL, 9, "hero");
        Load(LoadPanelType.NONE, 0);
        game.PlayUntil(() => _done.Count == 4);

        Assert.Equal(["hero", "smoke coin", "Fire", "common"], _done);
        Assert.Equal("coin", Get("coin"));
        Assert.NotNull(Get("fire"));
        Assert.Null(Get("rock"));
    }

    /// <summary>As in the program: read beside the game, and several in a frame.</summary>
    [Fact]
    public void WhatIsReadAheadComesInTheSameOrderOrNotAtAll()
    {
        using var game = new ClientGame(Script, Packages);
        Background.RunsInline = false;
        for (var round = 0; round < 20; round++)
        {
            _done.Clear();
            Load(LoadPanelType.FULL_SCENE_PANEL, 0, "hero", "hat", "Fire", "smoke");
            Load(LoadPanelType.FULL_SCENE_PANEL, -1, "coin");
            // In mid-load, each time a little later.
            game.Play(round);
            // After 0 to 19 frames the first two batches may be waiting, half read or done. _done
            // is emptied only after the clear, so that their answers aren't counted among the
            // three below.
            GameCommon.instance.loader!.clear();

            _done.Clear();
            Load(LoadPanelType.FULL_SCENE_PANEL, 0, "hat");
            Load(LoadPanelType.FULL_SCENE_PANEL, 1, "hero", "smoke");
            Load(LoadPanelType.FULL_SCENE_PANEL, 0, "coin");
            game.WaitUntil(() => _done.Count == 3);

            Assert.Equal(["hat", "coin", "hero smoke"], _done);
            Assert.NotNull(((Template)Get("hero")!).Create().Child("hat/feather"));
            AssetsManager.instance.restart();
        }
    }

    [Theory]
    [InlineData("gone", "no readable package")]
    [InlineData("outside", "leaves the folder")]
    [InlineData("rock", "加载依赖时")]
    public void WhatCannotBeLoadedIsReportedAndTheQueueGoesOn(string id, string error)
    {
        using var game = new ClientGame(Script, Packages);
        game.ExpectError(error);
        if (id == "gone") game.ExpectError("Load  ab File Error=============");

        Load(LoadPanelType.NONE, 0, id, "Fire");
        game.PlayUntil(() => _done.Count == 1);

        Assert.NotNull(Get("fire"));
        // A missing need is reported but doesn't stop the asset itself, so rock is there in spite
        // of its error, while gone and outside stay null.
        Assert.Equal(id == "rock", Get(id) != null);
    }

    [Fact]
    public void AMissingPackageCanComeLater()
    {
        using var game = new ClientGame(Script, Packages);
        game.ExpectError("gone.json");
        game.ExpectError("Load  ab File Error=============");
        Load(LoadPanelType.NONE, 0, "gone");
        game.PlayUntil(() => _done.Count == 1);

        // Only the package file is added, the catalogue stays as it was. The second request
        // succeeds only if the first failure isn't held against the id.
        new TestPackage("models/gone.json", [], ("models/gone.json", "{}")).WriteFile(FrameworkCommon.targetPath + "/ab");
        Load(LoadPanelType.NONE, 0, "gone");
        game.PlayUntil(() => _done.Count == 2);

        Assert.NotNull(Get("gone"));
    }

    [Fact]
    public void WhatOthersNeededFirstCanBeLoadedItself()
    {
        using var game = new ClientGame(Script, Packages);
        Load(LoadPanelType.NONE, 0, "hero");
        Load(LoadPanelType.NONE, 0, "hat");
        game.PlayUntil(() => _done.Count == 2);

        Assert.NotNull(Get("hat"));
    }

    [Fact]
    public void LoadingGoesOnAfterAClearInMidLoad()
    {
        using var game = new ClientGame(Script, Packages);
        for (var framesBefore = 0; framesBefore < 12; framesBefore++)
        {
            _done.Clear();
            Load(LoadPanelType.FULL_SCENE_PANEL, 0, "hero", "Fire", "smoke", "coin");
            game.Play(framesBefore);
            GameCommon.instance.loader!.clear();
            Assert.False(game.LoadingPanel.IsActive);

            Load(LoadPanelType.FULL_SCENE_PANEL, 0, "coin");
            // Contains compares whole entries: a late answer of the first batch would read "hero
            // Fire smoke coin" and couldn't end this wait in place of the new one.
            game.PlayUntil(() => _done.Contains("coin"));
            AssetsManager.instance.restart();
        }
    }

    [Fact]
    public void ProgressStaysBelowTheWholeAfterAClear()
    {
        using var game = new ClientGame(Script, Packages);
        var seen = new List<uint>();
        GameFacade.instance.listen(LoadEventType.UPDATE_LOADING_PROGRESS, seen.Add);
        Load(LoadPanelType.NONE, 0, "Fire", "smoke", "coin");
        Load(LoadPanelType.NONE, 0, "hero", "hat");
        game.PlayUntil(() => seen.Exists(percent => percent is > 0 and < 100));

        // No request follows the clear, so both answers awaited below belong to batches asked for
        // before it. Emptying seen afterwards leaves only the later percentages, which must end at
        // 100 and not pass it.
        GameCommon.instance.loader!.clear();
        seen.Clear();
        game.PlayUntil(() => _done.Count == 2);

        Assert.Equal([100u, 100u], [seen.Max(), seen[^1]]);
    }

    [Fact]
    public void AnUnknownIdRefusesTheWholeRequest()
    {
        using var game = new ClientGame(Script, Packages);
        var error = Assert.Throws<ArgumentException>(() => Load(LoadPanelType.NONE, 0, "Fire", "nobody"));
        Assert.Contains("找不到资源路径,资源id:nobody", error.Message);

        game.Play(30);
        Assert.Null(Get("fire"));
    }

    [Fact]
    public void ThePanelShowsWholePercentsRoundedUp()
    {
        using var game = new ClientGame(Script, Packages);
        var seen = new List<string>();
        Load(LoadPanelType.FULL_SCENE_PANEL, 0, "Fire", "smoke", "coin");
        var text = game.LoadingPanel.Child("HighLayerEmpty/progressText")!.Get<Engine.UI.Text>()!;
        // A text is noted only when it changes. One asset of three is 33.3 percent, shown as 34%,
        // and two are 66.7, shown as 67%.
        while (_done.Count == 0)
        {
            game.Play();
            if (seen.LastOrDefault() != text.Content) seen.Add(text.Content);
        }

        Assert.Equal(["34%", "67%", "100%"], seen.TakeLast(3));
    }

    [Fact]
    public void PackagesAreReleasedOneByOneOrAllButTheCommonOnes()
    {
        using var game = new ClientGame(Script, Packages);
        // The first load of a common asset only opens its package.
        foreach (var expected in new[] { false, true })
        {
            _done.Clear();
            Load(LoadPanelType.NONE, 0, "common");
            game.PlayUntil(() => _done.Count == 1);
            Assert.Equal(expected, Get("common") != null);
        }

        Load(LoadPanelType.NONE, 0, "hero", "coin");
        game.PlayUntil(() => _done.Count == 2);
        var assets = AssetsManager.instance;
        Assert.True(assets.helper.isHasBundle("models/hero.json") && assets.helper.isHasBundle("pictures"));

        assets.releaseRes("hero", isDestroy: true);
        Assert.Null(Get("hero"));
        // Where hero was released by its id, this releases the rest: coin goes together with its
        // package pictures, while common and its package effect stay.
        assets.unLoadTempRes();
        game.Play(3);
        Assert.Null(Get("coin"));
        Assert.NotNull(Get("common"));
        Assert.Equal([true, false], new[] { "effect", "pictures" }.Select(assets.helper.isHasBundle));

        game.ExpectError("资源表中不存在 id 为nobody的资源");
        assets.releaseRes("nobody", isDestroy: false);
    }

    /// <summary>
    /// The id can outrank the path: coin belongs to pictures whatever its path. A shared folder
    /// counts only as a whole name, so effects/fire.json isn't part of effect. A path without a
    /// shared package, such as UI/Hall.json, is a package of its own, named by the path in small
    /// letters.
    /// </summary>
    [Theory]
    [InlineData("x", "effect/fire.json", "effect")]
    [InlineData("x", "effect", "effect")]
    [InlineData("x", "effects/fire.json", "effects/fire.json")]
    [InlineData("x", "ui/sound/Click.ogg", "sound")]
    [InlineData("x", "UI/Hall.json", "ui/hall.json")]
    [InlineData("coin", "effect/fire.json", "pictures")]
    public void EachAssetHasItsPackage(string id, string path, string package)
    {
        using var game = new ClientGame(Script, Packages);
        var helper = AssetsManager.instance.helper;
        Assert.Equal(package, helper.getCombineABName(id, path));
        Assert.Equal(package != path.ToLowerInvariant() || path == "effect", helper.isCombineRes(id, path));
    }

    /// <summary>
    /// An id leads to a path and the path to the asset, so two, which has a path but no asset,
    /// gives null. Loose files have no packages, and asking for one throws.
    /// </summary>
    [Fact]
    public void LooseAssetsAreKeptByTheirPaths()
    {
        using var game = new ClientGame();
        var helper = new ResAssetsHelper();
        helper.addAssets("a/One.txt", "1");
        helper.addPathById("one", "a/One.txt");
        helper.addPathById("two", "a/two.txt");

        Assert.Equal(("1", "1", null), (helper.getAssetsById("one"), helper.getAssetsByPath("a/One.txt"), helper.getAssetsById("two")));
        Assert.Throws<NotImplementedException>(() => helper.isHasBundle("a"));
        game.ExpectError("资源id不能为空");
        Assert.Null(helper.getAssetsById(null!));
    }
}
