/*
 * Turns each trigger message from the server into client events that carry what is to be shown. A
 * message is parsed and its trigger looked up by id; one without a row in the table is dropped.
 * The rest are tested for rage first, then for continued hurt, and what is neither goes out as an
 * effect. The rage path also leans on the fight state of CopyProxy and the effect table of
 * SkillProxy.
 */
using System.Globalization;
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
        // Comes before the registrations, because both handlers read this property.
        dataManager = new TriggerDataManager();
        answer(HurtGetEffectType.HURT_TRIGGER_GET_EFFECT, id => dataManager.getEffectById((int)id));
        receive(MessageType.SC_BATTLE_TRIGGER_EXECUTE, onBattleTriggerExecute);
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
            dispatch(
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
        // A trigger that fires during rage neither restarts nor prolongs it, and only the first
        // effect id counts.
        if (fight.isRage || trigger.effectID is not [var effectId, ..]) return;
        if (retrieve<SkillProxy>().getEffectDataByEffectId(effectId) is not { } effect) return;

        fight.setRageTime(effect.lifeTime);
        dispatch(RoleEventType.RAGE_STATUS_START, effect);
    }

    private static bool isContinueHurt(TriggerData trigger)
    {
        // With action type 6, "3,7" counts as continued hurt, while "7" has no second part and
        // "3,5" the wrong one.
        var values = trigger.triggerPropertyValue.Split(',');
        return values.Length > 1
            && uint.Parse(values[1], CultureInfo.InvariantCulture) == ContinuedHurt
            && trigger.triggerActionType == BuffAction;
    }

    private void showHurts(Wire.BattleTriggerExecute_Res fired)
    {
        // Every target is given the whole list of values, not the one at its own position.
        var values = fired.TargetValueList.ToArray();
        foreach (var target in fired.TargetRoleList)
            dispatch(RoleEventType.TRIGGER_CONTINUE_HURT, new TriggerHurt(target, values));
    }
}
