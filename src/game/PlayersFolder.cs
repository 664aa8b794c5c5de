using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Game;

/// <summary>
/// The folder with the player's settings and accounts. After a start as root, files there are root's. Then nothing in it is
/// touched, so that all is as before when it is the player's again, and until then each start has an empty one.
/// </summary>
internal sealed class PlayersFolder : IDisposable
{
    private readonly string? _standIn;

    public PlayersFolder()
    {
        var folder = Device.Current.PersistentFolder;
        if (OperatingSystem.IsWindows() || !Directory.Exists(folder) || !IsForeign(folder)) return;

        var command = $"sudo chown -R {Environment.UserName} '{folder}'";
        Log.Warning($"Your settings and accounts belong to another user, since the game was once started as root. What you do now isn't kept. To get them back: {command}");
        HotUpdateLaunch.takeBackCommand = command;
        Device.Current.PersistentFolder = _standIn = Directory.CreateTempSubdirectory("orveline-").FullName;
    }

    public void Dispose()
    {
        if (_standIn != null) Directory.Delete(_standIn, recursive: true);
    }

    private static bool IsForeign(string folder)
    {
        try
        {
            foreach (var file in Directory.GetFiles(folder))
                new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete).Dispose();
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
        catch (IOException)
        {
            // Whatever else is wrong with the disk is said where files are written.
            return false;
        }
    }
}
