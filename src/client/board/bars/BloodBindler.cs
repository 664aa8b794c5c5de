using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Client.BarParts;

namespace Orveline.Client;

/// <summary>
/// A bar that follows a head on the screen. Over a hero it tells health, mana, shields, stars, equipment and, while a
/// hero is dragged, what the two have in common; over an avatar the player's name, level and health.
/// </summary>
[ScriptVisible]
public sealed class BloodBindler : Component
{
    private const string OwnFill = "zd_bar_xuetiao02";
    private const string EnemyFill = "zd_bar_xuetiao01";
    private const string OwnAvatarFill = "zd_bar_qishou02";
    private const string EnemyAvatarFill = "zd_bar_qishou01";
    private const float SmallIconHeight = 20;

    // Alone, the stars are larger, and stand where the bar would be.
    private const float StarsBeforeFight = 1.35f;
    private const float HeightInFight = -5;
    private const float HeightBeforeFight = -18;

    // By stars: the frame grows with them.
    private static readonly Vector2[] _frameSizes = [new(77, 24), new(78, 24), new(83, 29)];

    private readonly List<SceneObject> _chooseFetters = [];
    private readonly List<SceneObject> _equips = [];
    private Role? _role;
    private ChessPlayer? _chessPlayer;

    // ---- A hero's ----

    public SceneObject? blood { get; set; }

    /// <summary>Health, shields and mana. Before a fight all are whole, so only the stars and the equipment are seen.</summary>
    public SceneObject? bar { get; set; }

    public Image? bloodImg { get; set; }

    public Image? magicImg { get; set; }

    public Image? magicShield { get; set; }

    public Image? bloodShield { get; set; }

    public Image? heroIcon { get; set; }

    public Transform? chooseFetterRoot { get; set; }

    public SceneObject? FetterIcon { get; set; }

    public Transform? equipRoot { get; set; }

    public SceneObject? equipObject { get; set; }

    public SceneObject? heroTopBar { get; set; }

    // ---- An avatar's ----

    public SceneObject? chessPlayerTopBar { get; set; }

    public Text? chessPlayerNameTxt { get; set; }

    public TextMulti? chessPlayerLevelTxt { get; set; }

    public Image? chessPlayerHpBar { get; set; }

    private static CopyDataManager data => Facade.instance.retrieve<CopyProxy>().dataManager;

    public void updateState(BloodType type)
    {
        heroTopBar?.SetActive(type == BloodType.Hero);
        chessPlayerTopBar?.SetActive(type == BloodType.ChessPlayer);
    }

    public bool activeSelf() => Object.IsSelfActive;

    public void setTarget(Role role)
    {
        (_role, _chessPlayer) = (role, null);
        if (role.roleData is not { } hero) return;

        showPicture(heroIcon, hero.icon.ToString(CultureInfo.InvariantCulture));
        showStar(hero.level);
        follow();
    }

    public void setTarget(ChessPlayer chessPlayer)
    {
        (_role, _chessPlayer) = (null, chessPlayer);
        setSprite(chessPlayerHpBar, chessPlayer.uid == data.currentViewUserId ? OwnAvatarFill : EnemyAvatarFill);
        if (chessPlayerNameTxt != null) chessPlayerNameTxt.Content = chessPlayer.data?.name ?? "";
        updateLevel();
        follow();
    }

    /// <summary>Gives the bar back as it was made.</summary>
    public void recovery()
    {
        resetSortLayerValue();
        (_role, _chessPlayer) = (null, null);
        updateBloodActive(false);
        hideFetter();
        updateEquip();
        Object.SetActive(false);
    }

    // ---- Fills ----

    public void updateBloodColor(bool isSelf)
    {
        setSprite(bloodImg, isSelf ? OwnFill : EnemyFill);
        fill(magicShield, 0);
        fill(bloodShield, 0);
    }

    public void updateBloodActive(bool isShow)
    {
        var fights = _role?.roleData is { inWait: false } && data.isFighting;
        bar?.SetActive(fights);
        equipRoot?.Object.SetActive(!fights);
        if (blood != null)
        {
            blood.Transform.LocalScale = fights ? Vector3.One : new Vector3(StarsBeforeFight);
            blood.Rect.AnchoredPosition = new Vector2(0, fights ? HeightInFight : HeightBeforeFight);
        }

        blood?.SetActive(isShow);
    }

    public void updateBloodValue()
    {
        if (_chessPlayer?.data is { maxHp: > 0 } user) fill(chessPlayerHpBar, _chessPlayer.hp / user.maxHp);
        if (_role?.roleData is not { } hero) return;

        fill(bloodImg, hero.maxHp == 0 ? 0 : hero.hpProgress);
        fill(magicImg, hero.maxMp == 0 ? 0 : hero.mpProgress);
    }

    /// <summary>Shields lie behind the health. When both are more than the bar holds, it measures more.</summary>
    public void updateShieldInfo(int magicShieldValue, int floodShieldValue)
    {
        if (_role?.roleData is not { } hero) return;

        var all = hero.hp + magicShieldValue + floodShieldValue;
        hero.maxHp = Math.Max(all, hero.logicMaxHp);
        fill(magicShield, magicShieldValue < 1 ? 0 : all / (float)hero.maxHp);
        fill(bloodShield, floodShieldValue < 1 ? 0 : (hero.hp + floodShieldValue) / (float)hero.maxHp);
        updateBloodValue();
    }

    public void updateLevel()
    {
        if (chessPlayerLevelTxt != null && _chessPlayer?.data is { } user) chessPlayerLevelTxt.Content = user.level.ToString(CultureInfo.InvariantCulture);
    }

    public void showStar(uint level)
    {
        if (blood?.Get<Image>() is not { } frame || level < 1 || level > _frameSizes.Length) return;

        var pattern = data.getMiscValue("chessHp") ?? "";
        var path = string.Format(CultureInfo.InvariantCulture, pattern, level);
        if (!setSprite(frame, path))
        {
            Log.Error($"血条星级没有找到资源：{path}");
            return;
        }

        frame.Object.Rect.SizeDelta = _frameSizes[level - 1];
    }

    // ---- What it has in common with a dragged hero ----

    internal void showSmallIcon(bool isShow)
    {
        if (heroIcon != null) heroIcon.Object.Rect.SizeDelta = heroIcon.Object.Rect.SizeDelta with { Y = isShow ? SmallIconHeight : 0 };
    }

    public void hideFetter() => _chooseFetters.ForEach(icon => icon.SetActive(false));

    /// <param name="isMainRole">This one is dragged: all its kinds are shown, else those that both have.</param>
    public void showFetter(bool isMainRole, uint[] fetters)
    {
        hideFetter();
        if (_role?.roleData is not { } hero) return;

        const uint monster = 99;
        var shown = isMainRole ? fetters : hero.races.Concat(hero.jobIds).Intersect(fetters);
        foreach (var (i, id) in shown.Where(id => id is not (0 or monster)).Index())
        {
            if (Facade.instance.ask(RoleEventType.GET_FETTER_ICON_BY_ID, id) is not { } icon)
            {
                Log.Error($"找不到羁绊信息，请检查英雄表和羁绊表是否配置正确，roleid：{hero.configId}，fetterId:{id}");
                return;
            }

            var isActive = CsCallLua.CheckMyFetterIsActive(id)?["active"]?.ToString() == "true";
            var item = take(_chooseFetters, i, () => FetterIcon?.Copy(chooseFetterRoot?.Object));
            setSprite(item?.Get<Image>(), (isActive ? "01_" : "03_") + icon);
            item?.SetActive(true);
        }
    }

    // ---- Equipment ----

    public void updateEquip()
    {
        _equips.ForEach(icon => icon.SetActive(false));
        foreach (var (i, id) in (_role?.roleData?.equipIds ?? []).Index())
        {
            var item = take(_equips, i, () => equipObject?.Copy(equipRoot?.Object));
            if (item == null) return;

            if (CsCallLua.GetEquipDataByServerId(id) is { } row) showEquip(item, row);
            item.SetActive(true);
        }
    }

    private static void showEquip(SceneObject item, LuaTable row)
    {
        setSprite(item.Get<Image>(), "bag_pinzhi_s_0" + SystemTools.toString(row, "quality"));
        showPicture(item.Child("ImageEquip")?.Get<Image>(), SystemTools.toString(row, "icon1"));
        if (item.Child("ImageEquip/progessEquip")?.Get<Text>() is not { } progress) return;

        var grown = SystemTools.toInt(row, "growProgress");
        progress.Content = grown.ToString(CultureInfo.InvariantCulture);
        progress.Object.SetActive(grown > 0);
    }

    // ---- Before or behind the others ----

    public void setSortLayerValue(int layerValue)
    {
        var canvas = Object.GetOrAdd<Canvas>();
        (canvas.OverridesSorting, canvas.SortingOrder) = (true, layerValue);
    }

    public void resetSortLayerValue() => Object.Get<Canvas>()?.Destroy();

    protected override void OnLateFrame(float seconds) => follow();

    private void follow()
    {
        var head = _role?.findNode("headPos") ?? _chessPlayer?.findNode("HeadPos");
        var place = head.Exists() ? BindlerCommon.instance.toInterface(head.Position) : null;
        if (place is { } seen) Transform.Position = seen;
        // Without a head it would stay where that was last.
        (_chessPlayer == null ? heroTopBar : chessPlayerTopBar)?.SetActive(place != null && isOnBoard());
    }

    /// <summary>Close to a fight, the bench and the figures beside the board are mostly below the picture.</summary>
    private bool isOnBoard() => _chessPlayer != null ? isInPicture(_chessPlayer.position)
        : _role?.roleData is not { inWait: true } || isInPicture(_role.position);

    private static bool isInPicture(Vector3 feet) => BindlerCommon.instance.mainCamera!.WorldToScreen(feet).Y > 0;

    /// <summary>One that may still have to be loaded.</summary>
    private static void showPicture(Image? image, string id)
    {
        if (image == null) return;

        image.Sprite = null;
        if (image.Enabled = setSprite(image, id)) return;
        Mediator.loadResourceByIds(_ =>
        {
            // Meanwhile the bar may belong to somebody else.
            if (image.Exists() && image.Sprite == null) image.Enabled = setSprite(image, id);
        }, LoadPanelType.NONE, 0, id);
    }
}
