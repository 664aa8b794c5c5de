using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Move;

/// <summary>One way to move.</summary>
public interface IMoveState
{
    bool isRunning { get; }

    MoveStateType stateType { get; }

    /// <summary>False when there was nothing to do: then the object stands again.</summary>
    bool enter(MoveData? data);

    /// <summary>Once a frame.</summary>
    void update();

    void exit();

    void input(MoveStateType type, MoveData? data);

    void setTransform(Transform? t);
}

/// <summary>
/// Base of the motions. An heir starts its motion when <see cref="enter"/> has succeeded, and calls
/// <see cref="complete"/> at its end. A motion that is a tween ends all tweens of the object with it.
/// </summary>
public abstract class MoveStateBase(MoveStateManager manager, MoveStateType type) : IMoveState
{
    protected Transform? _transform;
    protected MoveData _data;
    private bool _isTweening;

    public bool isRunning { get; private set; }

    public MoveStateType stateType => type;

    public virtual bool enter(MoveData? data)
    {
        if (data == null) return refuse("旋转没有任何数据");

        _data = data.Value;
        if (_data.targetPosition == null && !_data.targetTransform.Exists()) return refuse("移动没有目标位置");
        if (!_transform.Exists()) return refuse($"{type}: there is no object to move");

        isRunning = true;
        return true;
    }

    public virtual void update()
    {
    }

    public virtual void exit()
    {
        isRunning = false;
        _data = default;
        if (_isTweening && _transform != null) Tweens.KillAllOf(_transform);
        _isTweening = false;
    }

    public virtual void input(MoveStateType type, MoveData? data)
    {
    }

    public void setTransform(Transform? t)
    {
        _transform = t;
    }

    /// <summary>Runs the tween that moves the object. Its progress is even.</summary>
    protected void run(Tween tween)
    {
        _isTweening = true;
        tween.SetEase(Ease.Flash).OnUpdate(() => _data.onUpdate?.Invoke()).OnComplete(complete);
    }

    protected void complete()
    {
        var onComplete = _data.onComplete;
        manager.changeState(MoveStateType.ANY, null);
        onComplete?.Invoke();
    }

    /// <summary>The point to reach: the given one, else where the target is now.</summary>
    protected Vector3 getTargetPoint() => _data.targetPosition ?? _data.targetTransform!.Position;

    /// <summary>The same for those that follow: the target itself comes first.</summary>
    protected Vector3 getFollowedPoint() =>
        _data.targetTransform.Exists() ? _data.targetTransform.Position : _data.targetPosition ?? _transform!.Position;

    protected static void lookAt(Transform transform, Vector3 point)
    {
        var direction = point - transform.Position;
        if (direction != Vector3.Zero) transform.Rotation = Angles.LookAlong(direction);
    }

    private bool refuse(string problem)
    {
        Log.Error(problem);
        manager.changeState(MoveStateType.ANY, null);
        return false;
    }
}
