using System.Diagnostics;

namespace Orveline.Window.Tests;

/// <summary>The programs of this repository as they were built last.</summary>
internal static class Built
{
#if DEBUG
    private const string Configuration = "Debug";
#else
    private const string Configuration = "Release";
#endif

    public static string Repository { get; } = FindRepository();

    public static ProcessStartInfo Start(string project, string program, params IEnumerable<string> arguments)
    {
        var path = Path.Combine(Repository, project, "bin", Configuration, "net10.0", program);
        // It ends with the thread that has started it, so a test that is broken off leaves no program running.
        return new ProcessStartInfo("setpriv", ["--pdeathsig", "KILL", "dotnet", path, .. arguments])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        };
    }

    private static string FindRepository()
    {
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            if (File.Exists(Path.Combine(folder, "Orveline.slnx"))) return folder;
        }

        throw new DirectoryNotFoundException("these tests run from the repository's folder");
    }
}
