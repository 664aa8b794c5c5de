using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>How the system's library keeps memory that isn't .NET's: the drawing's, the scripts', the sound's.</summary>
public static partial class SystemMemory
{
    private const int TrimThreshold = -1;
    private const int OwnPagesThreshold = -3;
    private const int MostArenas = -8;

    /// <summary>
    /// Lets freed memory go back to the system instead of lying about between what is still used. First thing in the program.
    /// </summary>
    public static void ReturnFreed()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(OwnPagesThreshold, 256 << 10);
            _ = SetOption(TrimThreshold, 1 << 20);
            _ = SetOption(MostArenas, 2);
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another library than the usual one: then it keeps its own ways.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
