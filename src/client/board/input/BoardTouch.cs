using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What a ray through the pointer means on a board.</summary>
internal static class BoardTouch
{
    /// <summary>Of several heroes under the pointer the farthest is meant: its head is in front of the others' feet.</summary>
    public static Role? findRole(RayHit[] hits, IScene? scene) => hits
        .Select(hit => hit.Object.Get<RoleBindler>()).OfType<RoleBindler>()
        .Select(view => scene?.getRoleById(view.serverId)).OfType<Role>()
        .MaxBy(found => found.transform?.Position.Z);

    /// <summary>The cell of the hero that is touched, or the one that lies there.</summary>
    public static GridBindler? findCell(RayHit[] hits, FightScene? scene) => findRole(hits, scene) is { roleData: { } hero }
        ? scene!.getGridByIndex(hero.initGridIndex)
        : hits.Select(hit => hit.Object.Get<GridBindler>()).OfType<GridBindler>().FirstOrDefault();
}
