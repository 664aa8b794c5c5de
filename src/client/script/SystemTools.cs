using System.Diagnostics;
using System.Text;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>How a line of <see cref="SystemTools.Log"/> matters; other numbers are information.</summary>
[ScriptVisible]
public enum LogType
{
    Error = 0,
    Warning = 2,
    Log = 3,
}

/// <summary>Small tools that the scripts share with the core.</summary>
[ScriptVisible]
public static partial class SystemTools
{
    // ---- Time ----

    /// <summary>Seconds since 1970, UTC.</summary>
    public static long getTimeStamp() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds);

    public static long localSystemTime() => getTimeStamp();

    /// <summary>Milliseconds since 1970 by the local clock: for intervals.</summary>
    public static long getTimeStampWithMilliseconds() => (long)Math.Round((DateTime.Now - DateTime.UnixEpoch).TotalMilliseconds);

    // ---- Files, log and clipboard ----

    /// <summary>The file's MD5; when it can't be read, what went wrong.</summary>
    public static string GetMD5HashFromFile_32bit(string file) => digest(file, hash => hash);

    /// <summary>The middle half of the file's MD5; when it can't be read, what went wrong.</summary>
    public static string GetMD5HashFromFile_16bit(string file) => digest(file, hash => hash[4..12]);

    public static void copyText(string text) => Device.Current.Clipboard = text;

    public static void Log(string title, string content, int logType)
    {
        var line = title + content;
        if (logType == (int)LogType.Error) Engine.Log.Error(line);
        else if (logType == (int)LogType.Warning) Engine.Log.Warning(line);
        else Engine.Log.Info(line);
    }

    /// <summary>Logs who called whom up to here.</summary>
    public static void stackTrace()
    {
        var text = new StringBuilder();
        foreach (var frame in new StackTrace(1, fNeedFileInfo: true).GetFrames())
        {
            var method = frame.GetMethod();
            text.Append("\r\n FileName=").Append(frame.GetFileName())
                .Append(" fullname=").Append(method?.DeclaringType?.FullName)
                .Append(" function=").Append(method?.Name)
                .Append(" FileLineNumber=").Append(frame.GetFileLineNumber());
        }

        Engine.Log.Info(text.ToString());
    }

    private static string digest(string file, Func<byte[], byte[]> part)
    {
        try
        {
            return Convert.ToHexStringLower(part(GameFiles.Digest(file)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }
}
