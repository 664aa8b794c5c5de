using System.Globalization;

namespace Orveline.Engine;

/// <summary>How much a line in the log matters.</summary>
public enum LogLevel
{
    Log,
    Warning,
    Error,
    Exception,
}

/// <summary>One line of the log. <see cref="StackTrace"/> is empty below <see cref="LogLevel.Error"/>.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, string StackTrace);

/// <summary>
/// The one log of the program. A line goes to the console and to everyone who listens on
/// <see cref="Written"/>, which is raised on the thread that logs.
/// </summary>
public static class Log
{
    [ThreadStatic] private static bool t_isTelling;

    /// <summary>Raised for each line, on the logging thread. A listener's own log lines aren't told again.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Whether lines go to the console too. Tests switch it off.</summary>
    public static bool ToConsole { get; set; } = true;

    /// <summary>What matters less than this stays off the console.</summary>
    public static LogLevel LeastOnConsole { get; set; } = LogLevel.Log;

    public static void Info(string message) => Write(LogLevel.Log, message, "");

    public static void Warning(string message) => Write(LogLevel.Warning, message, "");

    public static void Error(string message) => Write(LogLevel.Error, message, Environment.StackTrace);

    /// <summary>Reports an exception that ended a callback, with what was running then.</summary>
    public static void Exception(Exception exception, string during = "")
    {
        var cause = exception.GetBaseException();
        var message = $"{cause.GetType().Name}: {cause.Message}";
        Write(LogLevel.Exception, during == "" ? message : $"{during}: {message}", exception.ToString());
    }

    private static void Write(LogLevel level, string message, string stackTrace)
    {
        if (ToConsole && level >= LeastOnConsole)
        {
            var time = DateTime.Now.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);
            var line = $"{time} {level,-9} {message}";
            if (level == LogLevel.Exception) line += Environment.NewLine + stackTrace;
            (level == LogLevel.Log ? Console.Out : Console.Error).WriteLine(line);
        }

        if (t_isTelling) return;
        t_isTelling = true;
        try
        {
            Written?.Invoke(new LogEntry(level, message, stackTrace));
        }
        finally
        {
            t_isTelling = false;
        }
    }
}
