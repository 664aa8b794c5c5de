/*
 * Checks that Preferences and ProtectedText keep what they are given, on disk where possible and
 * in memory otherwise. Both work in Device.Current.PersistentFolder, and the tests write into the
 * stored file themselves to play damage or a second game. Restart makes Preferences read from disk
 * again, which tells values that were really stored from those only remembered.
 */
using Orveline.Testing;

namespace Orveline.Engine.Tests.Platform;

public sealed class PreferencesTests
{
    /// <summary>
    /// Worked out on each use, because the folder can change during a test.
    /// </summary>
    private static string StoredFile => Path.Combine(Device.Current.PersistentFolder, "preferences.json");

    // Another folder and back: what was stored is read from disk again.
    private static void Restart()
    {
        var folder = Device.Current.PersistentFolder;
        Device.Current.PersistentFolder = folder + "-other";
        // The value doesn't matter. Reading while the other folder is set makes Preferences let go
        // of the values it holds for the first.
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

        // The first round sees the values as they were just set, the second as they come back from
        // disk.
        foreach (var isRestarted in new[] { false, true })
        {
            if (isRestarted) Restart();
            Assert.Equal(("小明 \"x\"", 7, 0.3f, 2f), (Preferences.GetText("name"), Preferences.GetInt("age"), Preferences.GetFloat("volume"), Preferences.GetFloat("whole")));
            Assert.Equal(("", 0, 0f), (Preferences.GetText("gone"), Preferences.GetInt("gone"), Preferences.GetFloat("gone")));
            // A value of another kind counts as missing: a number is no text and a text no number.
            // A whole number can still be read as a float, hence 7.
            Assert.Equal(("", 0, 7f), (Preferences.GetText("age"), Preferences.GetInt("name"), Preferences.GetFloat("age")));
        }
    }

    [Theory]
    [InlineData("{ \"name\": ")]
    [InlineData("{ \"\\ud800\": 1 }")]
    [InlineData("[]")]
    public void ABrokenFileIsSetAside(string content)
    {
        using var game = new HeadlessGame();
        game.ExpectError("preferences.json");
        // The number of the round is also the number of blanks added to the content, so the two
        // broken files can be told apart.
        for (var damage = 1; damage <= 2; damage++)
        {
            Preferences.Set("name", "x");
            File.WriteAllText(StoredFile, content.PadRight(content.Length + damage));
            Restart();

            Assert.Equal("", Preferences.GetText("name"));
            // After the damage, storing works again and makes a new file, which the second round
            // then breaks.
            Preferences.Set("name", "y");
        }

        // The broken files are kept with their exact content and numbered, so the second doesn't
        // replace the first.
        Assert.Equal([content + " ", content + "  "], new[] { 1, 2 }.Select(damage => File.ReadAllText(StoredFile + ".broken" + damage)));
    }

    [Fact]
    public void OnlyTheTextThatCannotBeReadIsDropped()
    {
        using var game = new HeadlessGame();
        Preferences.Set("name", "x");
        // Half of a surrogate pair is no text. As a value it costs only itself, while as a name,
        // in the test above, it makes the whole file broken.
        File.WriteAllText(StoredFile, """{ "half": "\ud800", "name": "y" }""");
        Restart();

        Assert.Equal(("", "y"), (Preferences.GetText("half"), Preferences.GetText("name")));
        Assert.Contains(game.Lines, line => line.Message.Contains("\"half\""));
    }

    [Fact]
    public void TwoGamesAtOnceKeepEachOthersSettings()
    {
        using var game = new HeadlessGame();
        Preferences.Set("mine", 1);
        // The other game writes as ours does: it replaces the whole file.
        File.WriteAllText(StoredFile, """{ "mine": 1, "theirs": 2 }""");
        // Our game has never read the other's value. Storing has to take in what the file holds
        // now, or theirs would be lost.
        Preferences.Set("mine", 3);

        Assert.Equal((3, 2), (Preferences.GetInt("mine"), Preferences.GetInt("theirs")));
        Restart();
        Assert.Equal((3, 2), (Preferences.GetInt("mine"), Preferences.GetInt("theirs")));
    }

    [Fact]
    public void WithoutADiskTheGameGoesOnAndSaysSoOnce()
    {
        using var game = new HeadlessGame();
        // A folder below a file can't be made, not even by an administrator.
        File.WriteAllText(Path.Combine(game.Folder, "file"), "");
        Device.Current.PersistentFolder = Path.Combine(game.Folder, "file", "persistent");

        game.ExpectError("forgotten when the game ends");
        // Three changes in a row can't be written, but they still count in memory, as the values
        // below show.
        Preferences.Set("name", "x");
        Preferences.Set("age", 7);
        Preferences.Remove("age");
        Assert.Equal(("x", 0), (Preferences.GetText("name"), Preferences.GetInt("age")));
        // The device's id and the protected text have to come out as well, although nothing can be
        // stored for them.
        Assert.NotEmpty(Device.Current.Id);
        Assert.NotEmpty(ProtectedText.Protect("secret"));
        // One error for everything above, not one for each failed attempt.
        Assert.Single(game.Lines, line => line.Level == LogLevel.Error);
    }

    [Fact]
    public void ProtectedTextsOpenOnlyWithTheirKey()
    {
        using var game = new HeadlessGame();
        var stored = ProtectedText.Protect("秘密");
        Assert.Equal("秘密", ProtectedText.Unprotect(stored));
        // A text that Protect didn't make comes back unchanged.
        Assert.Equal("old plain", ProtectedText.Unprotect("old plain"));
        // The same text gives another result each time, so stored texts can't be compared for
        // equality.
        Assert.NotEqual(stored, ProtectedText.Protect("秘密"));

        // Replaces the fourth character from the end, A by B and any other by A, so the text is
        // sure to differ while its length stays.
        var changed = stored[..^4] + (stored[^4] == 'A' ? 'B' : 'A') + stored[^3..];
        Assert.Equal("", ProtectedText.Unprotect(changed));
        // It has the right beginning but too little behind it, which also gives an empty text and
        // no exception.
        Assert.Equal("", ProtectedText.Unprotect("protected1:AAAA"));

        var key = Path.Combine(Device.Current.PersistentFolder, "protection.key");
        // Elsewhere than on Windows only the owner may read and write the key; Windows has no such
        // file mode to ask for.
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(key));
        File.Delete(key);
        // Without the key that protected it, the text can't be opened again and reads as empty.
        Assert.Equal("", ProtectedText.Unprotect(stored));
    }
}
