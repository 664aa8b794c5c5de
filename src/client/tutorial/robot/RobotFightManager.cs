using System.Numerics;
using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>
/// One fight between two camps, decided without a scene: it needs its tables and an event bus, on which it
/// tells every move, cast, hit and death (<see cref="ClientEvent"/>). Fights share nothing but the tables, so
/// any number can run side by side. The same seed, roles and tables give the same fight.
/// </summary>
public sealed class RobotFightManager
{
    private const float SecondsToFight = 0.5f;

    private readonly RobotDataManager _dataManager;

    public RobotFightManager(RobotDataManager dataManager, IEventDispatcher events, long seed)
    {
        _dataManager = dataManager;
        this.events = events;
        scene = new RobotScene(dataManager.miscData);
        ramdom.SetSeed(seed);
    }

    public RobotScene scene { get; }

    public RobotClock clock { get; } = new();

    public Ramdom ramdom { get; } = new();

    public IEventDispatcher events { get; }

    /// <summary>The living, in the order in which they were added.</summary>
    public List<RobotRole> roles { get; private set; } = [];

    /// <summary>
    /// Lets a match that shows the fight move its own record of a role that was hit to the role's cell, and
    /// say where that is in the world; none when it has no such record. Without a place no damage number is shown.
    /// </summary>
    public Func<RobotRole, Vector3?>? findPlaceInMatch { get; set; }

    public void addEvents()
    {
        events.listen(AIEventType.AI_ROLE_DEATH, onRoleDeath);
    }

    public void removeEvents()
    {
        events.unlisten(AIEventType.AI_ROLE_DEATH, onRoleDeath);
    }

    /// <summary>The new role on its cell; none when the tables don't know its hero.</summary>
    public RobotRole? addRobotRole(RobotRoleInfo info)
    {
        if (_dataManager.getRoleData(info.configId) is not { } hero) return null;

        var role = new RobotRole(this, new RobotRoleData(hero, info, clock));
        role.roleData.updateGrid(scene.getGridData(info.column, info.row));
        roles.Add(role);
        return role;
    }

    /// <summary>Lets other roles fight in place of the present ones, and tells of each. They begin after a moment.</summary>
    public void addRoleTemp(IEnumerable<RobotRoleInfo> prepared)
    {
        endFight();
        foreach (var info in prepared)
        {
            if (addRobotRole(info)?.roleData is not { } data) continue;

            data.updateMp(data.maxMp);
            events.dispatch(ClientEvent.SC_ADD_ROLE, info);
        }

        events.dispatch(ClientEvent.SC_FIGHT_START);
        clock.wait(SecondsToFight, () => startFight());
    }

    public void startFight(object? data = null)
    {
        foreach (var role in roles) role.start();
    }

    /// <summary>Plays on for some time: a frame, or a whole fight at once.</summary>
    public void update(float seconds) => clock.update(seconds);

    /// <summary>Takes all roles out, and off the board: the next round is fought on it again.</summary>
    public void endFight()
    {
        var leaving = roles;
        roles = [];
        foreach (var role in leaving) role.stop();
    }

    /// <summary>The living role with this id; none for 0.</summary>
    public RobotRole? getRoleBy(uint roleId) => roleId == 0 ? null : roles.Find(role => role.id == roleId);

    public List<RobotRole> getTargetRoles(int myCamp) => roles.FindAll(role => role.camp != myCamp);

    public List<RobotRole> getSelfRoles(int myCamp) => roles.FindAll(role => role.camp == myCamp);

    private void onRoleDeath(RobotRole dead)
    {
        if (roles.Remove(dead) && !roles.Exists(role => role.camp == dead.camp)) fightFinish(dead.camp);
    }

    private void fightFinish(int losingCamp)
    {
        // When roles hurt their own camp, nobody may be left to name the winner.
        var winner = roles is [var first, ..] ? first.camp : losingCamp == 1 ? 2 : 1;
        endFight();
        events.dispatch(ClientEvent.SC_FIGHT_FINISH, winner);
    }
}
