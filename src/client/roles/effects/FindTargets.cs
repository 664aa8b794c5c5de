using System.Numerics;

namespace Orveline.Client;

/// <summary>Finds whom something hits: one role, or all of them.</summary>
public interface IFindAttackTargets
{
    Role? getHurter();

    List<Role> getHurters();
}

/// <summary>The next target of an effect that bounces, or those whom a line goes through.</summary>
public sealed class FindEffectAttackTarget(Role attacker, FightRoleEffect effect) : IFindAttackTargets
{
    public Role? getHurter() => effect.isCatapult() ? FightAlgorithm.getEffectHurter(attacker, effect) : null;

    public List<Role> getHurters()
    {
        if (!effect.isLink()) return [];
        return [.. FightAlgorithm.sort(FightAlgorithm.getEffectAttackTargetRoles(attacker, effect), effect, ignoreAttackNum: true).Take(effect.effectData!.attackNumber)];
    }
}

/// <summary>The enemies inside the area of a skill. A skill that counts cells has no area.</summary>
public sealed class FindSkillAttackTarget(Role attacker, Role target, SkillData skillData) : IFindAttackTargets
{
    public Role? getHurter() => null;

    public List<Role> getHurters() => getShape() is { } shape ? FightAlgorithm.getEnemys(attacker).FindAll(enemy => shape.contains(placeOf(enemy))) : [];

    private FindAttackShape? getShape() => skillData.attackShapeData switch
    {
        { attackShape: SkillData.AttackShape.Circle } circle => new FindAttackCircleShape(placeOf(attacker), circle.argument1),
        { attackShape: SkillData.AttackShape.Sector } sector => new FindAttackSectorShape(placeOf(attacker), sector.argument1, sector.argument2),
        { attackShape: SkillData.AttackShape.Rect } rect =>
            new FindAttackRectShape(placeOf(attacker), Vector2.Distance(placeOf(attacker), placeOf(target)), rect.argument2),
        _ => null,
    };

    private static Vector2 placeOf(Role role) => role.transform is { Position: var place } ? new Vector2(place.X, place.Z) : Vector2.Zero;
}

/// <summary>An area on the ground; its edge belongs to it.</summary>
public abstract class FindAttackShape
{
    public abstract bool contains(Vector2 place);
}

public sealed class FindAttackCircleShape(Vector2 centre, float radius) : FindAttackShape
{
    public override bool contains(Vector2 place) => Vector2.DistanceSquared(centre, place) <= radius * radius;
}

/// <summary>Begins at a point and goes to the right, until it is turned about that point.</summary>
public sealed class FindAttackRectShape(Vector2 point, float width, float height) : FindAttackShape
{
    private float _radian;

    public void setRotation(float angle)
    {
        _radian = float.DegreesToRadians(angle);
    }

    public override bool contains(Vector2 place)
    {
        var (sin, cos) = MathF.SinCos(_radian);
        var way = place - point;
        var along = cos * way.X + sin * way.Y;
        var across = cos * way.Y - sin * way.X;
        return along >= 0 && along <= width && MathF.Abs(across) <= height / 2;
    }
}

/// <summary>A slice of a circle, away from the viewer until it is turned.</summary>
public sealed class FindAttackSectorShape(Vector2 centre, float radius, float angleRange) : FindAttackShape
{
    private float _angle;

    public void setRotation(float angle)
    {
        _angle = angle >= 180 ? angle % 180 - 180 : angle;
    }

    public override bool contains(Vector2 place)
    {
        var way = place - centre;
        var angle = float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));
        return way.LengthSquared() <= radius * radius && MathF.Abs(angle - _angle) <= angleRange / 2;
    }
}
