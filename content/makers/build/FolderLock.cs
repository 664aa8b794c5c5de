namespace Orveline.Content.Build;

/// <summary>Keeps other builds from a folder until it is disposed. The system frees it when a build dies.</summary>
internal static class FolderLock
{
    // No content: its name begins with a dot.
    private const string Name = ".lock";

    private static readonly TimeSpan BetweenTries = TimeSpan.FromMilliseconds(50);

    public static IDisposable Wait(string folder)
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, Name);
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(BetweenTries);
            }
        }
    }
}
