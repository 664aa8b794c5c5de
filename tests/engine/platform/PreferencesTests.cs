using Orveline.Testing;

namespace Orveline.Engine.Tests.Platform;

public sealed class PreferencesTests
{
    // Another folder and back: what was stored is read from disk again.
    private static void Restart()
    {
        var folder = Device.Current.PersistentFolder;
        Device.Current.PersistentFolder = folder + "-other";
        Preferences.GetInt("any");
        Device.Current.PersistentFolder = folder;
    }

    [Fact]
    public void ValuesAreOnDiskAtOnceAndMissingOnesAreEmpty()
    {
        using var game = new HeadlessGame();
        Preferences.Set("name", "小明 \"x\"");
        Preferences.Set("age", 7);
        Preferences.Set("volume", 0.3f);
        Preferences.Set("whole", 2f);
        Preferences.Set("gone", 1);
        Preferences.Remove("gone");

        foreach (var isRestarted in new[] { false, true })
        {
            if (isRestarted) Restart();
            Assert.Equal(("小明 \"x\"", 7, 0.3f, 2f), (Preferences.GetText("name"), Preferences.GetInt("age"), Preferences.GetFloat("volume"), Preferences.GetFloat("whole")));
            Assert.Equal(("", 0, 0f), (Preferences.GetText("gone"), Preferences.GetInt("gone"), Preferences.GetFloat("gone")));
            Assert.Equal(("", 0, 7f), (Preferences.GetText("age"), Preferences.GetInt("name"), Preferences.GetFloat("age")));
        }
    }

    [Fact]
    public void ABrokenFileIsSetAside()
    {
        using var game = new HeadlessGame();
        Preferences.Set("name", "x");
        var file = Path.Combine(Device.Current.PersistentFolder, "preferences.json");
        File.WriteAllText(file, "{ \"name\": ");
        Restart();

        game.ExpectError("preferences.json");
        Assert.Equal("", Preferences.GetText("name"));
        Preferences.Set("name", "y");
        Assert.Equal("{ \"name\": ", File.ReadAllText(file + ".broken"));
    }

    [Fact]
    public void ProtectedTextsOpenOnlyWithTheirKey()
    {
        using var game = new HeadlessGame();
        var stored = ProtectedText.Protect("秘密");
        Assert.Equal("秘密", ProtectedText.Unprotect(stored));
        Assert.Equal("old plain", ProtectedText.Unprotect("old plain"));
        Assert.NotEqual(stored, ProtectedText.Protect("秘密"));

        var changed = stored[..^4] + (stored[^4] == 'A' ? 'B' : 'A') + stored[^3..];
        Assert.Equal("", ProtectedText.Unprotect(changed));
        Assert.Equal("", ProtectedText.Unprotect("protected1:AAAA"));

        var key = Path.Combine(Device.Current.PersistentFolder, "protection.key");
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(key));
        File.Delete(key);
        Assert.Equal("", ProtectedText.Unprotect(stored));
    }
}
