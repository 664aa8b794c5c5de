namespace Orveline.Client.Robot;

/// <summary>Questions about distances on the board.</summary>
public static class RobotCommond
{
    /// <summary>As a skill's distance: it reaches the whole board.</summary>
    public const int everywhere = -1;

    /// <summary>Whether one cell is at most so many steps from the other, sideways and straight.</summary>
    public static bool checkInRange(int x1, int y1, int x2, int y2, int distance) =>
        distance == everywhere || Math.Abs(x1 - x2) + Math.Abs(y1 - y2) <= distance;

    public static bool checkInRange(RobotRole a, RobotRole b, int distance) =>
        checkInRange(a.gx, a.gy, b.gx, b.gy, distance);

    /// <summary>Of the free cells within the distance of the target, the one with the shortest way for the mover.</summary>
    public static RobotGridData? getNearestGrid(RobotRole mover, RobotRole target, int distance)
    {
        RobotGridData? nearest = null;
        var shortestWay = int.MaxValue;
        for (var dy = -distance; dy <= distance; dy++)
        {
            var width = distance - Math.Abs(dy);
            for (var dx = -width; dx <= width; dx++)
            {
                var (column, row) = (target.gx + dx, target.gy + dy);
                if ((dx, dy) == (0, 0) || !isOnBoard(column) || !isOnBoard(row)) continue;

                var cell = mover.fight.scene.getGridData(column, row);
                var way = Math.Abs(column - mover.gx) + Math.Abs(row - mover.gy);
                if (cell.hasRole || way >= shortestWay) continue;
                (nearest, shortestWay) = (cell, way);
            }
        }

        return nearest;
    }

    /// <summary>
    /// Whom an area hit reaches: its target first, then other enemies in the square around the attacker,
    /// until there are one less than the skill's number. A skill that reaches everywhere hits them all.
    /// </summary>
    public static List<RobotRole> getHurters(RobotSkillDataBase skill, RobotRole attacker, RobotRole hurter)
    {
        var hurters = new List<RobotRole> { hurter };
        var distance = skill.attackDistance;
        foreach (var role in attacker.fight.getTargetRoles(attacker.camp))
        {
            if (role.id == hurter.id) continue;
            if (distance == everywhere)
            {
                hurters.Add(role);
                continue;
            }

            if (Math.Abs(attacker.gx - role.gx) > distance || Math.Abs(attacker.gy - role.gy) > distance) continue;
            hurters.Add(role);
            if (hurters.Count >= skill.attackNumber - 1) break;
        }

        return hurters;
    }

    /// <summary>A damage by chance. The heroes of the guided match have fixed ones.</summary>
    public static int getHurtHp(RobotSkillDataBase skill, RobotRole attacker, RobotRole hurter) => attacker.fight.ramdom.Range(50, 200);

    private static bool isOnBoard(int coordinate) => coordinate is >= 0 and < RobotScene.size;
}
