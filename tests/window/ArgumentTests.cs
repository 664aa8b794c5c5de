using System.Diagnostics;

namespace Orveline.Window.Tests;

/// <summary>What the real program makes of its command line.</summary>
public sealed class ArgumentTests
{
    [Theory]
    [InlineData("localhost:0")]
    [InlineData("localhost:65536")]
    public void APortThatCannotBeIsRefusedAtTheStart(string address)
    {
        var start = Built.Start("src/game", "orveline.dll", "--server", address);
        // Should it take the address, it ends for want of a window.
        start.Environment.Remove("DISPLAY");
        start.Environment.Remove("WAYLAND_DISPLAY");
        using var game = Process.Start(start)!;

        Assert.StartsWith($"--server {address}: not understood", game.StandardError.ReadToEnd());
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }
}
