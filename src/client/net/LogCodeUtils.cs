using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What an error code of the server means: a text for the player, lines for the log. Code 0 is no error.</summary>
[ScriptVisible]
public static class LogCodeUtils
{
    private static readonly Singleton<LogCodeDataManager> _errCodeManager = new(() => new LogCodeDataManager());

    public static LogCodeDataManager errCodeManager => _errCodeManager.Value;

    /// <summary>The text for the player, in the language set. An unknown code is told by its number.</summary>
    public static string GetErrcordCode(int errCode)
    {
        if (errCode == 0) return "";
        var reason = find(errCode)?.reason ?? "";
        return CsCallLua.GetErrorCodeText((uint)errCode) ?? reason;
    }

    public static void LogCode(int errCode) => write(errCode, Log.Info);

    public static void LogWarningCode(int errCode) => write(errCode, Log.Warning);

    public static void LogErrCode(int errCode) => write(errCode, Log.Error);

    private static LogCodeData? find(int errCode) => errCode == 0 ? null : errCodeManager.GetErrorCodeInfoByCodeId(errCode);

    private static void write(int errCode, Action<string> log)
    {
        if (find(errCode) is { } data)
            log($"-------errCode====={data.errCodeId},---EnumName====={data.methodName}---reason====={data.reason}-------");
    }
}

/// <summary>The scripts' table "ErrorCodeConf", read once.</summary>
[ScriptVisible]
public sealed class LogCodeDataManager
{
    private readonly Dictionary<int, LogCodeData> errCodeList =
        ConfTable.read("ErrorCodeConf", (code, row) => (code, data: new LogCodeData(row))).ToDictionary(row => row.code, row => row.data);

    public LogCodeData? GetErrorCodeInfoByCodeId(int errCodeId)
    {
        if (errCodeList.TryGetValue(errCodeId, out var data)) return data;
        Log.Error($"===== 错误码表找不到对应的错误码，id：{errCodeId}");
        return null;
    }
}

/// <summary>One row of the table.</summary>
[ScriptVisible]
public sealed class LogCodeData(LuaTable row)
{
    public int errCodeId { get; } = SystemTools.toInt(row, "id");

    /// <summary>The code's name among developers.</summary>
    public string methodName { get; } = SystemTools.toString(row, "property");

    /// <summary>The text for the player.</summary>
    public string reason { get; } = SystemTools.toString(row, "CN");
}
