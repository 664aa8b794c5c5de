/*
 * Passes robot fight events on to FightProxy, with their values read by position from a
 * List<object>. onRegister sets the listeners, and each handler unpacks its list into the proxy's
 * data type or arguments. The positions and boxed types are a contract with whoever dispatches: a
 * wrong type or a short list throws at run time, not at compile time.
 */
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shows the fight that is decided here as if the server had told of it.</summary>
public sealed class RobotFightFeed() : Mediator(NAME)
{
    public const string NAME = "RobotFightFeed";

    /// <summary>What these heroes do when they step.</summary>
    private const uint RobotMove = 3;

    private FightProxy fight => retrieveProxy<FightProxy>(FightProxy.NAME);

    public override void onRegister()
    {
        listen(ClientEvent.SC_SKILL, onAiSkill);
        listen(ClientEvent.SC_MOVE_ROLE, onAiMoveRole);
        listen(ClientEvent.SC_ROLE_HURT, onAiHurtRole);
        listen(ClientEvent.SC_FIGHT_START, onFightStart);
        listen(ClientEvent.SC_FIGHT_FINISH, onFightFinished);
        listen(AIEventType.AI_ROLE_DEATH, onAIRoleDeath);
    }

    private void onAiSkill(Event e)
    {
        var use = (List<object>)e.data!;
        // The scene id comes last, at 7, though the proxy wants it first. The single target at 2
        // becomes a list of one.
        fight.attackRole((uint)use[7], new AttackData
        {
            skillId = (uint)use[0], attackerId = (uint)use[1], hurterIds = [(uint)use[2]], hp = (int)use[3], mp = (int)use[4],
            targetCol = (int)use[5], targetRow = (int)use[6],
        });
    }

    private void onAiMoveRole(Event e)
    {
        var move = (List<object>)e.data!;
        fight.jumpRole(new JumpData((uint)move[3], (uint)move[0], (uint)move[1], (float)move[2], RobotMove));
    }

    private void onAiHurtRole(Event e)
    {
        var hurt = (List<object>)e.data!;
        // hp and mp are boxed as int, so they are unboxed as int before the conversion; a direct
        // (uint) on the object would throw InvalidCastException.
        fight.hurtRole((uint)hurt[7], new HurtData
        {
            attackType = (int)HurtAttackType.TRIGGER_ATTACK, roleId = (uint)hurt[0], hp = (uint)(int)hurt[1], mp = (uint)(int)hurt[2],
            isDeath = (bool)hurt[3], col = (int)hurt[4], row = (int)hurt[5], attackerId = (uint)hurt[6], hurtType = 1,
        });
    }

    private void onFightStart(Event e) => dispatchEventWith(FightEventType.FIGHT_START, null, toLua: true);

    /// <summary>
    /// Only logs the winning camp; nothing goes to the proxy or the scripts from here.
    /// </summary>
    private void onFightFinished(Event e) => Log.Info($"回合结束,camp:{e.data}");

    private void onAIRoleDeath(Event e)
    {
        // The event's data is the role itself, not a list. The scene is the match's current one,
        // and without it the death isn't passed on.
        if (fight.copyProxy.dataManager.currentSceneData is { } scene) fight.roleDeath(scene.sceneId, ((RobotRole)e.data!).id);
    }
}
