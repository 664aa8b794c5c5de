using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Writes down, on this machine alone, what went wrong with the game, so that the player can pass it on.</summary>
internal static class CrashReports
{
    private const long LongestFile = 1024 * 1024;

    private static readonly Lock _writing = new();

    private static string path => Path.Combine(Device.Current.PersistentFolder, "errors.txt");

    /// <summary>From now on each exception is written down; also the last one, which ends the program.</summary>
    public static void start()
    {
        if (File.Exists(path) && new FileInfo(path).Length > LongestFile) File.Delete(path);
        Log.Written += onWritten;
        AppDomain.CurrentDomain.UnhandledException += (_, end) => write($"{end.ExceptionObject}");
    }

    private static void onWritten(LogEntry entry)
    {
        if (entry.Level == LogLevel.Exception) write($"{entry.Message}\n{entry.StackTrace}");
    }

    private static void write(string error)
    {
        lock (_writing)
        {
            try
            {
                File.AppendAllText(path, $"{DateTime.Now:s} {GameCommon.totalVersion} {error}\n\n");
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // A full disk, for example: there is nowhere left to report it.
            }
        }
    }
}
