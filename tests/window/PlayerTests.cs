namespace Orveline.Window.Tests;

/// <summary>A player's first minutes, by mouse and keys from outside.</summary>
public sealed class PlayerTests
{
    private static readonly (int X, int Y) StartButton = (940, 455);
    private static readonly (int X, int Y) PlayButton = (900, 593);

    [Fact]
    public void LogsInLosesTheServerAndComesBack()
    {
        using var server = new ServerProgram();
        using var game = new GameProgram("--server", server.Address);
        LogIn(game, "maren");

        server.Break();
        game.WaitUntil(() => game.Output.Contains("on socket disconnected"), "the lost connection");
        server.Start();
        game.WaitUntil(() => game.Output.Contains("重连成功"), "the new connection");

        Assert.Equal(0, game.Close());
    }

    [Fact]
    public void ChangesTheLanguageSignsOutAndInAgainThreeTimes()
    {
        using var game = new GameProgram();
        for (var round = 0; round < 3; round++)
        {
            LogIn(game, "maren");

            // Settings are the last on the shelf; the cards of the languages stand in a row.
            Answers(game, () => game.Click(1160, 683), "the settings");
            Answers(game, () => game.Click(round % 2 == 0 ? 324 : 954, 187), "the other language");
            Answers(game, () => game.Click(934, 615), "the way out");
        }

        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error ", game.Output);
        Assert.DoesNotContain("Exception ", game.Output);
    }

    [Fact]
    public void AButtonIsHeard()
    {
        using var recorder = new SoundRecorder();
        using var game = new GameProgram(recorder);
        game.WaitUntil(() => IsBlue(game.Look(), StartButton), "the login's blue button");
        Assert.Equal(0, recorder.TakeLoudest());

        game.Click(StartButton.X, StartButton.Y);
        game.WaitUntil(() => recorder.TakeLoudest() > 0.02f, "a sound from the button");

        Assert.Equal(0, game.Close());
    }

    private static void LogIn(GameProgram game, string name)
    {
        game.WaitUntil(() => IsBlue(game.Look(), StartButton), "the login's blue button");
        game.Click(1000, 195);
        game.Press("ctrl+a");
        game.Type(name);
        game.Press("Tab");
        game.Type("secret");
        game.Click(StartButton.X, StartButton.Y);
        game.WaitUntil(() => IsBlue(game.Look(), PlayButton), "the hall's blue button");
    }

    /// <summary>Acts, and waits until the left part of the screen has changed and stands still again.</summary>
    private static void Answers(GameProgram game, Action act, string what)
    {
        var before = game.Look();
        act();
        game.WaitUntil(() => Changes(before, game.Look()) > 150, what);
        var last = game.Look();
        game.WaitUntil(() =>
        {
            var next = game.Look();
            var isStill = Changes(last, next) == 0;
            last = next;
            return isStill;
        }, $"{what}, at rest");
    }

    // Left of the hero nothing moves by itself; the settings have their labels there.
    private static int Changes(Screen before, Screen after) => after.CountChanges(before, 150, 230, 80, 240);

    private static bool IsBlue(Screen screen, (int X, int Y) place)
    {
        var (r, _, b) = screen[place.X, place.Y];
        return b > 150 && b > r + 60;
    }
}
