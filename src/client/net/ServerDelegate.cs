using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;

namespace Orveline.Client;

/// <summary>Takes the body of a message from the server.</summary>
public delegate void MessageCallBack(byte[] data);

/// <summary>
/// The one connection to the game server: sends requests, brings each reply to whoever asked, and each push
/// to the handler of its topic.
/// <para>
/// A request that wants a reply is sent on its route with a number behind it ("Fight/actionUpRoleReq/12");
/// the reply comes on the same topic. Topics with "E//" have scrambled requests, those with "C//" packed
/// answers. Messages arrive on a thread of the MQTT client, wait in a queue, and are handled on the main
/// thread, once a frame. Reconnecting is the business of <see cref="LoginProxy"/>.
/// </para>
/// </summary>
public class ServerDelegate
{
    private const string PackedMark = "C//";
    private const string ScrambledMark = "E//";

    private static readonly Singleton<ServerDelegate> _instance = new(() => new ServerDelegate());

    // Handlers of pushes by their route, and of awaited replies by route and number. Main thread only.
    private readonly Dictionary<string, MessageSendData> _sendDatas = [];

    // The receiving thread fills one queue while the main thread empties the other.
    private Queue<MsgData> _receiveMsgQueue = new();
    private Queue<MsgData> _gameWorkQueue = new();

    // Guards the work queue, the series number, and every change of connection and state.
    private readonly Lock _lockObj = new();

    private readonly FightMsgFixed _msgFixed;
    private ushort _seriesNum;
    private volatile MqttConnection? _mqtt;
    private volatile ConnectState _connectState;
    private string _host = "";
    private int _port;
    private Action<bool>? _csConnectCb;
    private LuaFunction? _luaConnectCb;

    // Whoever asked to connect hasn't been told yet how it went.
    private bool _isOutcomeDue;

    public ServerDelegate()
    {
        _msgFixed = new FightMsgFixed(addReceivedMsg, sendMessage);
    }

    public enum ConnectState
    {
        CLOSE = 0,

        /// <summary>A worker thread is connecting.</summary>
        START_CONNECT_SERVER = 1,

        /// <summary>It failed; the main thread doesn't know yet.</summary>
        CONNECT_FAUILT = 2,

        /// <summary>It worked; the main thread doesn't know yet.</summary>
        CONNECT_SUCCES = 3,

        /// <summary>Connected: messages are handled.</summary>
        CONNECTTING = 4,

        /// <summary>The connection was lost; the main thread doesn't know yet.</summary>
        DISCONNECT = 5,
    }

    public static ServerDelegate instance => _instance.Value;

    public ConnectState GetConnectState => _connectState;

    /// <summary>Connects, unless there is a connection. Both callbacks hear on the main thread how it went.</summary>
    public void connect(string host, int port, Action<bool>? csCb, LuaFunction? luaCb)
    {
        if (_connectState != ConnectState.CLOSE)
        {
            Log.Warning("服务器已经连接中...");
            return;
        }

        Facade.instance.listen(CoreEventType.ENERT_FRAME, loop);
        (_host, _port, _csConnectCb, _luaConnectCb) = (host, port, csCb, luaCb);
        _isOutcomeDue = true;
        Log.Info($"Start connect to server:{host}:{port}");

        var connection = new MqttConnection(onPublish, onClosed);
        replaceConnection(connection, ConnectState.START_CONNECT_SERVER);
        connection.Open(host, port, onConnectEnded);
    }

    /// <summary>Ends the connection, if there is one. Nobody is told.</summary>
    /// <param name="isComingBack">as if the connection were lost: the server keeps the player's place</param>
    public void close(bool isComingBack = false)
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, loop);
        replaceConnection(null, ConnectState.CLOSE, isComingBack);
    }

    /// <summary>Closes, and forgets what belongs to the game that ends: awaited replies, handlers of the scripts, waiting messages.</summary>
    public void clear()
    {
        close();
        foreach (var entry in _sendDatas.Values.Where(entry => entry.isReply || entry.callBackLua != null).ToList())
            _sendDatas.Remove(entry.id);
        clearQueues();
        clearFightFix();
    }

    /// <summary>Closes for good: the program may end at once.</summary>
    public void destory()
    {
        var connection = _mqtt;
        close();
        connection?.WaitForGoodbye();
        _sendDatas.Clear();
        clearQueues();
    }

    /// <summary>A match is over: forgets which of its numbered messages came.</summary>
    public void clearFightFix() => _msgFixed.clear();

    // ---- Handlers of pushes ----

    public void registMessage(string messageType, MessageCallBack callBack, bool debugLog = true) =>
        registMessage(messageType, callBack, null, null, debugLog);

    public void registMessage(string messageType, LuaFunction callBackLua, LuaTable? luaThis, bool debugLog = true) =>
        registMessage(messageType, null, callBackLua, luaThis, debugLog);

    public void registMessage(
        string messageType, MessageCallBack? callBack, LuaFunction? callBackLua, LuaTable? luaThis, bool debugLog)
    {
        var entry = new MessageSendData(messageType, callBack, callBackLua, luaThis, debugLog, isReply: false);
        if (!_sendDatas.TryAdd(messageType, entry)) Log.Error($"重复注册消息 type = {messageType}");
    }

    public void cancelMessage(string messageType) => _sendDatas.Remove(messageType);

    // ---- Sending ----

    public void sendMessage(string messageType, bool debugLog = true) =>
        sendMessage(messageType, null, null, null, null, null, debugLog);

    public void sendMessage(string messageType, ByteBuffer? buffer, MessageCallBack? callBack, bool debugLog = true) =>
        sendMessage(messageType, buffer, null, callBack, null, null, debugLog);

    /// <param name="bytes">On a route with "E//" these are scrambled in place: hand in an array of their own.</param>
    public void sendMessage(string messageType, byte[]? bytes, MessageCallBack? callBack, bool debugLog = true) =>
        sendMessage(messageType, null, bytes, callBack, null, null, debugLog);

    public void sendMessage(
        string messageType, ByteBuffer? buffer, LuaFunction? callBackLua, LuaTable? luaThis, bool debugLog = true) =>
        sendMessage(messageType, buffer, null, null, callBackLua, luaThis, debugLog);

    public void sendMessage(
        string messageType, byte[]? bytes, LuaFunction? callBackLua, LuaTable? luaThis, bool debugLog = true) =>
        sendMessage(messageType, null, bytes, null, callBackLua, luaThis, debugLog);

    /// <summary>Sends one message. From the receiving thread only without a callback.</summary>
    public void sendMessage(
        string messageType, ByteBuffer? buffer, byte[]? bytes, MessageCallBack? callBack,
        LuaFunction? callBackLua, LuaTable? luaThis, bool debugLog)
    {
        if (_connectState != ConnectState.CONNECTTING) MainThread.Post(showDisconnected);
        if (_mqtt is not { } connection) return;

        var number = nextSeriesNum();
        var topic = messageType;
        if (callBack != null || callBackLua != null)
        {
            topic = $"{messageType}/{number}";
            // A number comes again after 65,535 sends: whoever still waits under it gives way.
            _sendDatas[topic] = new MessageSendData(topic, callBack, callBackLua, luaThis, debugLog, isReply: true);
        }

        // The server expects a body, even where there is nothing to say.
        var body = bytes ?? buffer?.ToBytes() ?? new byte[2];
        if (topic.Contains(ScrambledMark)) BodyMask.Apply(body);
        connection.Publish(topic, body);
    }

    private ushort nextSeriesNum()
    {
        lock (_lockObj)
        {
            var number = ++_seriesNum;
            if (number == ushort.MaxValue) _seriesNum = 1;
            return number;
        }
    }

    private static void showDisconnected() => UITools.showTween(CsCallLua.getTipsText("duanxianchonglian6") ?? "");

    // ---- Connecting and closing ----

    private void onConnectEnded(MqttConnection connection)
    {
        lock (_lockObj)
        {
            // Closed meanwhile, or connected anew: whoever did that has closed this one too.
            if (_mqtt != connection) return;

            if (connection.IsConnected)
            {
                _connectState = ConnectState.CONNECT_SUCCES;
                return;
            }

            _mqtt = null;
            _connectState = ConnectState.CONNECT_FAUILT;
        }

        connection.Close();
    }

    private void replaceConnection(MqttConnection? connection, ConnectState state, bool isComingBack = false)
    {
        MqttConnection? old;
        lock (_lockObj)
        {
            old = _mqtt;
            _mqtt = connection;
            _connectState = state;
        }

        old?.Close(isComingBack);
    }

    private void onClosed(MqttConnection connection)
    {
        lock (_lockObj)
        {
            // Late news of an old connection mean nothing; how connecting went is told by the connect itself.
            if (_mqtt != connection || _connectState is ConnectState.CLOSE or ConnectState.START_CONNECT_SERVER) return;
            _connectState = ConnectState.DISCONNECT;
        }
    }

    // ---- Once a frame ----

    private void loop()
    {
        switch (_connectState)
        {
            case ConnectState.CONNECT_FAUILT or ConnectState.DISCONNECT:
                if (_connectState == ConnectState.DISCONNECT) Log.Error("on socket disconnected....");
                if (_isOutcomeDue)
                {
                    tellOutcome(false);
                    Log.Error($"connect to server fauilt!!! tcp:{_host}:{_port}");
                }

                onDisconnected();
                break;
            case ConnectState.CONNECT_SUCCES when markAnnounced():
                tellOutcome(true);
                break;
            case ConnectState.CONNECTTING:
                handleMessages();
                break;
        }
    }

    /// <summary>False when the connection was lost in this very moment.</summary>
    private bool markAnnounced()
    {
        lock (_lockObj)
        {
            if (_connectState != ConnectState.CONNECT_SUCCES) return false;
            _connectState = ConnectState.CONNECTTING;
            return true;
        }
    }

    private void tellOutcome(bool isConnected)
    {
        _isOutcomeDue = false;
        // A callback may connect anew, with callbacks of its own.
        var (csCb, luaCb) = (_csConnectCb, _luaConnectCb);
        if (csCb != null) Guard.Run(() => csCb(isConnected), "connected");
        if (luaCb != null) Guard.Run(() => luaCb.Call(isConnected), "connected");
    }

    private void onDisconnected()
    {
        // Unless a callback has closed or connected anew by now.
        lock (_lockObj)
        {
            if (_connectState is not (ConnectState.CONNECT_FAUILT or ConnectState.DISCONNECT)) return;
            _connectState = ConnectState.CLOSE;
        }

        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, loop);
        Facade.instance.dispatch(NetWorkEvent.SERVER_DISCONNECT, toLua: true);
    }

    private void handleMessages()
    {
        lock (_lockObj) (_receiveMsgQueue, _gameWorkQueue) = (_gameWorkQueue, _receiveMsgQueue);
        while (_receiveMsgQueue.TryDequeue(out var msgData)) onReceivedMessage(msgData);
    }

    private void onReceivedMessage(MsgData msgData)
    {
        if (!_sendDatas.TryGetValue(msgData.topic, out var entry))
        {
            Log.Warning($"没有注册协议,message type:{msgData.topic}");
            return;
        }

        if (msgData.id != 0) _sendDatas.Remove(msgData.topic);
        if (entry.callBack != null) Guard.Run(() => entry.callBack(msgData.data), msgData.topic);
        if (entry.callBackLua != null) Guard.Run(() => entry.callBackLua.Call(entry.luaThis, msgData.data), msgData.topic);
    }

    // ---- On the receiving thread ----

    private void onPublish(MqttConnection connection, string topic, byte[] body)
    {
        if (_mqtt != connection) return;

        var msgData = new MsgData { topic = topic, data = body };
        if (topic.Contains(PackedMark))
        {
            try
            {
                msgData.data = GZipUtils.Decompress(body);
            }
            catch (InvalidDataException error)
            {
                Log.Warning($"dropped: {topic}: {error.Message}");
                return;
            }
        }

        var marksEnd = topic.LastIndexOf("//", StringComparison.Ordinal);
        var parts = (marksEnd < 0 ? topic : topic[(marksEnd + 2)..]).Split('/');
        Log.Info($"receive message messateType={topic}");
        if (_msgFixed.fixMsgHandler(msgData, parts)) return;

        if (parts.Length > 2 && uint.TryParse(parts[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var id))
            msgData.id = id;
        addReceivedMsg(msgData);
    }

    private void addReceivedMsg(MsgData msgData)
    {
        lock (_lockObj) _gameWorkQueue.Enqueue(msgData);
    }

    private void clearQueues()
    {
        lock (_lockObj) _gameWorkQueue.Clear();
        _receiveMsgQueue.Clear();
    }

    /// <summary>Who handles the messages of one topic.</summary>
    private sealed class MessageSendData(
        string id, MessageCallBack? callBack, LuaFunction? callBackLua, LuaTable? luaThis, bool debugLog, bool isReply)
    {
        public string id { get; } = id;

        public MessageCallBack? callBack { get; } = callBack;

        public LuaFunction? callBackLua { get; } = callBackLua;

        /// <summary>First argument of the Lua function.</summary>
        public LuaTable? luaThis { get; } = luaThis;

        public bool debugLog { get; } = debugLog;

        /// <summary>Waits for one message only.</summary>
        public bool isReply { get; } = isReply;
    }

    /// <summary>One received message.</summary>
    public sealed class MsgData
    {
        /// <summary>Place in the order of a fight's messages; 0 for all others.</summary>
        public uint index { get; set; }

        /// <summary>Number of the request that this answers; 0 for a push.</summary>
        public uint id { get; set; }

        /// <summary>The key under which its handler is found.</summary>
        public string topic { get; set; } = "";

        public byte[] data { get; set; } = [];
    }
}
