/*
 * Holds one trigger as RobotFactory.getTriggerData reads it from XML, with the enums that its
 * number columns are cast to.
 */
namespace Orveline.Client.Robot;

/// <summary>What a hero does when something happens. Fights don't act on it yet.</summary>
public sealed class RobotTriggerData
{
    public uint id { get; init; }

    public TriggerConditionType conditionType { get; init; }

    /// <summary>
    /// Stays text as in the row; nothing is parsed while loading.
    /// </summary>
    public string conditionValue { get; init; } = "";

    public TriggerActionType propertyType { get; init; }

    public string propertyValue { get; init; } = "";

    public int times { get; init; }

    public float frequency { get; init; }

    public TriggerTargetType targetType { get; init; }

    public float delay { get; init; }

    /// <summary>
    /// Taken over undivided, unlike a skill's hitRate, which is divided by 100.
    /// </summary>
    public uint probability { get; init; }
}

/// <summary>
/// The numbers are those of the triggerCondition column, so renumbering a member changes what
/// existing rows mean.
/// </summary>
public enum TriggerConditionType
{
    NONE = 0,
    BRON = 1,
    DEATH = 2,
    SKILL = 3,
    HURT = 4,
}

public enum TriggerActionType
{
    NONE = 0,
    BUFF = 1,
    CALL = 2,
    EFFECT = 3,
    HP = 4,
    AI_DELAY = 5,
    REVIVAL = 6,
}

public enum TriggerTargetType
{
    NONE = 0,
    SELF = 1,
    SELF_ALL = 2,
    ENEMY = 3,
    ENEMY_ALL = 4,
}
