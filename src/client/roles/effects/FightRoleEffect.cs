using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// An effect that goes from one role to others: it flies to one, bounces on to the next, draws a line or a lightning,
/// or is a hook that comes back. It only shows the fight, and goes where the server has let the blows fall.
/// </summary>
[ScriptVisible]
public sealed class FightRoleEffect(EffectData effectData) : Effect(effectData)
{
    private Role? _playerRole;
    private Role[] _targetRoles = [];
    private Role? _lastAttackedRole;
    private bool _isReplay;
    private Ramdom? _random;
    private long _seed;

    /// <summary>Whom it went to since it was played, in order.</summary>
    public List<Role> AttackedRoles { get; } = [];

    /// <summary>How often it went to each, by server id.</summary>
    public Dictionary<uint, int> roleAttackedNum { get; } = [];

    /// <summary>Column and row from which the next target is sought.</summary>
    public Vector2 gridPos { get; private set; }

    public EffectData.LinkType getLinkType() => effectData!.link;

    public bool isLink() => getLinkType() != EffectData.LinkType.None;

    public bool isCatapult() => effectData!.catapult == 1;

    public bool isHook() => effectData!.hook == 1;

    /// <param name="isReplay">It goes on from its last target.</param>
    /// <param name="seed">0 keeps the last one.</param>
    public void play(Role player, Role? target, Vector3? targetPosition, Action<Effect>? complete = null, bool isReplay = false, long seed = 0)
    {
        if (seed != 0) _seed = seed;
        (_playerRole, _isReplay) = (player, isReplay);
        var from = isReplay ? _lastAttackedRole : player;
        course = new EffectWay(from?.transform, target?.transform, targetPosition, complete);
        if (target != null) count(target, player);

        if (!isReplay)
        {
            play();
            return;
        }

        if (effectData!.catapult != 0 && effectData.catapultOffset != 0) needSetposition = false;
        startPlay(null);
    }

    /// <summary>Shows one effect for several targets.</summary>
    public void play(Role player, Role[] targets, Vector3? targetPosition, Action<Effect>? complete = null)
    {
        (_playerRole, _targetRoles, _isReplay) = (player, targets, false);
        AttackedRoles.AddRange(targets);
        course = new EffectWay(player.transform, null, targetPosition, complete);
        play();
    }

    internal override void prepare()
    {
        base.prepare();
        beginChain();
        _playerRole = null;
    }

    protected override void startPlay(object? data)
    {
        // It may also have been played from place to place.
        if (gameObject is { } drawn && _playerRole != null)
        {
            if (getLinkType() == EffectData.LinkType.AttackerAndHurter) handleShotChainEffect(drawn);
            else if (getLinkType() == EffectData.LinkType.Hurters) handleChainLightingEffect(drawn, _playerRole);
        }

        base.startPlay(data);
        if (isRecyle || effectData == null) return;

        // Once: it keeps its size from one target to the next.
        if (!_isReplay) scaleToLevel();
        if (isHook()) throwHook();
    }

    protected override void onPlayEnd(object? data)
    {
        gameObject?.Get<ShotChainBindler>()?.stop();
        gameObject?.Get<ChainLightningBindler>()?.stop();
        base.onPlayEnd(data);
    }

    protected override void effectEnd()
    {
        if (_targetRoles is [{ isDeath: false, roleData: { } reached }, ..]) gridPos = reached.getCurrentGridPos();

        if (_playerRole is { isDestroy: false } player && effectData!.catapult != 0)
            bounce(player);
        else if (isHook() && course.complete != null && !_isReplay)
            pullHookBack();
        else
            endChain();
    }

    private void beginChain()
    {
        AttackedRoles.Clear();
        roleAttackedNum.Clear();
        (_targetRoles, _lastAttackedRole, _random) = ([], null, null);
    }

    private void count(Role target, Role player)
    {
        AttackedRoles.Add(target);
        _lastAttackedRole = target;
        if (target.gameObject == null) return;

        _targetRoles = [target];
        roleAttackedNum[target.serverId] = roleAttackedNum.GetValueOrDefault(target.serverId) + 1;
        if (_isReplay) return;

        var offset = effectData!.relativePoint;
        gridPos = effectData.followTargetPoint
            ? target.roleData?.getCurrentGridPos() ?? Vector2.Zero
            : (player.roleData?.getCurrentGridPos() ?? Vector2.Zero) + new Vector2(offset.X, offset.Y);
    }

    private void endChain()
    {
        AttackedRoles.Clear();
        roleAttackedNum.Clear();
        _random = null;
        base.effectEnd();
    }

    // ---- Bounces ----

    private void bounce(Role player)
    {
        if (_targetRoles.Length > 1) Log.Error("处理弹射特效发现受伤者同时超过两个,请检查算法或者服务器数据");

        stopFlight();
        if (nextTarget(player) is { } next) play(player, next, next.transform?.Position, course.complete, isReplay: true);
        else endChain();
    }

    private Role? nextTarget(Role player)
    {
        if (isCatapult()) return FightAlgorithm.getEffectHurter(player, this);

        if (_random == null)
        {
            _random = new Ramdom();
            _random.SetSeed(_seed);
        }

        return FightAlgorithm.getEffectHurter(player, this, _random);
    }

    // ---- Lines ----

    private void handleShotChainEffect(SceneObject drawn)
    {
        if (_playerRole?.transform is { } player && _targetRoles is [{ transform: { } target }, ..]) drawn.GetOrAdd<ShotChainBindler>().play(player, target);
    }

    private void handleChainLightingEffect(SceneObject drawn, Role player)
    {
        var nodes = new List<Transform>();
        foreach (var hurter in FightAlgorithm.getEffectHurters(player, this, ignoreAttackNum: true))
        {
            if (hurter.transform?.Find(effectData!.containerPath) is not { } node)
            {
                Log.Error($"闪电链特效容器路径:{effectData!.containerPath}找不到");
                return;
            }

            nodes.Add(node);
        }

        drawn.GetOrAdd<ChainLightningBindler>().play(nodes);
    }

    private void scaleToLevel()
    {
        if (!effectData!.isScale || effectData.scale is not { } scale || transform is not { } moved) return;

        var measure = effectData.p2p && _targetRoles.Length > 0 ? _targetRoles[0] : _playerRole;
        moved.LocalScale *= scale * (measure?.roleData?.curLevelData?.effectScale ?? 1);
    }

    // ---- Hooks: out to the target, and back to the thrower ----

    private void throwHook()
    {
        if (_playerRole?.transform is not { } player || _targetRoles is not [{ transform: { } target }, ..] || effectData!.selfMoveData is not { speed: > 0 } flight)
        {
            Log.Error($"特效钩子缺少速度或目标.effect id:{id}");
            endChain();
            return;
        }

        var seconds = Vector3.Distance(player.Position, target.Position) / flight.speed;
        gameObject!.GetOrAdd<HookEffectBindler>().play(player.Position, target.Position, seconds, isReturning: _isReplay, effectEnd);
    }

    private void pullHookBack()
    {
        // Its end is told to nobody: what it has caught is pulled by the server's word.
        var (player, target) = (_playerRole!, _targetRoles.FirstOrDefault());
        play(player, target, player.transform?.Position, complete: null, isReplay: true);
    }
}
