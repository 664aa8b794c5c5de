using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Whom a travelling effect reaches next. The server has decided the same by the same order: the picture must go where
/// the blows fall. So the order is fixed, and chance is drawn at fixed moments.
/// </summary>
public static class FightAlgorithm
{
    public static List<Role> getEnemys(Role attackRole) =>
        Facade.instance.ask(CopySceneDataEventType.GET_ENEMY_LIST_BY_ROLE, attackRole) ?? [];

    public static List<Role> getTeamMates(Role attackRole) =>
        Facade.instance.ask(CopySceneDataEventType.GET_TEAMMATE_LIST_BY_ROLE, attackRole) ?? [];

    /// <summary>Those within reach of the effect's cell.</summary>
    public static List<Role> getEffectTargetRoles(Role attackRole, FightRoleEffect effect)
    {
        var row = effect.effectData!;
        switch (row.attackType)
        {
            case EffectData.AttackType.Self: return [attackRole];
            case EffectData.AttackType.TeamMate: return withinReach(getTeamMates(attackRole));
            case EffectData.AttackType.Enemy: return withinReach(getEnemys(attackRole));
            default:
                Log.Error($"特效攻击类型数据填写错误:{row.attackType}, 请策划同学仔细检查!");
                return [];
        }

        List<Role> withinReach(List<Role> roles) => roles.FindAll(role => distance(role, effect.gridPos) <= row.attackRange - 1);
    }

    /// <summary>The same without who stands on the effect's own cell.</summary>
    public static List<Role> getEffectAttackTargetRoles(Role attackRole, FightRoleEffect effect) =>
        getEffectTargetRoles(attackRole, effect).FindAll(role => cellOf(role) != effect.gridPos);

    /// <summary>Those whom a chain lightning goes through.</summary>
    public static List<Role> getEffectHurters(Role attackRole, FightRoleEffect effect, bool ignoreAttackNum) =>
        [.. sort(getEffectTargetRoles(attackRole, effect), effect, ignoreAttackNum).Take(effect.effectData!.attackNumber)];

    /// <summary>Whom a bounce goes to; none when it ends.</summary>
    public static Role? getEffectHurter(Role attackRole, FightRoleEffect effect)
    {
        var row = effect.effectData!;
        var next = sort(getEffectAttackTargetRoles(attackRole, effect), effect, ignoreAttackNum: false).FirstOrDefault();
        if (next == null) return null;

        var hits = effect.roleAttackedNum.GetValueOrDefault(next.serverId);
        return hits >= row.attackNumber || hits >= row.attackTimes || effect.AttackedRoles.Count >= row.attackNumber ? null : next;
    }

    /// <summary>The same by chance, as the server draws it.</summary>
    public static Role? getEffectHurter(Role attackRole, FightRoleEffect effect, Ramdom? ramdom)
    {
        if (ramdom == null) return null;

        List<Role> targets = [.. sort(getEffectTargetRoles(attackRole, effect), effect, ignoreAttackNum: true)];
        if (targets.Count == 0) return null;

        // Drawn in any case: the server has drawn too.
        var drawn = ramdom.Range(0, targets.Count);
        return effect.AttackedRoles.Count >= effect.effectData!.attackNumber ? null : targets[drawn];
    }

    /// <summary>The nearest first, and whoever the effect has hit least before all.</summary>
    internal static IEnumerable<Role> sort(IEnumerable<Role> roles, FightRoleEffect effect, bool ignoreAttackNum)
    {
        var from = effect.gridPos;
        return roles
            .OrderBy(role => ignoreAttackNum ? 0 : effect.roleAttackedNum.GetValueOrDefault(role.serverId))
            .ThenBy(role => distance(role, from))
            .ThenBy(role => MathF.Abs(cellOf(role).Y - from.Y))
            .ThenBy(role => MathF.Abs(cellOf(role).X - from.X))
            .ThenBy(role => cellOf(role).Y)
            .ThenBy(role => cellOf(role).X);
    }

    private static float distance(Role role, Vector2 cell)
    {
        var way = Vector2.Abs(cellOf(role) - cell);
        return way.X + way.Y;
    }

    private static Vector2 cellOf(Role role) => role.roleData?.getCurrentGridPos() ?? Vector2.Zero;
}

// Asked about a role that attacks.
public static partial class CopySceneDataEventType
{
    public static readonly Question<Role, List<Role>> GET_ENEMY_LIST_BY_ROLE = new("getEnemyListByRole");
    public static readonly Question<Role, List<Role>> GET_TEAMMATE_LIST_BY_ROLE = new("getTeamMateListByRole");
}
