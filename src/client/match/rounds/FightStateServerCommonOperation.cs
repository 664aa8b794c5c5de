/*
 * Carries the server's changes to the boards over to the roles in the fight scene. FightRoundState
 * calls start on entering a round and stop on leaving it, and between them each message has its
 * own handler. A handler looks up the role by its server id, creates it if a hero arrives that the
 * scene doesn't know, and then refreshes the marks that depend on who is on the board. While no
 * fight scene is current, the changes aren't shown.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Does in the scene what the server has done to the boards: heroes come, go to the bench, change places, rise and are sold.</summary>
public sealed class FightStateServerCommonOperation(CopyMediator mediator)
{
    private const uint LeaveBench = 1;
    private const float FlyHeight = 0.5f;
    private const float FlySeconds = 0.5f;

    // Before the health bars.
    private const int Priority = 3;

    private readonly Listeners _listeners = new();

    /// <summary>
    /// Looked up anew for each message, because the current scene can change during a round.
    /// </summary>
    private FightScene? scene => mediator.sceneCtrl?.currentScene as FightScene;

    public void start()
    {
        _listeners.add(FightEventType.WAIT_CHANGE, waitChange, Priority);
        _listeners.add(FightEventType.FIGHT_HERO_CHANGE_POSITION, swapPosition);
        _listeners.add(FightEventType.DRAG_HERO_MOVE_UP_RESULT, heroUp, Priority);
        _listeners.add(FightEventType.HERO_MOVE_DOWN_RESULT, heroDown, Priority);
        _listeners.add(FightEventType.ROLE_LEVELUP, heroLevelUp, Priority);
        _listeners.add(FightEventType.ROLE_SELL_SUCCESS, heroSell, Priority);
    }

    public void stop() => _listeners.clear();

    private void waitChange(BenchChange change)
    {
        var (hero, type) = change;
        if (scene is not { } board) return;

        // Any other type puts the hero on the bench, whether it is new or comes back from the
        // board.
        if (type == LeaveBench)
        {
            board.removeRole(hero.serverId, isDestory: false);
        }
        else
        {
            // Looked up before the role is added, as the sound further down depends on it: a hero
            // the scene already knew makes no buying sound.
            var known = board.getRoleById(hero.serverId);
            var role = known ?? board.createRole(hero);
            board.addRole(role, addWait: true);
            playIdleEffect(role);
            // It takes the place of the sound with which any hero is set down.
            if (known == null && role.isMyRole) Facade.instance.dispatch(SoundEvent.PLAY_SOUND, hero.buySoundId, toLua: true);
        }

        refreshMarks(board, openMoreSound: false);
    }

    private void swapPosition(HeroSwap heroes)
    {
        // Both must be found: with one missing, neither is moved. The number on the board stays
        // the same, so the marks need no refresh here.
        if ((scene as IScene)?.getRolesByIds([heroes.first, heroes.second]) is not { Length: 2 } swapped)
        {
            Log.Error("交换位置的时候场景中找不到角色");
            return;
        }

        foreach (var role in swapped)
        {
            scene!.updateRolePosition(role);
            playIdleEffect(role);
        }
    }

    private void heroUp(HeroUp up)
    {
        if (scene is not { } board) return;

        // The role from the bench is used again if the scene has it; otherwise a new one is made
        // from the data in the message.
        var role = board.getRoleById(up.hero.serverId) ?? board.createRole(up.hero);
        board.addRole(role, addWait: false);
        refreshMarks(board, openMoreSound: true);
        playIdleEffect(role);
    }

    /// <summary>The hero is seen again when the server says where on the bench it stands.</summary>
    private void heroDown(HeroDown down)
    {
        if (scene is not { } board) return;

        board.getRoleById(down.hero)?.hide();
        board.removeRole(down.hero, isDestory: false);
        refreshMarks(board, openMoreSound: false);
    }

    private void heroSell(HeroSale sale)
    {
        var (id, isBySystem) = sale;
        if (scene is not { } board) return;
        if (board.getRoleById(id) is not { } role)
        {
            Log.Warning($"场景中找不到需要出售的棋子  roleId:{id}");
            return;
        }

        var watched = Facade.instance.retrieve<CopyProxy>().dataManager.currentViewUserId;
        // Has to come before the removal, which destroys the role whose transform the effect
        // needs. A sale by the player's own hand, or one from a board that isn't watched, has no
        // such effect.
        if (isBySystem && role.roleData?.ownerUserID == watched)
            Facade.instance.dispatch(FightEventType.SYSTEM_SELL_ROLE_SHOW_EFFECT, role.transform, toLua: true);
        board.removeRole(id, isDestory: true);
        refreshMarks(board, openMoreSound: false);
    }

    private void refreshMarks(FightScene board, bool openMoreSound)
    {
        mediator.auxilliary?.showPopulationEffect(openMoreSound);
        board.onUserLevelUpChangeTechEffect();
    }

    private static void playIdleEffect(Role role)
    {
        if (role.isMyRole) role.playEffect(EEffectId.SET_DOWN);
    }

    // ---- Three become one ----

    private void heroLevelUp(HeroRise rise)
    {
        // Without the target nothing is done, and the heroes used up stay in the scene too.
        if (scene is not { } board || board.getRoleById(rise.hero) is not { } target) return;

        var hasLanded = false;
        foreach (var id in rise.usedUp)
        {
            // The position is read while the role still exists. The light gets the bare
            // coordinates, so it can fly on after the role has been destroyed.
            if (board.getRoleById(id)?.transform is { } from) flyTo(target, from.Position, onLanded);
            board.removeRole(id, isDestory: true);
        }

        // The hero rises at once, without waiting for the lights; only the flash comes after their
        // flight.
        target.upgrade();
        refreshMarks(board, openMoreSound: false);

        // All arrive together: one flash is enough.
        void onLanded()
        {
            // With two heroes used up this is called twice, and the second call finds hasLanded
            // set. If the target was destroyed during the flight, there is no flash.
            if (!hasLanded && !target.isDestroy) target.playEffect(EEffectId.STAR_RISES, onComplete: _ => board.markRecommended(target));
            hasLanded = true;
        }
    }

    private static void flyTo(Role target, System.Numerics.Vector3 from, Action onLanded)
    {
        EffectManager.instance.play(EEffectId.USED_UP, from, null, null);
        var light = EffectManager.instance.play(EEffectId.STAR_FLIES, from, null, null);
        // Without a light or a goal there is no flight, and onLanded isn't called for this hero.
        if (light?.transform is not { } flying || target.transform is not { } goal) return;

        // Remembered because the effect may be playing for something else when the flight ends. If
        // the number has changed by then, the light is left alone, but the landing still counts.
        var play = light.playNumber;
        Tweens.Jump(flying, goal.Position, FlyHeight, FlySeconds).OnComplete(() =>
        {
            if (light.playNumber == play) light.stop();
            onLanded();
        });
    }
}
