using Orveline.Engine;

namespace Orveline.Client;

public enum ESceneType
{
    UNKNOW = 0,
    FIGHTSCENE = 1,
    BIDSCENE = 2,
    INITSCENE = 3,
}

/// <summary>
/// What a match shows in the world: the board, or the bid stage. Only the fight scene has roles that come and go; the
/// others refuse to be asked for that.
/// </summary>
public interface IScene
{
    /// <summary>None before the scene was first entered.</summary>
    SceneObject? rootObject { get; }

    /// <summary>The cells; none on the bid stage.</summary>
    CopySceneBindler? bindler { get; }

    ESceneType sceneType { get; }

    /// <summary>The roles of the scene, in the order in which they came.</summary>
    List<Role> roles { get; }

    Role? getRoleById(uint roleId) => roles.Find(role => role.serverId == roleId);

    /// <summary>None when nobody of them is there.</summary>
    Role[]? getRolesByIds(uint[] ids)
    {
        Role[] found = [.. roles.Where(role => ids.Contains(role.serverId))];
        return found.Length > 0 ? found : null;
    }

    /// <summary>It is shown from now on.</summary>
    void enter(object? value, Action? action);

    /// <summary>It is shown already, and shows something else.</summary>
    void update(object? value, Action? action);

    /// <summary>Another scene is shown.</summary>
    void exit();

    void destory();

    Role createRole(RoleData roleData) => throw new NotSupportedException($"{sceneType} has no roles to create");

    /// <summary>Puts a role on its cell.</summary>
    void addRole(Role role, bool addWait) => throw new NotSupportedException($"{sceneType} takes no roles");

    /// <summary>Takes a role off its cell.</summary>
    void removeRole(uint roleId, bool isDestory) => throw new NotSupportedException($"{sceneType} gives no roles away");

    void recycleRoles();

    /// <summary>Shows the roles of what the scene shows.</summary>
    void initRole();
}
