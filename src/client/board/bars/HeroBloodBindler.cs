using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Client.BarParts;

namespace Orveline.Client;

/// <summary>
/// A bar over a model that the scripts show by themselves, outside the board that <see cref="BloodManager"/> looks after. They
/// say whom it follows and tell it every change; no template of the game uses it.
/// </summary>
[ScriptVisible]
public sealed class HeroBloodBindler : Component
{
    private const float FollowSeconds = 0.05f;
    private const string FetterItem = "chooseFetterItem";
    private const string BattleFetterItem = "fightFetterItem";

    // Of a round: from then on equipment can't be changed.
    private const int LastOpenState = 2;

    private readonly List<SceneObject> _chooseFetters = [];
    private readonly List<SceneObject> _equipItems = [];
    private SceneObject? _battleFetter;
    private SceneObject? _target;
    private RoleData? _roleData;
    private float _timeOffset;
    private bool _showServerId;
    private int _magicShieldValue;
    private int _floodShieldValue;

    /// <summary>The part that is hidden while no health is to be seen.</summary>
    public SceneObject? blood { get; set; }

    public Image? bloodShow { get; set; }

    public Image? skillBule { get; set; }

    public Image? magicShield { get; set; }

    public Image? bloodShield { get; set; }

    public Sprite? spRed { get; set; }

    public Sprite? spGreen { get; set; }

    public Image[] stars { get; set; } = [];

    /// <summary>The hero's id and cell, for those who look for a fault.</summary>
    public Text? testText { get; set; }

    public RectTransform? rectHeroBlood { get; set; }

    public Transform? ChooseFetterRoot { get; set; }

    public Transform? fightFetterRoot { get; set; }

    public Image? imgHero { get; set; }

    /// <summary>Copied for each piece of equipment, beside itself.</summary>
    public SceneObject? pfbEquip { get; set; }

    /// <summary>It belongs to a hero of the player.</summary>
    public bool isMyBlood { get; private set; }

    // ---- Seen or not ----

    public void hideBlood() => blood?.SetActive(false);

    public void showBlood() => blood?.SetActive(true);

    public void ShowRedBlood() => showSide(spRed, isMine: false);

    public void ShowGreenBlood() => showSide(spGreen, isMine: true);

    public void hideServerId() => setServerId(isShown: false);

    public void showServerId() => setServerId(isShown: true);

    /// <summary>Empty, and over nobody.</summary>
    public void initUI()
    {
        foreach (var star in stars) star.Object.SetActive(false);
        initData(1, 0);
        _target = null;
        hideBlood();
    }

    /// <summary>Marks are only added: <see cref="initUI"/> takes them away.</summary>
    public void updataLevel(uint level, uint serverId, uint quelity, uint configId, int gridId, uint sceneId)
    {
        if (testText != null) testText.Content = $"s:{serverId},g:{gridId}";
        testText?.Object.SetActive(GameCommon.isTest || _showServerId);
        if (level is not (2 or 3)) return;
        foreach (var star in stars.Take((int)level)) star.Object.SetActive(true);
    }

    public void initRoleData(RoleData roleData)
    {
        _roleData = roleData;
        if (isMyBlood) setSprite(imgHero, roleData.icon.ToString(CultureInfo.InvariantCulture));
        setHeroIconState(false);
    }

    public void setHeroIconState(bool show) => imgHero?.Object.SetActive(show);

    // ---- Following ----

    public void initialMove(SceneObject model)
    {
        (_target, _timeOffset) = (model, FollowSeconds);
        initData(1, 0);
    }

    /// <summary>The place on the interface that is seen over this place of the world.</summary>
    public static Vector3 TurnPos3Dto2D(Vector3 point) => BindlerCommon.instance.toInterface(point) ?? point;

    protected override void OnFrame(float seconds)
    {
        if (!_target.Exists()) return;

        _timeOffset -= seconds;
        if (_timeOffset > 0) return;

        _timeOffset = FollowSeconds;
        if (_target.Child("headPos") is not { } head)
        {
            Log.Error($"角色身上找不到headPoint节点,name:{_target.Name}");
            return;
        }

        Transform.Position = TurnPos3Dto2D(head.Transform.Position);
        if (rectHeroBlood != null) rectHeroBlood.LocalPosition = rectHeroBlood.LocalPosition with { Z = 0 };
    }

    // ---- Fills ----

    public void initData(float hpProgress, float mpProgress)
    {
        fill(bloodShow, hpProgress);
        updateMP(mpProgress);
    }

    public void updateMP(float share) => fill(skillBule, share);

    public void updateBloodShield(float rate) => fill(bloodShield, rate);

    public void updateMagicShield(float rate) => fill(magicShield, rate);

    /// <param name="rate">without shields; with them the bar measures more</param>
    public void updateHP(float rate)
    {
        if (_roleData is { } hero && (_magicShieldValue, _floodShieldValue) != (0, 0))
        {
            updateShieldInfo(_magicShieldValue, _floodShieldValue);
            rate = hero.hp / (float)hero.maxHp;
        }

        fill(bloodShow, rate);
    }

    /// <summary>Shields lie behind the health. When both are more than the bar holds, it measures more.</summary>
    public void updateShieldInfo(int magicShieldValue, int floodShieldValue)
    {
        if (_roleData is not { } hero) return;

        (_magicShieldValue, _floodShieldValue) = (magicShieldValue, floodShieldValue);
        var all = hero.hp + magicShieldValue + floodShieldValue;
        Log.Info($"血条：当前魔法护盾magicShieldValue：{magicShieldValue}");
        Log.Info($"血条：当前物理护盾floodShieldValue：{floodShieldValue}");
        Log.Info($"血条：当前血量_roleData.hp：{hero.hp}");
        Log.Info($"血条：当前加上所有护盾总血量totalValidHp：{all}");

        hero.maxHp = Math.Max(all, hero.logicMaxHp);
        updateMagicShield(magicShieldValue == 0 ? 0 : all / (float)hero.maxHp);
        updateBloodShield(floodShieldValue == 0 ? 0 : (hero.hp + floodShieldValue) / (float)hero.maxHp);
    }

    // ---- What heroes have in common ----

    public void showChooseFetter(uint[] fetters)
    {
        const uint monster = 99;
        foreach (var (i, id) in fetters.Index())
        {
            if (takeFetter(i) is not { } item) return;
            item.SetActive(true);
            if (id is not (0 or monster)) showFetter(item, id, isActive(id));
        }
    }

    /// <summary>Those of the one that the other has too.</summary>
    public void showOtherFetter(uint[] origin, uint[] target)
    {
        cancelChoose();
        var shared = origin.SelectMany(id => target.Where(other => other == id));
        foreach (var (i, id) in shared.Index())
        {
            if (takeFetter(i) is not { } item) return;
            item.SetActive(true);
            showFetter(item, id, isActive(id));
        }
    }

    public void cancelChoose() => _chooseFetters.ForEach(icon => icon.SetActive(false));

    public void showBattleFetter(uint fetterId)
    {
        _battleFetter ??= create(BattleFetterItem, fightFetterRoot);
        if (_battleFetter == null) return;
        _battleFetter.SetActive(true);
        showFetter(_battleFetter, fetterId, isActive: true);
    }

    public void hideBaattleFetter() => _battleFetter?.SetActive(false);

    // ---- Equipment ----

    /// <param name="state">of the round: equipment is seen before the fight, and where no health is</param>
    public void onBattleStateChange(int state)
    {
        if (pfbEquip?.Parent is not { } row) return;

        var worn = isMyBlood && state <= LastOpenState ? _roleData?.equipIds ?? [] : [];
        if (worn.Count > 0) showEquips(worn, row);
        row.SetActive(worn.Count > 0 && blood is not { IsSelfActive: true });
    }

    public void hideEquip() => _equipItems.ForEach(icon => icon.SetActive(false));

    /// <summary>Nothing: the state of the round brings all changes.</summary>
    public void updateEquipIcon()
    {
    }

    private void showEquips(List<uint> worn, SceneObject row)
    {
        hideEquip();
        foreach (var (i, id) in worn.Index())
        {
            var item = take(_equipItems, i, () => pfbEquip!.Copy(row))!;
            item.SetActive(true);
            if (CsCallLua.GetEquipDataByServerId(id) is not { } piece) continue;
            setSprite(item.Get<Image>(), "bag_pinzhi_s_0" + SystemTools.toString(piece, "quality"));
            setSprite(item.Child("ImageEquip")?.Get<Image>(), SystemTools.toString(piece, "icon1"));
        }

        pfbEquip!.SetActive(false);
    }

    private void showSide(Sprite? sprite, bool isMine)
    {
        isMyBlood = isMine;
        if (bloodShow != null) bloodShow.Sprite = sprite;
    }

    private void setServerId(bool isShown)
    {
        if (GameCommon.isTest) return;
        _showServerId = isShown;
        testText?.Object.SetActive(isShown);
    }

    private SceneObject? takeFetter(int index) => take(_chooseFetters, index, () => create(FetterItem, ChooseFetterRoot));

    private static SceneObject? create(string id, Transform? parent)
    {
        if (AssetsManager.instance.getAssetsById(id) is Template template) return template.Create(parent?.Object);

        Log.Error($"获取资源失败：resid：{id}");
        return null;
    }

    private static void showFetter(SceneObject item, uint id, bool isActive) => setSprite(
        item.Get<Image>(), (isActive ? "01_" : "03_") + Facade.instance.ask(RoleEventType.GET_FETTER_ICON_BY_ID, id));

    private static bool isActive(uint id) => Facade.instance.ask(RoleEventType.CHECK_FETTER_IS_ACTIVE, id) == "true";
}
