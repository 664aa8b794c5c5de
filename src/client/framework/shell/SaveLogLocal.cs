using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Copies the log into a text file, on phones and in developer runs. Each run begins a new file; lines
/// come from any thread; no template of the game uses it.
/// </summary>
public sealed class SaveLogLocal : Component
{
    private const string FileName = "/logInfo.txt";

    private readonly Lock _writing = new();

    public string? path { get; private set; }

    public void SetPath()
    {
        path = Device.Current.Kind switch
        {
            DeviceKind.Android => Device.Current.PersistentFolder + FileName,
            DeviceKind.Editor => Device.Current.PackagedFolder + FileName,
            _ => null,
        };
    }

    public void OnLogMessageReceivedThreaded(string condition, string stackTrace, LogLevel type)
    {
        WriteIntoTxt($"{type}：{condition}    堆栈信息：{stackTrace}");
    }

    public void WriteIntoTxt(string message)
    {
        lock (_writing)
        {
            if (path == null) return;
            try
            {
                File.AppendAllText(path, message + Environment.NewLine);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Nowhere to report it: a line in the log would come back here.
            }
        }
    }

    protected override void OnStart()
    {
        lock (_writing)
        {
            SetPath();
            if (path != null) File.Delete(path);
        }
    }

    protected override void OnEnabled()
    {
        Log.Written += onWritten;
        AppDomain.CurrentDomain.UnhandledException += _OnUnresolvedExceptionHandler;
    }

    protected override void OnDisabled()
    {
        Log.Written -= onWritten;
        AppDomain.CurrentDomain.UnhandledException -= _OnUnresolvedExceptionHandler;
    }

    private void onWritten(LogEntry entry)
    {
        OnLogMessageReceivedThreaded(entry.Message, entry.StackTrace, entry.Level);
    }

    private void _OnUnresolvedExceptionHandler(object sender, UnhandledExceptionEventArgs args)
    {
        Log.Error($"Unhandled: {args.ExceptionObject}");
    }
}
