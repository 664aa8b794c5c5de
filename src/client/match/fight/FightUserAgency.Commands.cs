/*
 * Turns clicks into walks and taunts of the own avatar, and applies the commands that come in from
 * other players. A click runs from onRayHitNotify to asyncTaunt or movePlayer, which act on this
 * machine at once without waiting for the server; then the command is sent as text. Incoming text
 * passes the checks in onGetAsyncCommand before a handler may use it. For each player postion
 * holds the place as seen from the own side, and showPosition the place on the board in view.
 */
using System.Numerics;
using System.Text.Json;
using Google.Protobuf;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

// Players walk and taunt with their avatars, and see the others do so.
public sealed partial class FightUserAgency
{
    /// <summary>
    /// The ground is recognised by this object name alone; under another name a click on it would
    /// no longer start a walk.
    /// </summary>
    private const string Ground = "Plane";
    /// <summary>
    /// An object on this layer counts as an avatar, and its name is used as the player's id.
    /// </summary>
    private const int AvatarLayer = 9;

    // Each kind keeps what it doesn't set, and sends it along.
    private readonly InputCommand _tauntCommand = new();
    private readonly InputCommand _moveCommand = new();

    // ---- The own avatar ----

    private void onRayHitNotify(RayHit[] hits)
    {
        if (copyData.currentViewUserId != myUid) return;
        // Without round data the stage is null, which matches neither value, so the click goes on.
        if (copyData.getRoundData()?.stage is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTENDSTAGE) return;

        RayHit? ground = null;
        RayHit? avatar = null;
        // The order of the hits doesn't matter: one hero anywhere among them ends the click. If
        // several grounds or avatars are hit, the last of each kind counts.
        foreach (var hit in hits)
        {
            var touched = hit.Collider.Object;
            if (touched.Name == Ground) ground = hit;
            else if (touched.Layer == AvatarLayer) avatar = hit;
            // A hero is meant, not what lies behind it.
            else if (touched.Layer == RoleBindler.RoleLayer) return;
        }

        // An avatar goes before the ground, so a click that hits both taunts and doesn't walk.
        if (avatar is { } other)
        {
            asyncTaunt(other.Collider.Object.Name);
        }
        else if (ground is { } place && fightUserDataManager.moveState)
        {
            // Played before movePlayer decides, so the footprint also shows for a walk that is
            // refused, for example one that is too short.
            EffectManager.instance.play(EEffectId.FOOTPRINT, place.Point, null, null);
            if (movePlayer(myUid, place.Point) is { } way) asyncMove(way);
        }
    }

    private void asyncTaunt(string targetId)
    {
        // The pattern also fails for null, so an unknown player, a walking one and one without
        // health can't taunt.
        if (fightUserDataManager.GetUserDataById(myUid) is not { isMoving: false, hp: > 0 }) return;

        // Shown here first; the command is sent only if the own avatar exists and the target is a
        // known player.
        dispatch(FightEventType.CHESSPLAYER_TAUNT, new AvatarTaunt(myUid, targetId));
        if (getAvatar(myUid) is not { } avatar || fightUserDataManager.GetUserDataById(targetId) is not { } target) return;

        (_tauntCommand.type, _tauntCommand.playerID, _tauntCommand.targetID) = (InputCommand.Taunt, myUid, targetId);
        _tauntCommand.targetRotate = toServer(ChessPlayerPosConvert.getLookRotate(avatar.position, target.showPosition));
        sendAsyncCommand(_tauntCommand, "Taunt");
    }

    /// <summary>
    /// Returns null if the player is unknown, has no health, can't be controlled or would walk no
    /// further than ShortestWalk. Otherwise the new place and rotation are stored, the walk is
    /// dispatched, and the returned way is what asyncMove sends.
    /// </summary>
    private ConvertData? movePlayer(string uid, Vector3 point)
    {
        if (fightUserDataManager.GetUserDataById(uid) is not { hp: > 0, isCanControl: true } user) return null;

        // Height is dropped from both ends, so only the distance along the ground counts: from (1,
        // 0, 1) to (1, 3, 1) is 0 and no walk.
        var start = user.postion with { Y = 0 };
        var way = ChessPlayerPosConvert.getMoveInfo(start, point with { Y = 0 });
        if (Vector3.Distance(start, way.finalPos) <= ShortestWalk) return null;

        // Has to be set before the way is returned, because asyncMove reads upLoadRotate from it.
        way.upLoadRotate = ChessPlayerPosConvert.getFinalRotate(way, start);
        user.SetRotation(way.upLoadRotate);
        user.SetShowPostion(way.finalPos);
        user.SetPostion(way.finalPos);
        dispatch(FightEventType.CHESSPLAYER_MOVE, new AvatarWalk(uid, way));
        return way;
    }

    private void asyncMove(ConvertData way)
    {
        (_moveCommand.type, _moveCommand.playerID) = (InputCommand.Move, myUid);
        _moveCommand.targetPos = ServerVector.from(way.finalPos);
        _moveCommand.targetRotate = toServer(way.upLoadRotate);
        sendAsyncCommand(_moveCommand, "Move");
    }

    /// <summary>
    /// The command is turned into text right here, so its object can be filled again for the next
    /// one. No callback is given, so a refusal by the server isn't noticed here.
    /// </summary>
    private static void sendAsyncCommand(InputCommand command, string dataType)
    {
        var request = new Wire.BattleAsyncCommandReq { Data = command.toText(), DataType = dataType };
        ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_ASYNC_COMMAND, request.ToByteArray(), callBack: null, debugLog: false);
    }

    /// <summary>
    /// Only the turn about the Y axis is sent; an avatar's tilt is dropped.
    /// </summary>
    private static ServerVector toServer(Quaternion rotation) => ServerVector.from(new Vector3(0, Angles.ToEuler(rotation).Y, 0));

    // ---- The others' ----

    private void onGetAsyncCommand(byte[] body)
    {
        var message = Wire.BattleAsyncCommandRes.Parser.ParseFrom(body);
        // The own commands come back too. And nobody moves somebody else's avatar.
        if (message.Id == myUid || read(message.Data) is not { } command || command.playerID != message.Id) return;
        if (fightUserDataManager.GetUserDataById(command.playerID) is not { } user) return;

        // A command of any other type is ignored.
        if (command.type == InputCommand.Move) handleMoveCommand(user, command);
        else if (command.type == InputCommand.Taunt) handleTauntCommand(user, command);
    }

    private static InputCommand? read(string text)
    {
        try
        {
            // The pattern turns away null as well as numbers that aren't finite, which would
            // otherwise end up in the player's stored position and rotation.
            return InputCommand.parse(text) is { targetPos.isFinite: true, targetRotate.isFinite: true } command ? command : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"A command of another player isn't one: {error.Message}");
            return null;
        }
    }

    private void handleTauntCommand(FightUserData user, InputCommand command)
    {
        // The taunt is shown only if the watched player gives or gets it; the rotation below is
        // stored in any case.
        if (copyData.currentViewUserId == command.playerID || copyData.currentViewUserId == command.targetID)
            dispatch(FightEventType.CHESSPLAYER_TAUNT, new AvatarTaunt(command.playerID, command.targetID));
        user.SetRotation(ChessPlayerPosConvert.v3toClientQuatertion(command.targetRotate.value));
    }

    private void handleMoveCommand(FightUserData user, InputCommand command)
    {
        // This is the place from the sender's own side. It is used unchanged if the sender is the
        // watched player, and converted for a guest on the board.
        var position = ChessPlayerPosConvert.v3toClient(command.targetPos.value);
        if (isShown(user.uid))
        {
            var isWatched = user.uid == copyData.currentViewUserId;
            var shown = isWatched ? position : ChessPlayerPosConvert.getConvertPos(position);
            user.SetShowPostion(shown);
            asyncMovePlayer(user.uid, shown, isInverted: !isWatched);
        }

        // Stored even if the avatar isn't shown, so the data stay right for players out of view.
        user.SetPostion(position);
        user.SetRotation(ChessPlayerPosConvert.v3toClientQuatertion(command.targetRotate.value));
    }

    /// <summary>The avatar stands at the board that is being watched.</summary>
    private bool isShown(string uid)
    {
        // In the final round the list of its players decides alone, and the stage isn't looked at.
        if (copyData.finalRound) return copyData.finalRoundPlayer.Contains(uid);

        // Before a fight only the board's owner is there; during it CheckInMatchDataByUid decides.
        // Other stages, or no round data, give false.
        return copyData.getRoundData()?.stage switch
        {
            ERoundStage.INITREADYSTAGE or ERoundStage.FIGHTREADYSTAGE => uid == copyData.currentViewUserId,
            ERoundStage.FIGHTINGSTAGE => CheckInMatchDataByUid(uid),
            _ => false,
        };
    }

    private void asyncMovePlayer(string uid, Vector3 shown, bool isInverted)
    {
        // A missing or inactive avatar doesn't walk; its stored place is changed by the caller all
        // the same.
        if (getAvatar(uid) is not { activeSelf: true } avatar) return;

        // The way starts where the avatar stands now, not at the stored place, so a new command in
        // the middle of a walk causes no jump.
        var way = isInverted
            ? ChessPlayerPosConvert.getReverseMoveInfo(avatar.position, shown)
            : ChessPlayerPosConvert.getMoveInfo(avatar.position, shown);
        dispatch(FightEventType.CHESSPLAYER_MOVE, new AvatarWalk(uid, way));
    }
}
