namespace Orveline.Client;

/// <summary>What a locally decided fight tells the match, as the server tells it of its own fights.</summary>
public static class ClientEvent
{
    public const string SC_ADD_ROLE = "SCAddRole";
    public const string SC_REMOVE_ROLE = "SCRemoveRole";

    public const string SC_MOVE_ROLE = "SCMoveRole"; // RobotMove
    public const string SC_SKILL = "SCSkill"; // RobotCast
    public const string SC_CANCLE_SKILL = "SCCancleSkill"; // RobotBrokenCast
    public const string SC_ROLE_HURT = "SCRoleHurt"; // RobotWound
    public const string SC_FIGHT_START = "SCFightStart";
    public const string SC_FIGHT_FINISH = "SCFightFinish"; // the winning camp
    public const string MAIN_FIGHT_RESTART = "mainFightRestart";
}

public static class AIEventType
{
    public const string AI_ROLE_DEATH = "AIRoleDeath"; // the dead role itself
}
