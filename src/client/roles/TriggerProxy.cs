using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// Owns the table of triggers, and shows those that the server fires: as the board's rage, as numbers over
/// the targets, or as effects from the role to its targets.
/// </summary>
public class TriggerProxy : ServerProxy
{
    public const string NAME = "TriggerProxy";

    private const int BuffAction = 6;
    private const uint ContinuedHurt = 7;

    public TriggerProxy() : base(NAME)
    {
    }

    public TriggerDataManager dataManager { get; private set; } = null!;

    public override void onRegister()
    {
        dataManager = new TriggerDataManager();
        listen(HurtGetEffectType.HURT_TRIGGER_GET_EFFECT, getEffectIds);
        receive(MessageType.SC_BATTLE_TRIGGER_EXECUTE, onBattleTriggerExecute);
    }

    private void getEffectIds(Event e)
    {
        e.callBackInvoke(dataManager.getEffectById(Convert.ToInt32(e.data, CultureInfo.InvariantCulture)));
    }

    private void onBattleTriggerExecute(byte[] body)
    {
        var fired = Wire.BattleTriggerExecute_Res.Parser.ParseFrom(body);
        if (dataManager.getTriggerDataByTriggerId((int)fired.TriggerID) is not { } trigger) return;

        if (isRange(fired.TriggerID))
            startRage(trigger);
        else if (isContinueHurt(trigger))
            showHurts(fired);
        else
            dispatchEventWith(
                RoleEventType.TRIGGER_PLAY_EFFECT, new TriggerEffect(fired.RoleID, [.. fired.TargetRoleList], trigger, fired.Col, fired.Row));
    }

    /// <summary>The play mode names the triggers that mean rage.</summary>
    private static bool isRange(uint triggerId) =>
        CsCallLua.GetCurrentGameMode() is { } mode
        && SystemTools.toUintArray(mode, "triggerListIdScene") is { } triggers
        && triggers.Contains(triggerId);

    private void startRage(TriggerData trigger)
    {
        var fight = retrieve<CopyProxy>().fightDataManager;
        if (fight.isRage || trigger.effectID is not [var effectId, ..]) return;
        if (retrieve<SkillProxy>().getEffectDataByEffectId(effectId) is not { } effect) return;

        fight.setRageTime(effect.lifeTime);
        dispatchEventWith(RoleEventType.RAGE_STATUS_START, effect);
    }

    private static bool isContinueHurt(TriggerData trigger)
    {
        var values = trigger.triggerPropertyValue.Split(',');
        return values.Length > 1
            && uint.Parse(values[1], CultureInfo.InvariantCulture) == ContinuedHurt
            && trigger.triggerActionType == BuffAction;
    }

    private void showHurts(Wire.BattleTriggerExecute_Res fired)
    {
        var values = fired.TargetValueList.ToArray();
        foreach (var target in fired.TargetRoleList)
            dispatchEventWith(RoleEventType.TRIGGER_CONTINUE_HURT, new TriggerHurt(target, values));
    }
}

/// <summary>A role's trigger reaches its targets.</summary>
public sealed record TriggerEffect(uint roleId, List<uint> targetIds, TriggerData trigger, int column, int row);

/// <summary>A trigger goes on hurting a role.</summary>
/// <param name="values">the numbers to show, one after the other</param>
public sealed record TriggerHurt(uint roleId, int[] values);
