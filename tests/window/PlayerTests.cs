/*
 * Plays the real program as a new player would: logging in, losing the server, placing a hero,
 * changing settings, and starting with files missing. LogIn is the common way in; it waits for the
 * login, fills it in and returns once the hall is there. Tests wait for a colour at a fixed place
 * or for a line of output instead of sleeping, as the program's pace isn't known. GameProgram
 * gives a player an own folder, so nothing is remembered from one test to the next.
 */
namespace Orveline.Window.Tests;

/// <summary>A player's first minutes, by mouse and keys from outside.</summary>
public sealed class PlayerTests
{
    /// <summary>
    /// Places are pixels in the window. StartButton serves twice, as the spot to click and as the
    /// spot whose blue shows that the login is there.
    /// </summary>
    private static readonly (int X, int Y) StartButton = (940, 455);
    private static readonly (int X, int Y) RememberBox = (898, 393);
    private static readonly (int X, int Y) PlayButton = (900, 593);
    private static readonly (int X, int Y) QuitButton = (1004, 616);
    private static readonly (int X, int Y) FirstStud = (675, 27);
    // Beside their names. The chosen one is green.
    private static readonly (int X, int Y)[] LanguageCards = [(420, 187), (1060, 187)];

    [Fact]
    public void LogsInLosesTheServerAndComesBack()
    {
        // Declared before the game, so it is disposed after it and the game doesn't lose its
        // server while it is being ended.
        using var server = new ServerProgram();
        using var game = new GameProgram("--verbose", "--server", server.Address);
        LogIn(game, "maren");

        server.Break();
        // The loss must be noticed before the server returns, or the game might never go through
        // its reconnecting.
        game.WaitUntil(() => game.Output.Contains("on socket disconnected"), "the lost connection");
        server.Start();
        game.WaitUntil(() => game.Output.Contains("重连成功"), "the new connection");

        Assert.Equal(0, game.Close());
    }

    /// <summary>The first "Play" of a new account: Rowan asks to be placed.</summary>
    [Fact]
    public void ANewcomerPlacesTheFirstHero()
    {
        using var game = new GameProgram();
        LogIn(game, "maren");
        game.Click(PlayButton.X, PlayButton.Y);
        // He sits on the bench's first place, and stays there until he is asked for.
        game.WaitUntil(() =>
        {
            // The drag is part of the condition and so is repeated at each poll. One that comes
            // too early moves nothing, and the next tries again.
            game.Drag(394, 590, 706, 366);
            return IsBlue(game.Look(), FirstStud);
        }, "the plaque's first blue stud");

        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error ", game.Output);
    }

    [Fact]
    public void ChangesTheLanguageSignsOutAndInAgainThreeTimes()
    {
        using var game = new GameProgram();
        for (var round = 0; round < 3; round++)
        {
            LogIn(game, "maren");

            // Settings are the last on the shelf; only they have a red button.
            game.Click(1160, 683);
            game.WaitUntil(() => game.Look()[QuitButton.X, QuitButton.Y] is var (r, g, b) && r > 120 && r > 2 * g && r > 2 * b, "the settings");

            // Goes 0, 1, 0, so from the second round on the card clicked is the one not chosen in
            // the round before.
            var card = LanguageCards[round % 2];
            game.Click(card.X, card.Y);
            game.WaitUntil(() => game.Look()[card.X, card.Y] is var (r, g, b) && g > r + 20 && g > b, "the other language");
            // Leaves the settings by signing out: the next round's LogIn waits for the login to be
            // back.
            game.Click(934, 615);
        }

        Assert.Equal(0, game.Close());
        Assert.DoesNotContain("Error ", game.Output);
        Assert.DoesNotContain("Exception ", game.Output);
    }

    /// <summary>Such a scene logs in by itself, through the player's own panel.</summary>
    [Theory]
    [InlineData("match")]
    [InlineData("fight")]
    public void WhoLooksAtASceneIsStillRemembered(string scene)
    {
        using var game = new GameProgram();
        game.WaitUntil(() => IsAtLogin(game), "the login's blue button");
        // Has to come before LogIn, which presses the start button and leaves this screen.
        game.Click(RememberBox.X, RememberBox.Y);
        LogIn(game, "maren");
        Assert.Equal(0, game.Close());
        var remembered = File.ReadAllText(game.PreferencesFile);
        Assert.Contains("maren", remembered);

        // Uses the first game's folder and is disposed before it; the first one deletes the folder
        // at the end.
        using var shown = game.StartAgain("--verbose", "--scene", scene);
        shown.WaitUntil(() => shown.Output.Contains("Watcher at table"), "the scene's match");
        Assert.Equal(0, shown.Close());

        // The scene's own login must not write over the stored name, so the whole file is compared
        // and not just the name.
        Assert.Equal(remembered, File.ReadAllText(game.PreferencesFile));
    }

    [Fact]
    public void AButtonIsHeard()
    {
        using var recorder = new SoundRecorder();
        using var game = new GameProgram(recorder);
        game.WaitUntil(() => IsAtLogin(game), "the login's blue button");
        // Silence is checked first, as the sound awaited below would otherwise prove nothing about
        // the button.
        Assert.Equal(0, recorder.TakeLoudest());

        game.Click(StartButton.X, StartButton.Y);
        game.WaitUntil(() => recorder.TakeLoudest() > 0.02f, "a sound from the button");

        Assert.Equal(0, game.Close());
    }

    [Fact]
    public void MissingFilesAreToldOnTheScreen()
    {
        // This stands after the content folder that GameProgram passes itself, so the test relies
        // on the later one counting.
        using var game = new GameProgram("--content", "nowhere");

        // Dark letters on the paper in the middle.
        const int Left = 400, Top = 290, Width = 480, Height = 110;
        game.WaitUntil(() =>
        {
            var screen = game.Look();
            // Walks the area row by row: i = 480 is the first pixel of the second row, at 400,
            // 291.
            var dark = Enumerable.Range(0, Width * Height).Count(i => screen[Left + i % Width, Top + i / Width].R < 120);
            // The area has 52800 pixels. Fewer than 26400 may be dark, so that a black window
            // doesn't pass for text.
            return dark is > 500 and < Width * Height / 2;
        }, "a text");

        Assert.Equal(1, game.Close());
    }

    private static void LogIn(GameProgram game, string name)
    {
        game.WaitUntil(() => IsAtLogin(game), "the login's blue button");
        game.Click(1000, 195);
        // Selects what the field already holds, so that typing replaces a remembered name instead
        // of adding to it.
        game.Press("ctrl+a");
        game.Type(name);
        game.Press("Tab");
        game.Type("secret");
        game.Click(StartButton.X, StartButton.Y);
        game.WaitUntil(() => IsBlue(game.Look(), PlayButton), "the hall's blue button");
    }

    internal static bool IsAtLogin(GameProgram game) => IsBlue(game.Look(), StartButton);

    private static bool IsBlue(Screen screen, (int X, int Y) place)
    {
        var (r, _, b) = screen[place.X, place.Y];
        // Blue must also stand out from red: white has 255 in both and fails, while 200 against 80
        // passes.
        return b > 150 && b > r + 60;
    }
}
