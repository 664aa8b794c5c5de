/*
 * Drives one player's model in a match: shows and hides it, walks it, and plays its clips, effects
 * and sounds. Most gestures go through act, which takes control away and starts a clip; its end
 * leads to AnimEnd, which gives control back, returns to idle and takes up a pointing gesture that
 * had to wait. Showing, arriving, landing and following a dragged target run on timers, and hide
 * cancels them all. The flags isMoving and isCanControl are written to the player's FightUserData,
 * while hp is this class's own displayed copy. After clear the data is gone, and walking and clips
 * do nothing.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Client.Move;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// A player's avatar: stands beside the board, walks, points at what is dragged, taunts, is struck when its player loses,
/// and speaks. Where it stands and how it looks is in the player's data.
/// </summary>
[ScriptVisible]
public sealed class ChessPlayer : IRole, IAvatar, IPartOfMatch
{
    /// <summary>
    /// Used when the player's own model isn't loaded. ChessPlayerMediator loads a model of the same
    /// name for each match, so the two constants must stay equal.
    /// </summary>
    private const string DefaultModel = "QS_SS_low";
    private const string Idle = "idle_1";
    private const string Run = "run";
    private const int AvatarLayer = 9;
    private const int HurtStyle = 5;
    private const float LookInterval = 0.1f;
    /// <summary>
    /// Time between leaving one board and arriving at the next. The mediator shows the host after
    /// the same 0.5 seconds, so that both appear together.
    /// </summary>
    private const float ArrivalSeconds = 0.5f;
    private const float LandingSeconds = 0.6f;

    private static readonly Vector3 _dropPlace = new(1, 0, 0);

    private readonly MoveStateManager _moveController = new();
    private readonly RoleAction _roleAction = new();
    /// <summary>
    /// Damage shown so far, the newest first: after blows of 5 and then 3 it holds 3, 5.
    /// </summary>
    private readonly List<uint> _hurtList = [];
    private Transform? _pointedAt;
    /// <summary>
    /// True while a target waits to be pointed at because the avatar was walking when command came.
    /// AnimEnd then starts the gesture.
    /// </summary>
    private bool _isDragRole;

    public ChessPlayer(FightUserData user)
    {
        (data, uid, hp) = (user, user.uid, user.hp);
        createModel(user);
        hide();
    }

    public string uid { get; }

    /// <summary>None once it is cleared away.</summary>
    public FightUserData? data { get; private set; }

    /// <summary>
    /// Stays null when neither the own model nor the default one was loaded, so each use has to
    /// allow for an avatar without a body.
    /// </summary>
    public SceneObject? rootObject { get; private set; }

    public Transform? transform => rootObject?.Transform;

    public Vector3 position => transform?.Position ?? Vector3.Zero;

    public bool activeSelf => rootObject is { IsSelfActive: true };

    /// <summary>As it is shown: the blow may fall later than the number.</summary>
    public float hp { get; private set; }

    public bool isSurrender { get; private set; }

    private bool isMine => uid == GameCommon.instance.myUserData.uid;

    /// <summary>
    /// Falls back to the node headPos when the name isn't found; null when that is missing too or
    /// there is no model.
    /// </summary>
    public Transform? findNode(string name) => transform?.Find(name) ?? transform?.Find("headPos");

    // ---- Seen or not ----

    public void show(float time)
    {
        if (data == null || rootObject == null) return;

        // Shown by way of the timer, so that a hide in the meantime can still cancel it.
        Timmer.instance.addDelayCallBack(time, activate, null);
        // Takes the match's number again and drops what the blows had counted down: 70 shown and
        // 65 in the data gives 65.
        hp = data.hp;
        // A player without health is shown dying instead of idle, also when the avatar is only
        // being shown again.
        if (data.hp != 0) _roleAction.startAction(Idle, loop: true);
        else dead();
    }

    /// <summary>
    /// Brings the avatar back to a neutral state from any other. Control is given back here because
    /// the end of a clip or walk, which would otherwise do it, may not be reached.
    /// </summary>
    public void hide()
    {
        stopMoving();
        // Each callback this class hands to the timer has to be in this list. One left out, such
        // as activate or land, would make a hidden avatar appear again.
        foreach (var call in new CallBack[] { lookAtPointed, activate, arrive, land }) Timmer.instance.removeDelayCallBack(call);
        (_pointedAt, _isDragRole) = (null, false);
        if (data != null) data.isCanControl = true;
        rootObject?.SetActive(false);
    }

    /// <summary>Stands where the match wants it to be seen.</summary>
    public void refreshPostion(float delay)
    {
        show(delay);
        if (transform is { } model && data != null) (model.Position, model.Rotation) = (data.showPosition, data.showRotation);
    }

    /// <summary>Comes to a board, or leaves it.</summary>
    public void transPort(bool isEnter)
    {
        // A journey made now replaces one that is still waiting, so the avatar doesn't arrive a
        // second time.
        Timmer.instance.removeDelayCallBack(arrive);
        if (isEnter) refreshPostion(0);
        // Played before hide, while the model still stands where the effect belongs.
        playEffect(isEnter ? EEffectId.AVATAR_ARRIVES : EEffectId.LEAVES_BOARD);
        if (!isEnter) hide();
        Facade.instance.dispatch(FightEventType.CHESSPLAYER_TRANSPORT, new AvatarJourney(uid, isEnter));
    }

    /// <summary>
    /// The flag travels as the timer's value and is cast back to bool in arrive. Call this after
    /// transPort, not before, since transPort removes a waiting arrival.
    /// </summary>
    public void delayTransPost(bool isEnter) => Timmer.instance.addDelayCallBack(ArrivalSeconds, arrive, isEnter);

    /// <summary>Lands at the beginning of the match.</summary>
    public void drop()
    {
        EffectManager.instance.play(EEffectId.AVATAR_LANDS, _dropPlace, null, null);
        if (transform is not { } model || data == null) return;

        (model.Position, model.Rotation) = (data.postion, data.rotation);
        // The effect starts at once but the model is activated only after 0.6 seconds. It has to
        // be hidden before drop, or it would be seen standing there already.
        Timmer.instance.addDelayCallBack(LandingSeconds, land, null);
    }

    public void clear()
    {
        // Must come first: hide still needs the data and the model, which are let go at the end.
        hide();
        _moveController.destory();
        _roleAction.destory();
        rootObject?.DestroyNow();
        (rootObject, data) = (null, null);
    }

    private void activate(object? value) => rootObject?.SetActive(true);

    private void arrive(object? isEnter) => transPort((bool)isEnter!);

    private void land(object? value)
    {
        rootObject?.SetActive(true);
        act("fall");
    }

    private void createModel(FightUserData user)
    {
        // Looks for the low model, the same property by which the mediator chooses what to load.
        var own = AssetsManager.instance.getAssetsById(user.lowChessplayerModel) as Template;
        if ((own ?? AssetsManager.instance.getAssetsById(DefaultModel) as Template) is not { } template)
        {
            Log.Error($"The avatar {user.chessplayerModel} isn't loaded, nor is {DefaultModel}");
            return;
        }

        var model = rootObject = template.Create(null, uid);
        // The centre at 1.5 and the height of 3 make the box reach from the model's origin up to
        // 3.
        model.Add(new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(2.5f, 3, 2.5f) });
        var view = model.GetOrAdd<RoleBindler>();
        _moveController.updateTransform(model.Transform);
        _roleAction.setAnimatorPlayer(view.animatorPlayer);
        // The default model is dressed for level 1 whatever the player's star is. A star outside 1
        // to 3 leaves the template's look unchanged.
        model.Get<ChessFixEffect>()?.FixEffect(own == null ? 1 : user.modelStar);
        // Only other players' avatars change layer; the player's own keeps the template's.
        if (!isMine) model.Layer = AvatarLayer;
    }

    // ---- Walking ----

    public void move(ConvertData way) => walk(way, data?.moveSpeed ?? 0, isOrdered: true);

    /// <summary>The match sends it: it takes no orders on the way.</summary>
    public void autoMove(ConvertData way) => walk(way, data?.autoSpeed ?? 0, isOrdered: false);

    private void walk(ConvertData way, uint speed, bool isOrdered)
    {
        if (data is not { } user || transform is not { } model) return;

        // Before the run clip, because it may start the closing gesture, which would otherwise
        // replace the running.
        cancelCommand();
        _moveController.stop();
        _moveController.start();
        _roleAction.startAction(Run, loop: true);
        (user.isMoving, user.isCanControl) = (true, isOrdered && user.isCanControl);
        // An ordered walk leaves isCanControl as it was, one sent by the match has just set it to
        // false; AnimEnd sets it to true on arrival in both cases.
        _moveController.input(MoveStateType.MOVE, new MoveData
        {
            targetPosition = way.finalPos, lookAtPosition = way.finalPos, moveSpeed = speed,
            distance = Vector3.Distance(model.Position, way.finalPos), onComplete = () =>
            {
                // After a walk sent by the match the avatar turns the way the match wants it seen;
                // after an ordered one it keeps the direction it walked in.
                if (!isOrdered) model.Rotation = user.showRotation;
                // Before AnimEnd, which may call command for a waiting target: with isMoving still
                // true, command would only put it off again.
                user.isMoving = false;
                AnimEnd();
            },
        });
    }

    private void stopMoving()
    {
        _moveController.stop();
        if (data != null) data.isMoving = false;
    }

    // ---- Gestures ----

    /// <summary>Points at what the player drags.</summary>
    public void command(Transform target)
    {
        _pointedAt = target;
        // While walking, the target is only remembered. Standing, the avatar plays the opening
        // clip once, then loops the pointing clip and turns after the target every 0.1 seconds
        // until cancelCommand or hide removes the timer.
        if (data is not { isMoving: false } user)
        {
            _isDragRole = true;
            return;
        }

        _roleAction.startAction(user.GetRandomAnim(EPlayerActionType.commandFrontAction), loop: false,
            _ => _roleAction.startAction(user.GetRandomAnim(EPlayerActionType.commandAction), loop: true));
        Timmer.instance.addDelayCallBack(LookInterval, -1, lookAtPointed, null);
    }

    public void cancelCommand()
    {
        // Read before the fields are reset. A gesture that was only waiting has no closing clip to
        // play.
        var wasPointing = _pointedAt != null && !_isDragRole;
        (_pointedAt, _isDragRole) = (null, false);
        Timmer.instance.removeDelayCallBack(lookAtPointed);
        if (wasPointing && data is { isMoving: false }) act(EPlayerActionType.commandEndAction);
    }

    public void taunt(Vector3 at)
    {
        if (data is not { isMoving: false }) return;
        transform?.LookAt(at);
        act(EPlayerActionType.tauntAction);
    }

    public void win() => act(EPlayerActionType.winAction);

    public void lose()
    {
        act(EPlayerActionType.loseAction);
        if (isMine) speak("loseVoice");
    }

    /// <summary>It stays so.</summary>
    public void dead()
    {
        // No AnimEnd follows the clip, so no idle clip replaces the last pose; only control is
        // given back.
        if (data is not { } user) return;
        user.isCanControl = false;
        _roleAction.startAction(user.GetRandomAnim(EPlayerActionType.deathAction), loop: false, _ => user.isCanControl = true);
    }

    private void lookAtPointed(object? value)
    {
        // The target may be destroyed during the drag. Its height is left out: a hero at (3, 2, 5)
        // is looked at as (3, 0, 5).
        if (_pointedAt.Exists()) transform?.LookAt(_pointedAt.Position with { Y = 0 });
    }

    // ---- Blows ----

    /// <param name="completion">called when the blow lands</param>
    public void attack(Transform target, Action<Effect>? completion = null)
    {
        transform?.LookAt(target.Position);
        act(EPlayerActionType.attack);
        EffectManager.instance.play(EEffectId.AVATAR_STRIKES, transform, target, null, completion);
    }

    public void hurt(uint damage)
    {
        stopMoving();
        Facade.instance.dispatch(CopySceneDataEventType.CS_2_LUA_SHOW_HURTTEXT, new HurtText(position, $"-{damage}", HurtStyle), toLua: true);
        // Must precede the choice of what follows the hit clip, which reads the lowered hp: 20
        // less 30 is -10, so dead follows; 50 less 30 is 20, so lose follows.
        lower(damage);
        playEffect(EEffectId.AVATAR_HURT);
        act(EPlayerActionType.hitAction, hp <= 0 ? dead : lose);
    }

    public void surrender()
    {
        stopMoving();
        isSurrender = true;
        // Takes off the whole health in the data, so the display reaches zero if both numbers
        // agreed before.
        lower(data?.hp ?? 0);
        playEffect(EEffectId.SURRENDER, _ => dead());
    }

    /// <summary>Shows so much less health, without a word to anybody.</summary>
    public void setHp(float amount)
    {
        // Subtracts, despite the name: setHp(30) at 100 leaves 70. Nothing stops it at zero, so
        // callers compare with <= 0.
        hp -= amount;
    }

    private void lower(uint damage)
    {
        setHp(damage);
        _hurtList.Insert(0, damage);
        Facade.instance.dispatch(FightEventType.CHESSPLAYER_HURT, new AvatarHurt(uid, _hurtList), toLua: true);
    }

    // ---- What the player does ----

    /// <summary>New cards.</summary>
    public void freshStore() => playEffect(EEffectId.NEW_CARDS);

    public void updateProp(EUserProperty type)
    {
        if (type == EUserProperty.EXP)
        {
            playEffect(EEffectId.EXPERIENCE);
        }
        else if (type == EUserProperty.LEVEL)
        {
            stopMoving();
            // Stopping the walk doesn't end the looping run clip; this returns the avatar to idle
            // and gives control back.
            AnimEnd();
            playEffect(EEffectId.LEVEL_UP);
            if (Facade.instance.retrieve<CopyProxy>().dataManager.currentViewUserId == uid) speak("upgradeVoice");
        }
    }

    private void playEffect(uint id, Action<Effect>? complete = null) => EffectManager.instance.play(id, transform, null, null, complete);

    private void speak(string voice)
    {
        // Silent when the player has no configuration row or the row lists no sounds for this
        // voice; otherwise one is picked at random.
        if (data == null || CsCallLua.GetPlayerConfById(data.chessplayerResId) is not { } row) return;
        if (SystemTools.toUintArray(row, voice) is { Length: > 0 } sounds)
            Facade.instance.dispatch(SoundEvent.PLAY_SOUND, sounds[Chance.Range(0, sounds.Length)]);
    }

    // ---- Clips ----

    private void act(EPlayerActionType type, Action? onEnd = null)
    {
        if (data != null) act(data.GetRandomAnim(type), onEnd);
    }

    /// <summary>Plays a clip, during which the avatar takes no orders, and then stands again.</summary>
    private void act(string clip, Action? onEnd = null)
    {
        if (data == null) return;

        data.isCanControl = false;
        // If the model lacks the clip, the follow-up runs at once. Otherwise control would never
        // come back and a hurt avatar wouldn't go on to lose or dead.
        if (_roleAction.hasAction(clip)) _roleAction.startAction(clip, loop: false, _ => (onEnd ?? AnimEnd)());
        else (onEnd ?? AnimEnd)();
    }

    private void AnimEnd()
    {
        if (data is not { } user) return;

        user.isCanControl = true;
        _roleAction.startAction(user.GetRandomAnim(EPlayerActionType.idleAction) is { Length: > 0 } clip ? clip : Idle, loop: true);
        if (!_isDragRole || _pointedAt is not { } target) return;
        // Cleared before command, so that cancelCommand later sees a gesture that has really begun
        // and closes it.
        _isDragRole = false;
        command(target);
    }
}
