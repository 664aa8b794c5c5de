using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Passes on what the drawing library reports, and keeps the latest lines for whoever just called it.</summary>
internal static unsafe class LibraryLog
{
    private static readonly List<string> Lines = [];

    internal static void Start()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Write);
    }

    /// <summary>The lines since the last call.</summary>
    internal static string[] Take()
    {
        lock (Lines)
        {
            var taken = Lines.ToArray();
            Lines.Clear();
            return taken;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Write(int level, sbyte* text, sbyte* values)
    {
        var line = Logging.GetLogMessage((IntPtr)text, (IntPtr)values).Trim();
        lock (Lines) Lines.Add(line);
        Log.Warning(line);
    }
}
