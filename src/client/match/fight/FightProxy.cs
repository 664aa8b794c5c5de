using System.Numerics;
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// Turns the server's fight messages into match data, and then into events for whoever shows them: the data has
/// changed when an event is heard. What the player does on the board goes the other way.
/// </summary>
public partial class FightProxy : ServerProxy
{
    public const string NAME = "FightProxy";

    public FightProxy() : base(NAME)
    {
    }

    public FightDataManager dataManager => copyProxy.fightDataManager;

    /// <summary>The players of the match.</summary>
    public FightUserAgency fightUserAgency { get; private set; } = null!;

    public bool isTechnologyMode => copyProxy.fightUserDataManager.isTechnologyMode;

    public CopyProxy copyProxy => retrieve<CopyProxy>();

    private CopyDataManager copyData => copyProxy.dataManager;

    private RoleDataManager roleTables => retrieve<RoleProxy>().dataManager;

    public override void onRegister()
    {
        fightUserAgency = new FightUserAgency();
        fightUserAgency.onRegister();

        answer(FightEventType.HERO_MOVE_DRAG, heroMoveDrag);
        listen(SceneEventType.ENTER_FIGHT_SCENE, onEnterFightScene);
        listen(FightEventType.ON_EXIT_FIGHT, onExitFightScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, onExitFightScene);
        answer(CopySceneDataEventType.GET_GRID_POS_BY_POSITION, getGridPosByPosition);
        answer(CopySceneDataEventType.GET_INDEX_BY_GRID_POS, getIndexByGridPos);
        answer(CopySceneDataEventType.GET_POSITION_BY_GRID_POS, getPositionByGridPos);
        listenToBoards();
        listenToFights();
    }

    public override void onRemove()
    {
        base.onRemove();
        fightUserAgency.onRemove();
    }

    // ---- The player's hand ----

    /// <summary>Asks the server to move a hero. A place that was refused is told to the caller, who puts the hero back.</summary>
    protected virtual void heroMoveDrag(HeroMove move, Action<int> reply)
    {
        var (id, cell) = (move.hero.serverId, (uint)move.cell);

        if (BoardCells.isOnBench(move.cell) && move.hero.inWait)
            ask(MessageType.CS_BATTLE_ACTION_MOVE_WAIT, new Wire.BattleAction_MoveWaitRole_Req { NServerID = id, NPos = cell }, reply);
        else if (BoardCells.isOnBench(move.cell))
            moveDown(id, cell, move.other, reply);
        else if (move.cell >= BoardCells.firstOwn)
            ask(MessageType.CS_BATTLE_ACTION_UP_ROLE, new Wire.BattleAction_UpRole_Req { NServerID = id, NPos = cell }, reply);
    }

    /// <summary>Without another hero there, the server takes it to the first free place of the bench: from there it goes on.</summary>
    private static void moveDown(uint id, uint cell, uint other, Action<int> reply)
    {
        ask(MessageType.CS_BATTLE_ACTION_DOWN_ROLE, new Wire.BattleAction_DownRole_Req { NServerID = id, NWaitServerID = other }, reply);
        if (other == 0) ask(MessageType.CS_BATTLE_ACTION_MOVE_WAIT, new Wire.BattleAction_MoveWaitRole_Req { NServerID = id, NPos = cell }, reply);
    }

    protected static void ask(string route, IMessage request, Action<int> reply) =>
        ServerDelegate.instance.sendMessage(route, request.ToByteArray(), body => reply(Wire.Result.Parser.ParseFrom(body).ErrorCode));

    // ---- Questions about cells: columns and rows count from 1 ----

    private Vector2 getGridPosByPosition(Vector3 place) => dataManager.getGridPosByPosition(place.X, place.Y, place.Z);

    private static int? getIndexByGridPos(Vector2 cell) => BoardCells.cellAt((int)cell.X, (int)cell.Y);

    private Vector3? getPositionByGridPos(Vector2 cell) => copyData.currentSceneData is CopySceneData scene
        ? dataManager.getMapGridPosition(getGridIndex(scene, (int)cell.X, (int)cell.Y))
        : null;

    /// <summary>The number of a scene's cell as it is seen: a guest sees the board from the other side.</summary>
    public int getGridIndex(CopySceneData scene, int column, int row)
    {
        var cell = BoardCells.cellAt(column, row);
        return copyData.currentViewUserId == scene.getMainUserData().ownId ? cell : BoardCells.mirrored(cell);
    }

    // ---- In and out ----

    private void onEnterFightScene()
    {
        if (GameCommon.isTest) new FightProxyHook().startHook();
    }

    private void onExitFightScene()
    {
        ServerDelegate.instance.clearFightFix();
        dataManager.resetRageStatus();
        Timmer.instance.removeCallBacksOf<IPartOfMatch>();
        GameCommon.instance.loader?.clear();
        EffectManager.instance.destroy();
    }
}
