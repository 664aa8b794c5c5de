/*
 * Ties one hero to a bar borrowed from the manager and passes the hero's changes on to it. The
 * constructor takes the bar and shows it at once; the update methods then read the hero's current
 * data, or take values from the caller, and hand them to the bindler. After recovery both
 * references are null, so later updates reach no bar.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The bar over a hero.</summary>
[ScriptVisible]
public sealed class RoleBlood : IBlood
{
    private readonly BloodManager _manager;
    private Role? _role;
    private BloodBindler? _bindler;

    public RoleBlood(Role role, BloodManager manager)
    {
        (_role, _manager) = (role, manager);
        _bindler = manager.getBloodObj(BloodType.Hero);
        show();
    }

    public SceneObject? gameObject => _bindler?.Object;

    public Transform? transform => _bindler?.Transform;

    /// <summary>
    /// 0 once the hero is released.
    /// </summary>
    public uint roleId => _role?.serverId ?? 0;

    public string userId => _role?.roleData?.ownerUserID ?? "";

    public void show()
    {
        if (_role == null || _bindler == null) return;
        _bindler.setTarget(_role);
        _bindler.Object.SetActive(true);
    }

    public void hide() => _bindler?.Object.SetActive(false);

    public bool activeSelf() => _bindler?.activeSelf() == true;

    public void updateSmallIcon(bool isShow = false) => _bindler?.showSmallIcon(isShow);

    /// <summary>Shows what this hero has in common with one that is dragged.</summary>
    public void updateFetter(bool isShow = false, uint mainRoleId = 0, uint[]? fetter = null)
    {
        // The round's stage matters only to a hero off the bench: during the three fight stages
        // its marks stay as they are, neither shown nor hidden. A waiting hero passes at any
        // stage, and so does every hero while there is no round data.
        if (_role?.roleData is not { } hero) return;

        var stage = Facade.instance.retrieve<CopyProxy>().dataManager.getRoundData()?.stage;
        if (!hero.inWait && stage is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTINGSTAGE or ERoundStage.FIGHTENDSTAGE) return;
        if (isShow) _bindler?.showFetter(mainRoleId == roleId, fetter ?? []);
        else _bindler?.hideFetter();
    }

    public void updateEquip() => _bindler?.updateEquip();

    public void updateStar()
    {
        // Binds the same hero again so the bar rereads it; unlike show, this doesn't activate a
        // hidden bar.
        if (_role != null) _bindler?.setTarget(_role);
    }

    public void updateBlood()
    {
        if (_bindler == null) return;
        _bindler.Transform.SetAsLastSibling();
        // The colour depends on whether the owner is the player being viewed, so it must be set
        // again when the view changes.
        _bindler.updateBloodColor(userId == Facade.instance.retrieve<CopyProxy>().dataManager.currentViewUserId);
        _bindler.updateBloodValue();
        if (_role?.roleData is { isInFight: true } hero) updateShield(hero.shield.magic, hero.shield.physical);
        _bindler.updateBloodActive(true);
    }

    /// <summary>
    /// Shields of (0, 30) go through updateShield; (0, 0), or no hero data, refreshes the health
    /// alone.
    /// </summary>
    public void updateHpMp()
    {
        // Shields lie behind the health.
        if (_role?.roleData is { shield: not (0, 0) } hero) updateShield(hero.shield.magic, hero.shield.physical);
        else _bindler?.updateBloodValue();
    }

    public void updateShield(int magicShield, int bloodShield) => _bindler?.updateShieldInfo(magicShield, bloodShield);

    public void setSortLayerValue(int value) => _bindler?.setSortLayerValue(value);

    public void resetSortLayerValue() => _bindler?.resetSortLayerValue();

    public void recovery()
    {
        // Must come before the fields are cleared, or the manager would get null instead of the
        // bar.
        _manager.addBloodObj(_bindler);
        (_role, _bindler) = (null, null);
    }
}
