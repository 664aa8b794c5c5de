/*
 * Checks that BuildRecord repeats work when what it was made of changes, but not because its
 * folder has moved.
 */
using Orveline.Content.Build;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

public class BuildRecordTests
{
    [Fact]
    public void AMovedFolderIsNotMadeAnew()
    {
        using var game = new HeadlessGame();
        var (before, after) = (Path.Combine(game.Folder, "before"), Path.Combine(game.Folder, "after"));

        Assert.True(Make(before, "first code"));
        // Takes the record and the result along together, so only their path differs.
        Directory.Move(before, after);

        Assert.False(Make(after, "first code"));
        Assert.True(Make(after, "second code"));
    }

    /// <summary>Whether the work had to be done.</summary>
    private static bool Make(string folder, string madeOf)
    {
        var result = Path.Combine(folder, "models");
        // Opens the record anew each time, so what it knows must come from record.json.
        return new BuildRecord(Path.Combine(folder, "record.json")).Update(result, madeOf, () => Directory.CreateDirectory(result));
    }
}
