/*
 * Lets eight parallel rounds want the same folder and notes the most that were inside at once.
 */
using Orveline.Content.Build;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

public class FolderLockTests
{
    [Fact]
    public void OneBuildAtATimeIsAtWorkInAFolder()
    {
        using var game = new HeadlessGame();
        var (atWork, most) = (0, 0);
        Parallel.For(0, 8, _ =>
        {
            using var turn = FolderLock.Wait(game.Folder + "/built");
            most = Math.Max(most, Interlocked.Increment(ref atWork));
            // Invites another thread in; if one entered now, it would raise atWork to 2.
            Thread.Yield();
            Interlocked.Decrement(ref atWork);
        });

        Assert.Equal(1, most);
    }
}
