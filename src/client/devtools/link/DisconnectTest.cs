using System.Globalization;
using Google.Protobuf;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client.DevTools;

/// <summary>
/// Plays the server for the order of a fight's messages: sends ten in any order, and answers after a while when some are asked
/// for again. The log must show them from 1 to 10.
/// </summary>
public sealed class DisconnectTest : Component
{
    private const int Count = 10;
    private const string TopicEnd = "/a/b";

    // In 21 of 100 steps.
    private const int AnswerChance = 20;

    private readonly List<ServerDelegate.MsgData> msgList = [];
    private readonly Queue<ServerDelegate.MsgData> lostMsgs = [];
    private FightMsgFixed fightMsgFixed = null!;
    private float time;

    /// <summary>Seconds from one message to the next.</summary>
    public float intavile { get; set; } = 0.1f;

    protected override void OnStart()
    {
        fightMsgFixed = new FightMsgFixed(onAddMsg, onSendMessage);
        createMsg();
    }

    protected override void OnFrame(float seconds)
    {
        time += seconds;
        if (time < intavile) return;

        time = 0;
        sendMsg();
        if (Chance.Range(0, 100) <= AnswerChance) sendTempMsg();
    }

    private void createMsg()
    {
        for (var index = 1u; index <= Count; index++) msgList.Add(new ServerDelegate.MsgData { index = index, topic = index + TopicEnd });
    }

    /// <summary>The last one stays the last.</summary>
    private void sendMsg()
    {
        if (msgList.Count == 0) return;

        var msg = msgList[Chance.Range(0, msgList.Count - 1)];
        msgList.Remove(msg);
        Log.Info($"send msg:{msg.topic}");
        deliver(msg);
    }

    private void sendTempMsg()
    {
        if (lostMsgs.Count == 0) return;

        Log.Info("sendTempMsg");
        while (lostMsgs.TryDequeue(out var msg)) deliver(msg);
    }

    private void deliver(ServerDelegate.MsgData msg) => fightMsgFixed.fixMsgHandler(msg, msg.topic.Split('/'));

    private void onAddMsg(ServerDelegate.MsgData msgData) => Log.Info($"on received msg index:{msgData.index}");

    /// <summary>The orderer asks for what it lacks.</summary>
    private void onSendMessage(string messageType, byte[]? buffer, MessageCallBack? callBack, bool debugLog)
    {
        var answer = new Wire.BattleMissRsp();
        foreach (var index in Wire.BattleMissReq.Parser.ParseFrom(buffer ?? []).Indexs)
        {
            answer.Msgs.Add(new Wire.BattleMiss
            {
                MsgType = index.ToString(CultureInfo.InvariantCulture) + TopicEnd, MsgContent = ByteString.CopyFromUtf8("aaa"),
            });
        }

        lostMsgs.Enqueue(new ServerDelegate.MsgData { topic = MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE, data = answer.ToByteArray() });
    }
}
