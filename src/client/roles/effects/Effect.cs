using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Client.Move;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// One visible effect: an object made from a template and driven by a row of the effect table. It starts after
/// the row's delay, ends after its time or where its flight ends, and fades. Whoever keeps it for the next play hears
/// of that, and sees to what follows.
/// <para>
/// The same effect is played again and again by different callers. Who keeps one remembers its
/// <see cref="playNumber"/>: when that has changed, the effect is no longer theirs.
/// </para>
/// </summary>
[ScriptVisible]
public partial class Effect
{
    // Negative, so that the timer doesn't call inside the call that asks.
    private const float NextStep = -1;

    private readonly MoveStateManager _effectMove = new();
    private SceneObject? _gameObject;
    private EffectBindler? _bindler;
    private float _lifeTime = -1;
    private bool _waittingToPlay;
    private bool _waittingToStop;
    private bool _isDestroyed;

    public Effect(EffectData effectData)
    {
        this.effectData = effectData;
        (resName, effId) = (effectData.resourceId, effectData.id);
        getAssets(isFirst: true);
    }

    /// <summary>It was stopped, or is found to be lost: it can be taken back.</summary>
    internal event Action<Effect>? stopped;

    /// <summary>It has come to its end by itself, and waits to be stopped.</summary>
    internal event Action<Effect>? ended;

    /// <summary>None once the effect is destroyed.</summary>
    public EffectData? effectData { get; private set; }

    public uint id => effId;

    public uint effId { get; }

    public string resName { get; }

    /// <summary>None while the template is being loaded.</summary>
    public SceneObject? gameObject => _gameObject.Exists() ? _gameObject : null;

    public Transform? transform => gameObject?.Transform;

    public EffectBindler? Bindler => _bindler.OrNull();

    /// <summary>It has ended and waits for the next play.</summary>
    public bool isRecyle { get; private set; }

    /// <summary>Counts how often the effect was handed out.</summary>
    public int playNumber { get; private set; }

    /// <summary>Server id of the role that caused the effect.</summary>
    public uint ownId { get; set; }

    /// <summary>Whether a start places the effect anew; else it goes on from where it is.</summary>
    public bool needSetposition { get; set; } = true;

    /// <summary>Its object was destroyed together with what it hung on.</summary>
    internal bool isLost => _gameObject is { IsDestroyed: true };

    /// <summary>Of the present play.</summary>
    internal EffectWay course { get; private protected set; }

    // ---- Playing ----

    public void play(Transform? player, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null, bool isfromServer = false) =>
        play(new EffectWay(player, target, targetPosition, complete) { isFromServer = isfromServer });

    public void play(Vector3 playerPosition, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null, bool isfromServer = false) =>
        play(new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition, isFromServer = isfromServer });

    public void play(Transform? player, Effect? prevEffect, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null) =>
        play(new EffectWay(player, target, targetPosition, complete) { prevEffect = prevEffect });

    public void play(Vector3 playerPosition, Effect? prevEffect, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null) =>
        play(new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition, prevEffect = prevEffect });

    internal void play(EffectWay way)
    {
        course = way;
        play();
    }

    public void setPlayCompleteCallBack(Action<Effect>? complete)
    {
        course = course with { complete = complete };
    }

    /// <summary>Ends the effect at once, without telling anyone, and gives it back.</summary>
    public void stop()
    {
        if (isRecyle || _isDestroyed) return;
        if (_gameObject == null)
        {
            _waittingToStop = true;
            return;
        }

        if (!isLost)
        {
            halt();
            isRecyle = true;
        }

        stopped?.Invoke(this);
    }

    /// <summary>Ends the effect for good.</summary>
    public void destory()
    {
        if (_isDestroyed) return;

        _isDestroyed = true;
        halt();
        if (_gameObject.Exists()) _gameObject.Destroy();
        _effectMove.destory();
        (effectData, _gameObject, _bindler, course) = (null, null, null, default);
    }

    /// <summary>Ends the present flight where it is.</summary>
    protected void stopFlight() => _effectMove.stop();

    /// <summary>Handed out: nothing of the last play counts any more.</summary>
    internal virtual void prepare()
    {
        playNumber++;
        (course, ownId, needSetposition, isRecyle) = (default, 0, true, false);
    }

    protected virtual void play()
    {
        isRecyle = false;
        if (!_gameObject.Exists())
        {
            _waittingToPlay = true;
            return;
        }

        _bindler!.play();
        addToParent();
        Timmer.instance.addDelayCallBack(MathF.Max(effectData!.delay, 0), startPlay, null);
    }

    protected virtual void startPlay(object? data)
    {
        if (isLost || effectData!.isSequence && !course.isFromServer)
        {
            stop();
            return;
        }

        _gameObject!.SetActive(true);
        _effectMove.start();
        playSound();
        if (needSetposition) setPosition();
        rotate();

        if (_lifeTime != -1) Timmer.instance.addDelayCallBack(_lifeTime > 0 ? _lifeTime : NextStep, onPlayEnd, null);
        else if (!isMoving) Log.Warning($"{id}是一个永久特效");
        // Last: it may find that the effect has nowhere to go, and end it.
        move();
    }

    protected virtual void onPlayEnd(object? data)
    {
        if (isLost)
        {
            stop();
            return;
        }

        _gameObject!.SetActive(false);
        effectEnd();
    }

    /// <summary>The flight has arrived.</summary>
    protected virtual void onMoveEnd() => effectEnd();

    protected virtual void effectEnd()
    {
        _effectMove.stop();
        var ending = playNumber;
        _bindler!.stop(_ =>
        {
            // While it faded, somebody may have stopped it and played it again.
            if (ending == playNumber && !isRecyle && !_isDestroyed) ended?.Invoke(this);
        });
    }

    private void halt()
    {
        _effectMove.stop();
        Timmer.instance.removeDelayCallBack(startPlay);
        Timmer.instance.removeDelayCallBack(onPlayEnd);
        Timmer.instance.removeDelayCallBack(startMove);
        Timmer.instance.removeDelayCallBack(startFollow);
        if (!_gameObject.Exists()) return;

        _gameObject.Get<ShotChainBindler>()?.stop();
        _gameObject.Get<ChainLightningBindler>()?.stop();
        _gameObject.Get<HookEffectBindler>()?.stop();
        _gameObject.SetActive(false);
    }

    private void playSound()
    {
        if (effectData!.soundId == null) return;
        var played = playNumber;
        Timmer.instance.addDelayCallBack(effectData.soundDelay, _ =>
        {
            if (played == playNumber && effectData != null)
                Facade.instance.dispatch(SoundEvent.PLAY_SOUND, uint.Parse(effectData.soundId), toLua: true);
        }, null);
    }
}
