/*
 * Checks the health bar that scripts place over a model: fills, stars, fetter icons, equipment and
 * position. The constructor builds the bar's parts by hand and runs initUI, ShowGreenBlood and
 * initRoleData for a hero with 600 of 1000 health. Each test then calls the bar as a script would,
 * reads the parts back and disposes the game at its end.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.Tests.Roles;

/// <summary>The bar that scripts put over models of their own.</summary>
public sealed class HeroBloodBindlerTests
{
    /// <summary>
    /// Finds no data for any piece; the equipment test still expects an icon for each id.
    /// </summary>
    private readonly RoleTablesGame _game = new("function GetEquipDataByServerId(id) return nil end");
    private readonly HeroBloodBindler _bar;
    private readonly RoleData _hero;

    public HeroBloodBindlerTests()
    {
        var bar = new SceneObject("bar", isRect: true);
        Image image(string name) => new SceneObject(name, bar, isRect: true).Add<Image>();
        _bar = bar.Add(new HeroBloodBindler
        {
            blood = image("blood").Object, bloodShow = image("health"), skillBule = image("mana"), magicShield = image("magic"),
            bloodShield = image("shield"), stars = [image("1"), image("2"), image("3")], testText = image("id").Object.Add<Text>(),
            ChooseFetterRoot = image("fetters").Transform,
            pfbEquip = new SceneObject("equipment", image("row").Object, isRect: true),
        });

        _hero = RoleTablesGame.Roles.addFightRoleData(1, 10);
        (_hero.hp, _hero.maxHp, _hero.logicMaxHp) = (600, 1000, 1000);
        _bar.initUI();
        _bar.ShowGreenBlood();
        _bar.initRoleData(_hero);
    }

    [Theory]
    [InlineData(0, 0, 0.5f, 0, 0)] // as it is told
    [InlineData(200, 0, 0.6f, 0.8f, 0)]
    [InlineData(200, 300, 600 / 1100f, 1, 900 / 1100f)] // more than it can hold
    [InlineData(-1, 0, 0.6f, 0.599f, 0)] // counts too
    public void HealthLiesBeforeTheShields(int magic, int physical, float health, float magicFill, float physicalFill)
    {
        _bar.updateShieldInfo(magic, physical);
        _bar.updateHP(0.5f);

        // Fills are measured from the start of the bar: health, then the physical shield, then the
        // magic one. With 200 and 300 the sum is 1100, more than 1000, so it becomes the divisor:
        // 600, 900 and 1100 of 1100. Without shields the given 0.5 is used, otherwise the hero's
        // own 600. The comparison has no tolerance.
        Assert.Equal(
            (health, magicFill, physicalFill),
            (_bar.bloodShow!.FillAmount, _bar.magicShield!.FillAmount, _bar.bloodShield!.FillAmount));
        _game.Dispose();
    }

    [Fact]
    public void StarsAreMarkedFromTheSecondOn()
    {
        _bar.updataLevel(1, 7, 0, 0, 12, 0);
        Assert.DoesNotContain(_bar.stars, star => star.Object.IsSelfActive);
        _bar.updataLevel(2, 7, 0, 0, 12, 0);

        // The first star is lit only together with the second: level 1 shows none, level 2 shows
        // two.
        Assert.Equal([true, true, false], _bar.stars.Select(star => star.Object.IsSelfActive));
        // The text is written although its object stays hidden.
        Assert.Equal(("s:7,g:12", false), (_bar.testText!.Content, _bar.testText.Object.IsSelfActive));
        _game.Dispose();
    }

    [Fact]
    public void AnIconIsShownForEachFetterOfBoth()
    {
        AssetsManager.instance.addPathById("chooseFetterItem", "chooseFetterItem");
        AssetsManager.instance.helper.addAssets("chooseFetterItem", Template.Parse("item.json", """{ "Image": {} }"""));

        _bar.showChooseFetter([1, 20, 20, 1]);
        // Counts the entries of the second list that are also in the first: 20 and 20, but not 7,
        // so two icons.
        _bar.showOtherFetter([1, 20], [20, 20, 7]);

        // The four icons of the first call are kept; the two that aren't needed are switched off.
        Assert.Equal([true, true, false, false], _bar.ChooseFetterRoot!.Children.Select(icon => icon.IsSelfActive));
        _game.Dispose();
    }

    [Theory]
    [InlineData(2, true, true)]
    [InlineData(3, true, false)] // the fight has begun
    [InlineData(2, false, false)] // an enemy's
    public void EquipmentIsSeenBeforeTheFight(int state, bool isMine, bool isShown)
    {
        _hero.equipIds = [5, 6];
        // ShowRedBlood marks the bar as an enemy's, undoing the green of the constructor.
        if (!isMine) _bar.ShowRedBlood();

        _bar.onBattleStateChange(state);

        var row = _bar.pfbEquip!.Parent!;
        Assert.Equal(isShown, row.IsSelfActive);
        if (isShown) Assert.Equal(2, row.Transform.Children.Count(icon => icon.IsSelfActive));
        // After showBlood the same state no longer brings the row back, not even for the own hero.
        _bar.showBlood();
        _bar.onBattleStateChange(state);
        Assert.False(row.IsSelfActive);
        _game.Dispose();
    }

    [Fact]
    public void ItFollowsTheHeadOfItsModel()
    {
        _game.ExpectError("角色身上找不到headPoint节点,name:headless");
        var model = new SceneObject("hero");
        new SceneObject("headPos", model).Transform.LocalPosition = new Vector3(0, 4, 0);

        _bar.initialMove(model);
        _game.Play(frames: 3, secondsEach: 0.02f);
        Assert.Equal(new Vector3(0, 4, 0), _bar.Transform.Position);

        // A model without a headPos child gives the expected error, and the frames after it must
        // still run.
        _bar.initialMove(new SceneObject("headless"));
        _game.Play(frames: 3, secondsEach: 0.02f);
        _game.Dispose();
    }
}
