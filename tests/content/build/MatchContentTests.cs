/*
 * Checks that the things a match names in code are there and have the parts it relies on. Each
 * test has its own started client; Create loads a template by id and builds it, and the tests then
 * look for cells, clips, cameras and binders on the result. Numeric ids are searched in the
 * client's source, which is read once and shared.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

/// <summary>A match asks for its scenes, marks, avatars, effects and sounds by fixed names: all must be in the content.</summary>
public sealed class MatchContentTests : IDisposable
{
    /// <summary>
    /// All source files as one text, so that IdsOf can search them in one go.
    /// </summary>
    private static readonly string Code = string.Join('\n', Directory
        .GetFiles(Path.Combine(BuiltContent.Source, "../src/client"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText));

    /// <summary>
    /// Runs before the constructor's body, which needs the game to load the main scene.
    /// </summary>
    private readonly HeadlessGame _game = BuiltContent.StartGame();

    public MatchContentTests() => BuiltContent.LoadMain(_game);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AMatchFindsAllThatItLoads()
    {
        var wanted = new List<string>();
        // Must listen before the scene is requested, or the first ids would be missed.
        GameFacade.instance.listen(LoadEventType.LOAD_ASSETS_BY_ID, request => wanted.AddRange(request.names), priority: 1);

        GameFacade.instance.dispatch(SceneEventType.LOAD_FIGHT_SCENE, LoadPanelType.NONE);
        GameFacade.instance.dispatch(FightEventType.NOTICE_CS_USER_DATA_CHANGE, LoadPanelType.NONE);
        var match = GameFacade.instance.retrieve<CopyMediator>();
        // The own scene appears only after loading, and until then the assets can't be looked up.
        _game.WaitUntil(() => match.initSelfScene != null);

        // Also shows that the listener heard something; with an empty list the next check would
        // pass for nothing.
        Assert.Contains("QS_SS_low", wanted);
        // The sets of pictures are known by what is in them.
        Assert.All(wanted.Where(id => !id.EndsWith("Atlas")), id => Assert.True(AssetsManager.instance.getAssetsById(id) != null, $"{id} isn't there"));
        Assert.All(
            ["renkou_7", "rk_3_shuzi0", "rk_touxiang2", "rk_gang1", "zd_bar_xuetiao01", "zd_bar_xing3", "bag_pinzhi_s_05", "01_elf", "03_knight", "num01_02"],
            picture => Assert.IsType<Sprite>(AssetsManager.instance.getAssetsByPath(picture)));
        Assert.IsType<Clip>(AssetsManager.instance.getAssetsById("BidScene_Cam"));
    }

    [Fact]
    public void TheBoardHasACellForEachPlace()
    {
        var board = Create("scene_daqipan01");
        var cells = board.Get<CopySceneBindler>()!;
        // Has to come before getGrid, which relies on the cells being set up.
        cells.initScene();

        var places = GameFacade.instance.retrieve<FightProxy>().dataManager.cells;
        for (var cell = 0; cell < 72; cell++)
        {
            var found = cells.getGrid(cell)!;
            // Cells are asked for from 0 but numbered from 1: cell 0 has index 1 and cell 71 has
            // index 72.
            Assert.Equal(cell + 1, found.index);
            // Scene and match logic must agree exactly, without tolerance.
            Assert.Equal(places.getPlace(cell), found.Transform.Position);

            // A hero that is dragged over the cell finds it.
            var below = new Ray(found.Transform.Position + new System.Numerics.Vector3(1, 0.25f, 1), -System.Numerics.Vector3.UnitY);
            // The ray starts 1 beside the cell's position in x and z, so the cell must answer away
            // from that point too. Hits without a GridBindler are dropped, and the last one left
            // has to be this cell.
            Assert.Equal(found, Physics.RaycastAll(below).Select(hit => hit.Object.Get<GridBindler>()).OfType<GridBindler>().Last());
        }

        Assert.NotNull(board.GetInChildren<CameraPositionSetter>());
    }

    [Fact]
    public void TheBidStageHasAPlaceForEachOfferAndAMerchant()
    {
        const string places = "Scene_xuanxiutai/zhaixingtai 1/Bone083/bidRoleLayer";
        var stage = Create("QZ_JJCJ");

        // Compares the order in the tree as well as the numbers, so six places in another order
        // fail.
        Assert.Equal([0, 1, 2, 3, 4, 5], stage.Child(places)!.GetAllInChildren<GridBindler>().Select(cell => cell.index));
        var merchant = stage.Child($"{places}/shangrenPos")!.GetInChildren<ShangrenBindle>()!;
        // The clips are asked of the merchant's own animator, so a model without one fails as
        // well.
        Assert.All(["skill_1", "idle_1"], clip => Assert.True(merchant.Object.Get<RoleBindler>()!.animatorPlayer!.Has(clip)));
        Assert.NotNull(stage.Child("Scene_xuanxiutai/cameraPos_End")!.Get<CameraPositionSetter>());
    }

    [Fact]
    public void EachMouseHasTheClipsAndVoicesOfItsRow()
    {
        var mice = CsCallLua.getConfData("ChessPlayerConf")!.Select(row => (LuaTable)row.Value!).ToList();
        var sounds = CsCallLua.getConfData("SoundConf")!;
        Assert.Equal(8, mice.Count);
        Assert.All(mice, row =>
        {
            // The table names the fine model, while this test loads the simple one: a name ending
            // in "_hd" is looked up with "_low".
            var player = Create(SystemTools.toString(row, "model").Replace("_hd", "_low")).Get<RoleBindler>()!;
            Assert.NotNull(player.findNode("headPos"));
            // Each column whose name ends in "Action" holds a list of clips, so a new column of
            // that kind is checked without a change here.
            foreach (var list in row.Where(cell => ((string)cell.Key).EndsWith("Action")))
                Assert.All(SystemTools.toStringArray(row, (string)list.Key)!, clip => Assert.True(player.animatorPlayer!.Has(clip), clip));
            // Only the first id of each voice list is looked up.
            Assert.All(["loseVoice", "upgradeVoice"], voice => Assert.NotNull(sounds[SystemTools.toUintArray(row, voice)![0]]));
        });
    }

    [Fact]
    public void EveryEffectAndSoundThatTheGamePlaysByItselfExists()
    {
        // The word boundaries keep longer numbers that merely contain such an id from matching.
        var effects = IdsOf(@"\b(200000\d\d|410005002)\b");
        var sounds = IdsOf(@"\b(1014011|1014021|3016111)\b");
        // Fails when the ids have moved out of the source or are written differently, where the
        // loops below would check too little.
        Assert.True(effects.Count > 25 && sounds.Count == 3);

        var table = GameFacade.instance.retrieve<SkillProxy>().dataManager;
        Assert.All(effects, id =>
        {
            // An id leads to a row and the row to a resource, so both steps can fail and each has
            // its own message.
            var row = table.getEffectDataBy((uint)id);
            Assert.True(row != null, $"there is no effect {id}");
            Assert.True(Create(row.resourceId).Get<EffectBindler>() != null, row.resourceId);
        });
        Assert.All(sounds, id => Assert.NotNull(CsCallLua.getConfData("SoundConf")![id]));
    }

    /// <summary>
    /// The same id can stand in several places, so each is kept once.
    /// </summary>
    private static List<int> IdsOf(string pattern) =>
        [.. Regex.Matches(Code, pattern).Select(match => int.Parse(match.Value, CultureInfo.InvariantCulture)).Distinct()];

    private SceneObject Create(string id)
    {
        var isLoaded = false;
        Client.Mediator.loadResourceByIds(_ => isLoaded = true, LoadPanelType.NONE, 0, id);
        // Loading takes frames, so the game has to run until the callback has come; only then is
        // the asset there to be built.
        _game.PlayUntil(() => isLoaded);
        return Assert.IsType<Template>(AssetsManager.instance.getAssetsById(id)).Create(null, id);
    }
}
