namespace Orveline.Client.Robot;

/// <summary>
/// Picks whom a role aims at, by its skill's rule. Of equals, the role that joined the fight first is taken.
/// Dying roles count as long as they are in the fight.
/// </summary>
public static class FindAttackTargets
{
    public static RobotRole? getTargets(RobotRole ownRole, RobotSkillData skill)
    {
        var candidates = getCampRole(ownRole, skill);
        var rule = skill.baseData.chackType;
        if (candidates.Count == 0 || rule == ChackType.NONE) return null;
        if (!skill.canCheck(ownRole.fight.ramdom)) return randomChacker(ownRole, candidates);

        return rule switch
        {
            ChackType.HP_LOW => best(candidates, (role, best) => role.roleData.hp < best.roleData.hp),
            ChackType.HP_HIGHT => best(candidates, (role, best) => role.roleData.hp > best.roleData.hp),
            ChackType.MP_HIGHT => best(candidates, (role, best) => role.roleData.mp > best.roleData.mp),
            ChackType.LEVEL_HIGHT => best(candidates, (role, best) => role.roleData.level > best.roleData.level),
            ChackType.MIN_DISTANCE or ChackType.MAX_DISTANCE => distanceChacker(ownRole, candidates, rule),
            ChackType.MAX_Y_DISTANCE => yDisChacker(ownRole, candidates),
            _ => null,
        };
    }

    public static List<RobotRole> getCampRole(RobotRole ownRole, RobotSkillData skill) => skill.baseData.attackType switch
    {
        AttackType.ENEMY => ownRole.fight.getTargetRoles(ownRole.camp),
        AttackType.SELF => ownRole.fight.getSelfRoles(ownRole.camp),
        _ => [],
    };

    private static RobotRole randomChacker(RobotRole ownRole, List<RobotRole> candidates) =>
        candidates[ownRole.fight.ramdom.int32n(candidates.Count)];

    /// <summary>A role is only nearer, or farther, when it is so in columns and in rows.</summary>
    private static RobotRole distanceChacker(RobotRole ownRole, List<RobotRole> candidates, ChackType rule)
    {
        var sign = rule == ChackType.MAX_DISTANCE ? 1 : -1;
        return best(candidates, (role, best) =>
            sign * columns(ownRole, role) > sign * columns(ownRole, best) && sign * rows(ownRole, role) > sign * rows(ownRole, best));
    }

    /// <summary>The farthest row; in it, the nearest column.</summary>
    private static RobotRole yDisChacker(RobotRole ownRole, List<RobotRole> candidates) =>
        best(candidates, (role, best) => (rows(ownRole, role) - rows(ownRole, best)) switch
        {
            0 => columns(ownRole, role) < columns(ownRole, best),
            var farther => farther > 0,
        });

    private static RobotRole best(List<RobotRole> candidates, Func<RobotRole, RobotRole, bool> isBetter) =>
        candidates.Aggregate((best, role) => isBetter(role, best) ? role : best);

    private static int columns(RobotRole a, RobotRole b) => Math.Abs(a.gx - b.gx);

    private static int rows(RobotRole a, RobotRole b) => Math.Abs(a.gy - b.gy);
}
