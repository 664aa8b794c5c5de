/*
 * Starts the game with its content and follows the references in the hero tables to models, clips,
 * portraits, effects, texts, pictures and board places. The constructor turns the rows of "Heroes"
 * into the program's own RoleData, on which most tests build; the others read table rows by
 * RowsOf. Assets load while the game plays, so tests that need them ask for them, play until the
 * callback has come, and only then fetch them.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Scenery;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Content.Tests.Heroes;

/// <summary>The tables of the heroes as the program reads them: whatever they name must exist.</summary>
public sealed class HeroTableTests : IDisposable
{
    private readonly HeadlessGame _game = BuiltContent.StartGame();
    private readonly RoleData[] _heroes;

    public HeroTableTests()
    {
        BuiltContent.LoadMain(_game);
        var roles = GameFacade.instance.retrieve<RoleProxy>().dataManager;
        // The row gives only the id; the data come from the manager, so the tests see what the
        // program made of the table.
        _heroes = [.. CsCallLua.getConfData("Heroes")!.Items().Select(hero => roles.getBaseRoleData(SystemTools.toUint((LuaTable)hero!, "id"))!)];
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ThereIsOneHeroForEachModelWithItsPortraitAndClips()
    {
        string[] ids = [.. _heroes.Select(hero => hero.currentFightModelId!), .. _heroes.Select(hero => hero.icon.ToString())];
        var isLoaded = false;
        Client.Mediator.loadResourceByIds(_ => isLoaded = true, LoadPanelType.FULL_SCENE_PANEL, 0, ids);
        _game.PlayUntil(() => isLoaded);

        // Both lists are sorted and compared whole, so a missing model, one too many and one used
        // by two heroes all fail.
        Assert.Equal(HeroMaker.All.Select(hero => "heroes/" + HeroMaker.NameOf(hero.Race, hero.Job)).Order(), _heroes.Select(hero => hero.currentFightModelId!).Order());
        foreach (var hero in _heroes)
        {
            var model = ((Template)AssetsManager.instance.getAssetsById(hero.currentFightModelId!)!).Create();
            var player = model.Get<RoleBindler>()!.animatorPlayer!;
            // An attack or skill whose clip has no "OnHit" would be shown without the moment at
            // which it strikes.
            foreach (var clip in hero.skillIds!.SelectMany(id => hero.getSkillDataBy(id)!.actionName!))
                Assert.Contains(player.Find(clip)!.Events, happening => happening.Name == "OnHit");
            Assert.All(["effect", "hurt", "headPos", "zero"], node => Assert.NotNull(model.Child(node)));

            var portrait = (Sprite)AssetsManager.instance.getAssetsById(hero.icon.ToString())!;
            // A model "heroes/x" needs a portrait whose name contains "x_head", which catches a
            // hero with another's picture.
            Assert.Contains(hero.currentFightModelId!.Replace("heroes/", "") + "_head", portrait.Name);
        }
    }

    [Fact]
    public void EverySkillShowsEffectsThatExistAndNoTwoHitsAreAlike()
    {
        var table = GameFacade.instance.retrieve<SkillProxy>().dataManager;
        // A hero's own skill has the same id as the hero.
        var skills = _heroes.Select(hero => hero.getSkillDataBy(hero.configId)!).ToArray();
        // A skill may lack any of the three lists; a null one counts as empty.
        var effects = skills
            .SelectMany(skill => new[] { skill.actionEffectsId, skill.effectIds, skill.targetEffectIds }.SelectMany(ids => ids ?? []))
            .Select(id => table.getEffectDataBy(id)!.resourceId).Distinct().ToArray();
        var isLoaded = false;
        Client.Mediator.loadResourceByIds(_ => isLoaded = true, LoadPanelType.FULL_SCENE_PANEL, 0, effects);
        _game.PlayUntil(() => isLoaded);

        Assert.All(effects, id => Assert.NotNull(((Template)AssetsManager.instance.getAssetsById(id)!).Create().Get<EffectBindler>()));
        // Compares the resources, not the ids, of the first effect on the target: two ids that
        // show the same picture would count as alike.
        Assert.Equal(_heroes.Length, skills.Select(skill => table.getEffectDataBy(skill.targetEffectIds![0])!.resourceId).Distinct().Count());
    }

    [Fact]
    public void EachHeroHasThreeLevelsAndASkillOfItsOwn()
    {
        Assert.All(_heroes, hero =>
        {
            var levels = Enumerable.Range(1, 3).Select(star => hero.getRoleDataByLevel((uint)star)!).ToArray();
            // Health must rise at both steps, attack only from the first level to the second.
            Assert.True(levels[0].maxHp < levels[1].maxHp && levels[1].maxHp < levels[2].maxHp && levels[0].atk < levels[1].atk);
            Assert.InRange(hero.quality, 1u, 5u);
            Assert.Equal(2, hero.skillIds!.Length);
        });
        // The second skill is the hero's own; the first may be shared.
        Assert.Equal(_heroes.Length, _heroes.Select(hero => hero.skillIds![1]).Distinct().Count());
    }

    [Theory]
    [InlineData("CN")]
    [InlineData("TW")]
    [InlineData("EN")]
    public void EveryTextIsThereInEachLanguage(string language)
    {
        var texts = CsCallLua.getConfData("LanguageConf")!;
        // Gathers the ids from heroes, fetters and equipment. A fetter's id is made from its key:
        // 3 gives "fetter_3".
        var ids = _heroes.SelectMany(hero => (string[])[hero.nameId, hero.HeroDesc, hero.HeroLocation, .. hero.raceNameId, .. hero.jobNameId])
            .Concat(CsCallLua.getConfData("GroupBuffConf")!.Select(fetter => $"fetter_{fetter.Key}"))
            .Concat(RowsOf("EquipConf").SelectMany(row => (string[])[SystemTools.toString(row, "name"), SystemTools.toString(row, "desc")]));

        Assert.All(ids, id =>
        {
            var text = SystemTools.toString((LuaTable)texts[id]!, language);
            Assert.NotEqual("", text);
            // A brace or "nil" would be left from a placeholder that wasn't filled or a value that
            // wasn't found.
            Assert.DoesNotMatch("[{}]|nil", text);
            // Works both ways: English must be plain ASCII, and the other languages need at least
            // one letter beyond it, so an English text standing in for a missing one is found.
            Assert.Equal(language == "EN", text.All(letter => letter < 128));
        });
    }

    [Fact]
    public void EveryPictureOfATableExists()
    {
        var paths = CsCallLua.getConfData("ResPath")!;
        Assert.All(RowsOf("EquipConf").Select(row => SystemTools.toString(row, "icon1")), picture => Assert.NotNull(paths[picture]));

        var marks = Directory.GetFiles(BuiltContent.FolderOf("atlases"), "*.png", SearchOption.AllDirectories).Select(Path.GetFileNameWithoutExtension);
        // The value is a format with a place for the number of stars; 3 is filled in below. Single
        // also fails if the property is there twice.
        var stars = SystemTools.toString(RowsOf("MiscConf").Single(row => SystemTools.toString(row, "property") == "chessHp"), "value");
        Assert.All(RowsOf("GroupBuffConf").Select(row => "01_" + SystemTools.toString(row, "icon")).Append(string.Format(stars, 3)), mark => Assert.Contains(mark, marks));
    }

    [Fact]
    public void TheBoardIsTheSameForEverybody()
    {
        var board = GameFacade.instance.retrieve<FightProxy>().dataManager;
        // The board is described in several places that must agree: the places used for the
        // scenery, the program's grid points and the XML document. A difference would put heroes
        // beside their cells. The order counts as well, since the cells are compared one by one.
        var cells = BoardPlaces.Board.Select(place => new Vector3((float)place.X, 0, (float)place.Z)).ToArray();

        Assert.Equal(new Vector3(-8.75f, 0, 8.75f), cells[0]);
        // Only the first 64 points are compared, so the scenery's board must have exactly 64
        // places, while the program may have more.
        Assert.Equal(cells, board.gridPoints.Take(64));
        Assert.Contains($"\"{BoardPlaces.Text(BoardPlaces.Board)}\"", XmlManager.instance.getXmlDocument(6)!.OuterXml);

        var bench = RowsOf("MiscConf").Single(row => SystemTools.toString(row, "property") == "waitGridPosition");
        Assert.StartsWith("8.75,12.55;", SystemTools.toString(bench, "value"));
    }

    private static IEnumerable<LuaTable> RowsOf(string table) => CsCallLua.getConfData(table)!.Select(row => (LuaTable)row.Value!);
}
