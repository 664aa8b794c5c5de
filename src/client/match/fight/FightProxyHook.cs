using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>On a server for testing, heroes can be put anywhere, also on the rival's half. This takes the place of the usual moves.</summary>
public sealed class FightProxyHook : Participant
{
    private CopyDataManager data => retrieve<CopyProxy>().dataManager;

    /// <summary>From now on nobody else hears of a hero's move.</summary>
    public void startHook()
    {
        removeEventListeners(FightEventType.HERO_MOVE_DRAG.name);
        facade.answer(FightEventType.HERO_MOVE_DRAG, heroMoveDrag);
    }

    private void heroMoveDrag(HeroMove move, Action<int> reply)
    {
        if (BoardCells.isOnBench(move.cell)) return;

        var myUid = GameCommon.instance.myUserData.uid ?? "";
        var (target, cell) = (myUid, move.cell);
        if (cell < BoardCells.firstOwn)
        {
            if (data.getCopySceneDataByUserId(myUid) is not { } scene) return;
            (target, cell) = (scene.uidUp == myUid ? scene.uidDown : scene.uidUp, BoardCells.mirrored(cell));
        }

        Log.Info($"上阵棋子 ======{move.hero.serverId}");
        var request = new Wire.FightTestUpRole { OwnerUid = move.hero.ownerUserID ?? "", TargetUid = target, RoleId = move.hero.serverId, TagPos = (uint)cell };
        ServerDelegate.instance.sendMessage(MessageType.CS_FIGHT_TEST_UP_ROLE, request.ToByteArray(), onReply);
    }

    private static void onReply(byte[] body)
    {
        var error = Wire.Result.Parser.ParseFrom(body).ErrorCode;
        if (error != 0) Log.Info($"棋子上阵失败:{error}");
    }
}
