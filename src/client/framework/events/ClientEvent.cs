namespace Orveline.Client;

/// <summary>What a locally decided fight tells the match, as the server tells it of its own fights.</summary>
public static class ClientEvent
{
    public const string SC_ADD_ROLE = "SCAddRole";
    public const string SC_REMOVE_ROLE = "SCRemoveRole";

    /// <summary>Role id, target cell (uint), seconds it takes (float), scene id.</summary>
    public const string SC_MOVE_ROLE = "SCMoveRole";

    /// <summary>Skill id, caster id, target id, then the caster's HP, MP, column and row (int), scene id.</summary>
    public const string SC_SKILL = "SCSkill";

    /// <summary>Role id, skill id.</summary>
    public const string SC_CANCLE_SKILL = "SCCancleSkill";

    /// <summary>Role id, HP, MP (int), whether it died, column, row (int), attacker id, scene id.</summary>
    public const string SC_ROLE_HURT = "SCRoleHurt";

    public const string SC_FIGHT_START = "SCFightStart";

    /// <summary>The winning camp (int).</summary>
    public const string SC_FIGHT_FINISH = "SCFightFinish";

    public const string MAIN_FIGHT_RESTART = "mainFightRestart";
}

public static class AIEventType
{
    /// <summary>The dead role itself.</summary>
    public const string AI_ROLE_DEATH = "AIRoleDeath";
}
