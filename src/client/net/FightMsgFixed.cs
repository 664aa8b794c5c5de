using System.Globalization;
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Puts one message into the queue of the main thread.</summary>
public delegate void MsgFun(ServerDelegate.MsgData msgData);

/// <summary>Sends one message to the server.</summary>
public delegate void SendMessageFun(string messageType, byte[]? buffer, MessageCallBack? callBack, bool debugLog);

/// <summary>
/// Brings the pushes of a fight into their order. The server numbers them: "7/Fight/useSkill". One that
/// comes early is held until the ones before it are there, and the server is asked for these.
/// <para>
/// Outside of a fight numbered pushes are dropped. A fight begins with number 1; a player who comes back
/// into a running one asks for all of it, and goes on from "Fight/reconnectScene".
/// </para>
/// Messages come on the receiving thread, the rest on the main thread: one lock guards everything.
/// </summary>
public class FightMsgFixed
{
    private const int MostLostInOneRequest = 1024;
    private const float AnswerSeconds = 1;

    private static readonly Lock lockObj = new();

    private readonly MsgFun _addMsgFun;
    private readonly SendMessageFun _sendMsgFun;

    // Came early, by their number.
    private readonly Dictionary<uint, ServerDelegate.MsgData> _delayMsgs = [];

    // The numbers that this fight has asked for and that aren't here yet.
    private readonly HashSet<uint> _waitReceiveMsgIds = [];

    // The number whose turn it is; 0: that of the next push, whatever it is.
    private uint _nextMsgIndex;
    // The last request was neither answered nor given up.
    private bool _isRequestOut;
    private int _requests;
    private bool isGetFightAllData;
    private bool isFightState;

    public FightMsgFixed(MsgFun addMsgFun, SendMessageFun sendMsgFun)
    {
        _addMsgFun = addMsgFun ?? throw new ArgumentNullException(nameof(addMsgFun), "[MsgFixed] AddMsgFun不能为空");
        _sendMsgFun = sendMsgFun ?? throw new ArgumentNullException(nameof(sendMsgFun), "[MsgFixed] SendMessageFun不能为空");
    }

    /// <summary>The match is left: nothing of it may reach the next one.</summary>
    public void clear()
    {
        lock (lockObj)
        {
            isFightState = false;
            forgetOrder();
        }
    }

    /// <summary>Looks at every received message. True: it is taken, and delivered from here when its turn has come.</summary>
    /// <param name="topicStrList">The topic's parts behind its marks.</param>
    public bool fixMsgHandler(ServerDelegate.MsgData msgData, IReadOnlyList<string> topicStrList)
    {
        lock (lockObj)
        {
            if (topicStrList.Count == 3) return onThreePartTopic(msgData, topicStrList);

            switch (msgData.topic)
            {
                case MessageType.SC_BATTLE_RECONNECT_SCENE:
                    GameCommon.instance.isReconnect = true;
                    isFightState = true;
                    return false;
                case MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE:
                    onLostMsgResponse(msgData.data);
                    return true;
                case MessageType.SC_BATTLE_RECONNECT_END:
                    onResetReconnectData();
                    return false;
                default:
                    return false;
            }
        }
    }

    /// <summary>A numbered push, or the reply to a request: that one isn't ours.</summary>
    private bool onThreePartTopic(ServerDelegate.MsgData msgData, IReadOnlyList<string> parts)
    {
        if (parts[0] == "1") isFightState = true;
        if (!tryReadIndex(parts, out var index)) return false;

        msgData.index = index;
        msgData.topic = $"{parts[1]}/{parts[2]}";
        addMsgHandler(msgData);
        return true;
    }

    private void addMsgHandler(ServerDelegate.MsgData msgData)
    {
        if (!isFightState)
        {
            askForWholeFight();
            return;
        }

        isGetFightAllData = false;
        if (_nextMsgIndex == 0 || msgData.index == 1) _nextMsgIndex = msgData.index;

        if (msgData.index < _nextMsgIndex)
        {
            Log.Error("[MsgFixed] addMsgHandler 消息序号错误,消息序号不能比下一个消息序号小," + place(msgData));
            return;
        }

        if (msgData.index == _nextMsgIndex)
        {
            deliver(msgData);
        }
        else
        {
            addDelayMsg(msgData);
            lostMsgRequest(msgData.index);
        }

        sendDelayMsgs();
    }

    private void askForWholeFight()
    {
        if (isGetFightAllData) return;
        Log.Info("====CS_BATTLE_RECONNECT_ENTER_FIGHT");
        _sendMsgFun(MessageType.CS_BATTLE_RECONNECT_ENTER_FIGHT, null, null, true);
        isGetFightAllData = true;
    }

    private void deliver(ServerDelegate.MsgData msgData)
    {
        _nextMsgIndex++;
        _addMsgFun(msgData);
    }

    private void addDelayMsg(ServerDelegate.MsgData msgData)
    {
        if (msgData.index < _nextMsgIndex)
        {
            Log.Error("[MsgFixed] addDelayMsg 新增消息序列不能小于下一个消息序列," + place(msgData));
            return;
        }

        _delayMsgs[msgData.index] = msgData;
    }

    /// <summary>Delivers what was held, as far as there is no gap.</summary>
    private void sendDelayMsgs()
    {
        while (_delayMsgs.Remove(_nextMsgIndex, out var msgData)) deliver(msgData);
    }

    // ---- Lost pushes ----

    /// <summary>Asks for everything that is missing before this number; one request at a time.</summary>
    private void lostMsgRequest(uint index)
    {
        if (_nextMsgIndex >= index || _isRequestOut) return;

        var request = new Wire.BattleMissReq();
        for (var k = _nextMsgIndex; k < index && request.Indexs.Count < MostLostInOneRequest; k++)
        {
            if (_delayMsgs.ContainsKey(k)) continue;
            request.Indexs.Add(k);
            _waitReceiveMsgIds.Add(k);
        }

        if (request.Indexs.Count == 0) return;
        Log.Info($"[MsgFixed] request lost msg,leng:{request.Indexs.Count}, list:{request.Indexs}");
        _sendMsgFun(MessageType.CS_BATTLE_MISS_PACKAGE_REQUEST, request.ToByteArray(), null, true);
        _isRequestOut = true;
        var number = ++_requests;
        MainThread.Post(() => Timmer.instance.addDelayCallBack(AnswerSeconds, onRequestTimeOut, number));
    }

    /// <summary>No answer came in time: the next early push may ask again.</summary>
    private void onRequestTimeOut(object? data)
    {
        lock (lockObj)
        {
            if (_requests.Equals(data)) _isRequestOut = false;
        }
    }

    private void onLostMsgResponse(byte[] data)
    {
        Wire.BattleMissRsp response;
        try
        {
            response = Wire.BattleMissRsp.Parser.ParseFrom(data);
        }
        catch (InvalidProtocolBufferException error)
        {
            Log.Error($"[MsgFixed] {MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE}: {error.Message}");
            return;
        }

        if (response.ErrorCode != 0)
        {
            // Asking again at once would be refused again: that has time until the request is given up.
            Log.Info($"[MsgFixed] FightMsgManager, 请求丢失的包, 返回错误码, ErrorCode={response.ErrorCode}");
            return;
        }

        Log.Info($"[MsgFixed] lost messages: {data.Length} bytes, {response.Msgs.Count} messages");
        var messages = response.Msgs.Select(readLostMsg).OfType<ServerDelegate.MsgData>().ToList();
        // The answer to a fight that was left would take the place of this fight's own messages.
        if (!messages.Exists(message => _waitReceiveMsgIds.Contains(message.index))) return;

        _isRequestOut = false;
        foreach (var message in messages.Where(message => message.index >= _nextMsgIndex))
        {
            if (!_waitReceiveMsgIds.Remove(message.index)) Log.Error("[MsgFixed] 列表里面找不到丢失的消息id,这里不应该出现这种问题。");
            addDelayMsg(message);
        }

        sendDelayMsgs();
        // What came early while the request was out may have left further gaps, and perhaps no push follows that would ask for them.
        if (_delayMsgs.Count > 0) lostMsgRequest(_delayMsgs.Keys.Max());
    }

    private static ServerDelegate.MsgData? readLostMsg(Wire.BattleMiss lost)
    {
        var parts = lost.MsgType.Split('/');
        if (parts.Length == 3 && tryReadIndex(parts, out var index))
            return new ServerDelegate.MsgData { index = index, topic = $"{parts[1]}/{parts[2]}", data = lost.MsgContent.ToByteArray() };

        Log.Error($"[MsgFixed] lost message \"{lost.MsgType}\": number, module and name expected");
        return null;
    }

    // ---- Coming back ----

    private void onResetReconnectData()
    {
        Log.Info("[MsgFixed] 断线重连清理所有数据");
        forgetOrder();
    }

    private void forgetOrder()
    {
        _delayMsgs.Clear();
        _waitReceiveMsgIds.Clear();
        _isRequestOut = false;
        _nextMsgIndex = 0;
    }

    private static bool tryReadIndex(IReadOnlyList<string> parts, out uint index) =>
        uint.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out index);

    private string place(ServerDelegate.MsgData msgData) =>
        $"currentIndex:{msgData.index},nextIndex:{_nextMsgIndex},msgTopic:{msgData.topic}";
}
