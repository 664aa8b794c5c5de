using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Client.Move;
using Orveline.Client.Roles;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What stands on a board: a hero, or a player's avatar.</summary>
public interface IRole;

/// <summary>
/// One hero on a board: its data, its model, and what it does. A scene creates and places it; the fight tells it to
/// step, strike, suffer and die. The model may come later: what needs it waits.
/// </summary>
[ScriptVisible]
public sealed partial class Role : IRole
{
    /// <summary>The angle of who looks at the player.</summary>
    public const float FacingPlayer = 180;

    private const float TurnSeconds = 0.5f;
    private const string HurtNode = "hurt";
    private const string EffectNode = "effect";

    // What the pointer meets.
    private static readonly Vector3 _bodyCenter = new(0, 1.5f, 0);
    private static readonly Vector3 _bodySize = new(2.5f, 3, 2.5f);

    private readonly RoleStateController _stateController;
    private readonly BuffManager _buffManager;
    private SceneObject? _gameObject;
    private Transform? _parent;
    private Vector3 _lastPosition;
    private Quaternion _lastRotation = Quaternion.Identity;
    private float _initAngle = FacingPlayer;
    private int _modelRequest;

    // What waits for the model.
    private Action<RoleBindler>? _onBound;
    private bool _isWaitSetBid;
    private bool _isWaitShowBlood;
    private bool _isShowNormalBlood;

    /// <param name="onBound">gets the view once, when there is one</param>
    public Role(RoleData? data, Action<RoleBindler>? onBound = null)
    {
        _stateController = new RoleStateController(this);
        _buffManager = new BuffManager(this);
        if (data == null)
        {
            Log.Error("初始化role的时候传入的roledate为空");
            return;
        }

        (roleData, _onBound) = (data, onBound);
        getAssets(null);
    }

    /// <summary>None once the role is destroyed.</summary>
    public RoleData? roleData { get; private set; }

    public uint serverId => roleData?.serverId ?? 0;

    public int confId => roleData?.configId ?? 0;

    public bool isDeath => roleData is not { isDeath: false };

    public bool isMyRole => roleData is { isMyRole: true };

    public bool isMonster => roleData is { isMonster: true };

    /// <summary>Stands on the other side, as the board is watched.</summary>
    public bool isEnemy { get; init; }

    public bool isDestroy { get; set; }

    /// <summary>None while the model is being loaded.</summary>
    public SceneObject? gameObject => _gameObject.Exists() ? _gameObject : null;

    public Transform? transform => gameObject?.Transform;

    public RoleBindler? Bindler { get; private set; }

    public RoleAction roleAction { get; } = new();

    public MoveStateManager moveController { get; } = new();

    // ---- Where it stands ----

    /// <summary>Also while the model is being loaded.</summary>
    public Vector3 position => transform?.Position ?? _lastPosition;

    public void setParentAndPosition(Transform parent, Vector3 position)
    {
        _parent = parent;
        singleSetPosition(position);
    }

    public void singleSetPosition(Vector3 position)
    {
        _lastPosition = position;
        if (Bindler != null) updateBindler();
    }

    /// <summary>Puts it on a place of the bid stage.</summary>
    public void setBidParent(Transform slot)
    {
        (_parent, _isWaitSetBid) = (slot, true);
        if (Bindler != null) updateBindler();
    }

    public void setAngle(float yaw)
    {
        _initAngle = yaw;
        if (transform is { } model) model.EulerAngles = new Vector3(0, yaw, 0);
    }

    /// <summary>Heroes of the near half turn to the enemy.</summary>
    public void rotateAction()
    {
        if (transform is { Position.Z: <= 0 } model && _initAngle >= FacingPlayer) Tweens.Rotate(model, Vector3.Zero, TurnSeconds);
    }

    public Transform? findNode(string path) => Bindler?.findNode(path);

    /// <summary>Keeps the place where blows land in front of the body, whatever it is turned to.</summary>
    public void updateHurtNodePosition()
    {
        if (findNode(HurtNode) is not { } hurt || findNode(EffectNode) is not { } body) return;

        var distance = Vector3.Distance(hurt.Position, body.Position);
        hurt.Position = body.Position - new Vector3(0, 0, distance);
    }

    // ---- Seen or not ----

    public void show()
    {
        if (isDestroy)
        {
            destory();
            return;
        }

        // Who fell before its model came stays away.
        if (Bindler == null || isDeath) return;
        Bindler.show();
        moveController.start();
        if (!_stateController.start()) stopActing();
    }

    public void hide()
    {
        if (Bindler == null) return;
        // Whoever hid for a skill comes back with its end.
        _stateController.stop();
        moveController.stop();
        Bindler.hide();
    }

    public void showNormalBlood()
    {
        _isShowNormalBlood = true;
    }

    public void showBlood()
    {
        _isWaitShowBlood = true;
    }

    // ---- What it does ----

    public void idle() => _stateController.input(RoleStateType.IDLE_STATE, null);

    /// <summary>A condition keeps it from stirring.</summary>
    internal bool isHeld => _buffManager.holds;

    /// <summary>Ends what it is doing. One that stands needs no order.</summary>
    internal void stopActing()
    {
        if (_stateController.currentType != RoleStateType.IDLE_STATE) idle();
    }

    public void jump(Vector3 end, float time, Vector3? lookAt = null, Action? onComplete = null) => _stateController.input(
        RoleStateType.JUMP_STATE, new MoveData { targetPosition = end, duration = time, lookAtPosition = lookAt, onComplete = onComplete });

    public void move(Vector3 end, Action? onComplete = null) =>
        _stateController.input(RoleStateType.MOVE_STATE, new MoveData { targetPosition = end, onComplete = onComplete });

    public void useSkill(AttackData data) => _stateController.input(RoleStateType.SKILL_STATE, data);

    public void cancelSkill(CancelData data) => _stateController.changeState(RoleStateType.IDLE_STATE, null);

    public void hurt(HurtData data) => _stateController.input(RoleStateType.HURT_STATE, data);

    public void death()
    {
        var sound = roleData?.deathSoundId;
        _stateController.input(RoleStateType.DEATH_STATE, null);
        if (sound is { } id) Facade.instance.dispatch(SoundEvent.PLAY_SOUND, id, toLua: true);
    }

    public void revive(ReviceData data) => _stateController.input(RoleStateType.REVIVE_STATE, data);

    public void win() => roleAction.startAction("win", loop: true);

    /// <summary>Lands after it was lifted on to the board; from the bench it makes an entrance.</summary>
    public void moveUpEnd()
    {
        if (Bindler == null || roleData is not { } data) return;

        const int lastCell = BoardCells.firstOnBench - 1;
        if (data.initGridIndex < lastCell && data.frontGridIndex == -1) return;
        var cameFromBench = data.initGridIndex < lastCell && BoardCells.isOnBench(data.frontGridIndex);
        roleAction.startAction("jump_3", loop: false, cameFromBench ? jump_3End : _ => roleAction.idle());
    }

    public void jump_3End(object? data) => roleAction.startAction("born", loop: false, _ => roleAction.idle());

    // ---- The model ----

    /// <summary>It has a star more, and the model that goes with it.</summary>
    public void upgrade()
    {
        hide();
        if (transform is { } old)
        {
            (_lastPosition, _lastRotation) = (old.Position, old.Rotation);
            // It may be in the player's hand.
            var outline = _outline;
            giveModelBack();
            _outline = outline;
        }

        _isShowNormalBlood = true;
        getAssets(null);
    }

    /// <summary>Takes a model that waits, copies the template, or has it loaded first.</summary>
    public void getAssets(Action? onLoadCallBack)
    {
        if (roleData is not { } data) return;
        if (string.IsNullOrEmpty(data.currentFightModelId))
        {
            Log.Error($"role getAssets error configId :{data.configId}");
            return;
        }

        var (modelId, request) = (data.currentFightModelId, ++_modelRequest);
        if (Facade.instance.retrieve<RoleMediator>().getRoleResource(modelId) is { } model)
        {
            takeModel(model);
            return;
        }

        Mediator.loadResourceByIds(_ =>
        {
            // Meanwhile it may have got another star, or be gone.
            if (roleData == null || request != _modelRequest || Mediator.getAssetById(modelId) is not Template template) return;
            takeModel(template.Create(null, modelId));
            onLoadCallBack?.Invoke();
        }, LoadPanelType.NONE, 0, modelId);
    }

    private void takeModel(SceneObject model)
    {
        if (model.Get<BoxCollider>() == null) model.Add(new BoxCollider { Center = _bodyCenter, Size = _bodySize });
        model.Transform.LocalPosition = Vector3.Zero;
        (_gameObject, Bindler) = (model, model.GetOrAdd<RoleBindler>());
        Bindler.confId = confId;
        if (_outline is { } line) showEquipSelectSelfEffect(line.Colour, line.Width);
        // Until it is shown.
        Bindler.hide();
        if (_parent.Exists()) updateBindler();

        var onBound = _onBound;
        _onBound = null;
        onBound?.Invoke(Bindler);
    }

    /// <summary>Puts the model where the role stands, and does what has waited for it.</summary>
    private void updateBindler()
    {
        var (view, model) = (Bindler!, transform!);
        (view.serverId, view.userId) = (serverId, roleData!.ownerUserID ?? "");
        view.showOwner(!isEnemy, roleData!.level);
        model.SetParent(_parent);
        moveController.updateTransform(model);
        roleAction.setAnimatorPlayer(view.animatorPlayer);
        (model.Position, model.Rotation, model.LocalScale) = (_lastPosition, _lastRotation, Vector3.One);
        setAngle(_initAngle);
        makeSureOfHurtNode(model);
        updateHurtNodePosition();
        show();

        if (_isWaitSetBid)
        {
            (model.LocalPosition, model.LocalEulerAngles) = (Vector3.Zero, Vector3.Zero);
            _isWaitSetBid = false;
        }

        playWaitingEffect();
        if (_isWaitShowBlood) Facade.instance.dispatch(FightEventType.SHOW_BLOOD_AND_MAGIC, this);
        if (_isShowNormalBlood) Facade.instance.dispatch(FightEventType.ON_ADD_ROLE_SUCCESS, this);
        (_isWaitShowBlood, _isShowNormalBlood) = (false, false);
        playWaitingFightEffect();
    }

    private static void makeSureOfHurtNode(Transform model)
    {
        if (model.Find(HurtNode) != null) return;

        var body = model.Find(EffectNode)?.LocalPosition ?? _bodyCenter;
        new SceneObject(HurtNode, model.Object).Transform.LocalPosition = new Vector3(0, body.Y, body.Z - 0.4f);
    }

    /// <summary>The next hero gets the model, so nothing of this one may stay on it.</summary>
    private void giveModelBack()
    {
        recovery();
        roleAction.setAnimatorPlayer(null);
        moveController.updateTransform(null);
        Facade.instance.retrieve<RoleMediator>().reciveRoleResource(_gameObject!);
        (_gameObject, Bindler) = (null, null);
    }

    // ---- The end ----

    /// <summary>As it was before the fight: own model, own looks, no effects and no buffs.</summary>
    public void recovery()
    {
        removeAllBuff();
        recoveryModel();
        clearEffects();
        removeEquipSelectSelfEffect(null, -1);
    }

    public void destory()
    {
        if (isDestroy)
        {
            Log.Warning($"重复destory...serverId:{serverId};confId:{confId}");
            return;
        }

        isDestroy = true;
        Log.Info($"destory role: serverId:{serverId};confId:{confId}");
        _stateController.destory();
        roleAction.stop();
        if (gameObject != null) giveModelBack();
        moveController.destory();
        roleAction.destory();
        _buffManager.destroy();
        roleData = null;
    }
}
