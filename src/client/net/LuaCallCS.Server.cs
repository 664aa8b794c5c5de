using System.Globalization;
using System.Text.Json.Nodes;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// The game server. A function gets the script table and the body of the message as a byte string.
public sealed partial class LuaCallCS
{
    private const string LogoutPath = "/mirlok/public/api/logout";

    /// <summary>Hears every push of a route.</summary>
    public static void registMessage(string messageType, LuaFunction callBack, LuaTable? luaThis = null, bool debugLog = true) =>
        ServerDelegate.instance.registMessage(messageType, callBack, luaThis, debugLog);

    public static void cancelMessage(string messageType) => ServerDelegate.instance.cancelMessage(messageType);

    /// <summary>Sends a request; the function, if there is one, gets the reply.</summary>
    public static void sendMessage(
        string messageType, ByteBuffer? buffer = null, LuaFunction? callBack = null, LuaTable? luaThis = null, bool debugLog = true) =>
        ServerDelegate.instance.sendMessage(messageType, buffer, callBack, luaThis, debugLog);

    /// <summary>The same with an encoded message. An empty one is sent as no body.</summary>
    public static void sendMessageByPb(
        string messageType, byte[]? bytes = null, LuaFunction? callBack = null, LuaTable? luaThis = null, bool debugLog = true) =>
        ServerDelegate.instance.sendMessage(messageType, bytes is { Length: > 0 } ? bytes : null, callBack, luaThis, debugLog);

    public static void connectToServer(string host, int port, LuaFunction? callBack = null) =>
        ServerDelegate.instance.connect(host, port, null, callBack);

    /// <summary>Calls back with the milliseconds that it takes to a server and back; never when it doesn't answer.</summary>
    public static void measureLatency(string host, LuaFunction callBack, LuaTable? luaThis) => Device.Current.Ping(host).ContinueWith(
        answer => MainThread.Post(() => callBack.Call(luaThis, answer.Result)),
        CancellationToken.None, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);

    /// <summary>Whether the last login was one back into a running game.</summary>
    public static bool IsReconnect() => GameFacade.instance.retrieve<LoginProxy>().IsReconnecting;

    /// <summary>Asks the account service to delete the account of a login through an SDK.</summary>
    public static void DeleteAccount()
    {
        var uid = GameCommon.instance.myUserData.uid;
        if (GameFacade.instance.retrieve<LoginProxy>().loginTokenRequest is not { } login)
        {
            Log.Error($"删除账户时token不存在,uid:{uid}");
            UITools.showMessage("注销账号失败，请联系客服。");
            return;
        }

        // The service expects the id as a number; anything else may only travel as text.
        JsonNode? userId = long.TryParse(uid, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : uid;
        var body = new JsonObject { ["token"] = login.Token, ["userId"] = userId };
        HttpRequest.instance.PostJson(ServiceSettings.AccountService + LogoutPath, body.ToJsonString(), isHttps: true);
    }
}
