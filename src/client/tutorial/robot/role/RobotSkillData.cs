using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>A skill of one role, with its cooldown.</summary>
public sealed class RobotSkillData(RobotSkillDataBase baseData, RobotClock clock)
{
    private long _readyAt;

    public RobotSkillDataBase baseData { get; } = baseData;

    public bool canUse(int mp) => clock.now >= _readyAt && baseData.consumeValue <= mp;

    /// <summary>Starts the cooldown.</summary>
    public void resetCd()
    {
        _readyAt = clock.now + RobotClock.toMilliseconds(baseData.cd);
    }

    /// <summary>Whether this cast aims by the skill's rule, not at random.</summary>
    public bool canCheck(Ramdom ramdom)
    {
        if (baseData.chackType == ChackType.RAMDOM) return false;
        return baseData.chackFail == 0 || baseData.chackFail < ramdom.int32n(100);
    }
}
