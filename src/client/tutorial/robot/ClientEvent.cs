using Orveline.Client.Framework;
using Orveline.Client.Robot;

namespace Orveline.Client;

/// <summary>What a locally decided fight tells the match, as the server tells it of its own fights.</summary>
public static class ClientEvent
{
    public static readonly Event<RobotRoleInfo> SC_ADD_ROLE = new("SCAddRole");
    public static readonly Event<uint> SC_REMOVE_ROLE = new("SCRemoveRole");

    public static readonly Event<RobotMove> SC_MOVE_ROLE = new("SCMoveRole");
    public static readonly Event<RobotCast> SC_SKILL = new("SCSkill");
    public static readonly Event<RobotBrokenCast> SC_CANCLE_SKILL = new("SCCancleSkill");
    public static readonly Event<RobotWound> SC_ROLE_HURT = new("SCRoleHurt");
    public static readonly Signal SC_FIGHT_START = new("SCFightStart");

    /// <summary>The winning camp.</summary>
    public static readonly Event<int> SC_FIGHT_FINISH = new("SCFightFinish");

    public static readonly Signal MAIN_FIGHT_RESTART = new("mainFightRestart");
}
