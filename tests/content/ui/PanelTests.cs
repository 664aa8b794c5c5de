/*
 * Works the panels around a match by mouse and keyboard and checks that buttons answer, windows
 * open and close without leftovers, and settings, language and messages reach the screen. Objects
 * are looked up by their path in the scene, mostly right when they are needed, since a reopened
 * panel consists of new objects. Look turns all visible graphics into one string; Settle plays
 * until that string stands still, which tells a test that a panel has finished appearing. Script
 * runs Lua inside the game to plant broken or additional functions.
 */
using Google.Protobuf;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Tests;
using Orveline.Testing;
using Protobuf;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.UI;

/// <summary>The panels of the game, played by clicks.</summary>
public sealed class PanelTests : IDisposable
{
    // The ways out of all that the hall opens.
    private static readonly string[] _closes =
    [
        Tips + "AnnouncerPanel(Clone)/window/ok", Tips + "HelpPanel(Clone)/window/ok", Tips + "SettingsPanel(Clone)/window/close",
        Panels + "BookPanel(Clone)/hero/close", Panels + "RecordPanel(Clone)/window/close",
    ];

    private readonly PlayedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlayerSignsInAndComesBackAfterARestart()
    {
        // The second login shows that the restarted game works, not just that it appears.
        for (var round = 0; round < 2; round++)
        {
            _game.LogIn();
            var host = GameCommon.instance.luaMgr;
            GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
            // The login panel alone could still be that of the old game. A different script host
            // proves the restart; between the two there may be none at all.
            _game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host && Find(Panels + "LoginPanel(Clone)") != null);
        }
    }

    [Fact]
    public void TheListOfServersEndsWithTheLogin()
    {
        var sheet = Find(Panels + "LoginPanel(Clone)/main/sheet")!;
        sheet.Child("account")!.Get<InputField>()!.Value = "anna";
        _game.Play(10);
        _game.Click(Panels + "LoginPanel(Clone)/main/sheet/server");
        _game.PlayUntil(() => Find(Tips + "ServerPanel(Clone)") != null);

        // Submits the field directly, because the list of servers lies open over the sheet and the
        // login has to start beneath it.
        sheet.Child("password")!.Get<InputField>()!.OnSubmit();
        _game.PlayUntil(() => Find(Hall + "/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        _game.Play(20);

        Assert.Null(Find(Tips + "ServerPanel(Clone)"));
    }

    /// <summary>
    /// The hall is a room without a door: it is there after the login, so Enter returns before it
    /// would use the empty name.
    /// </summary>
    [Theory]
    [InlineData("", Hall)]
    [InlineData("btnBook", Panels + "BookPanel(Clone)")]
    [InlineData("btnRank", Panels + "RecordPanel(Clone)")]
    public void NoButtonLeadsNowhere(string door, string room)
    {
        _game.LogIn();
        Enter();
        var count = Buttons().Count;
        // Without this, a room whose buttons weren't found would pass with nothing pressed.
        Assert.NotEqual(0, count);

        for (var i = 0; i < count; i++)
        {
            // Listed anew each time, because the last press may have closed and rebuilt the room.
            // The index relies on the same buttons coming back in the same order.
            var button = Buttons()[i].Object;
            // Play leads out of the hall: MatchEndTests goes there and comes back.
            if (button.Name == "match") continue;
            // What is chosen stays chosen.
            if (button.Child("chosen") is { IsActive: true }) continue;

            var before = Look();
            FakeInput.Click(button);
            // Any change of a visible text, colour, picture or transparency counts as an answer.
            _game.PlayUntil(() => Look() != before);
            Settle();
            // The room's own way out is left alone, so that it stays open for the next button.
            // Each path is looked up just before its click, after earlier windows have been told
            // to close.
            foreach (var close in _closes.Where(close => !close.StartsWith(room) && Find(close) != null)) _game.Click(close);
            Settle();
            // Needed when the button pressed was the one that leaves the room.
            Enter();
        }

        List<Button> Buttons() => [.. Find(room)!.GetAllInChildren<Button>().Where(button => button.IsActiveAndEnabled && button.IsInteractable)];

        void Enter()
        {
            if (Find(room) != null) return;
            _game.Click($"{Hall}/shelf/{door}");
            _game.PlayUntil(() => Find(room) != null);
            Settle();
        }
    }

    /// <summary>And not what the mouse has pressed last.</summary>
    [Fact]
    public void EnterPressesPlay()
    {
        _game.LogIn();
        // Leaves another button as the one pressed last; Enter must go to play all the same.
        _game.Click(Hall + "/table/tables/2");
        FakeInput.Press(Key.Enter);

        _game.PlayUntil(() => Find(Panels + "GuidePanel(Clone)") != null);
    }

    [Fact]
    public void EscapeOpensTheSettingsAtOnceAndClosesThem()
    {
        _game.LogIn();
        FakeInput.Press(Key.Escape);
        // A fixed handful of frames, as the window has to open at once. Closing below may take its
        // time.
        _game.Play(5);
        Assert.NotNull(Find(Tips + "SettingsPanel(Clone)"));

        FakeInput.Press(Key.Escape);
        _game.PlayUntil(() => Find(Tips + "SettingsPanel(Clone)") == null);
    }

    /// <summary>And changes nothing else.</summary>
    [Fact]
    public void EachSettingIsFoundAsItWasLeft()
    {
        const string Settings = Tips + "SettingsPanel(Clone)";
        _game.LogIn();
        var before = Open();
        // Keeps the loop from passing with controls that weren't found.
        Assert.Equal(5, before.Length);

        for (var i = 0; i < before.Length; i++)
        {
            FakeInput.Click(Controls()[i].Object);
            Settle();
            FakeInput.Press(Key.Escape);
            _game.PlayUntil(() => Find(Settings) == null);
            // Closed and opened again, so the values compared are those the game has kept, not
            // those left in the old controls.
            var now = Open();

            // Exactly the clicked place may differ: after the click on the third control the list
            // must be [2].
            Assert.Equal([i], Enumerable.Range(0, now.Length).Where(place => now[place] != before[place]));
            // Changes stay in force, so each pass compares with the one before. Against the first
            // state, the second pass would find [0, 1].
            before = now;
        }

        string[] Open()
        {
            FakeInput.Press(Key.Escape);
            _game.PlayUntil(() => Find(Settings) != null);
            Settle();
            // Sliders and switches are both written as text, so that one list can hold and compare
            // them.
            return [.. Controls().Select(control => control is Slider slider ? $"{slider.Value}" : $"{((Toggle)control).IsOn}")];
        }

        // Without a window nothing fills the screen.
        List<Selectable> Controls() =>
            [.. Find(Settings)!.GetAllInChildren<Selectable>().Where(control => control is Slider or Toggle && control.Object.Parent!.Name != "full screen")];
    }

    [Theory]
    [InlineData("music", ESoundId.BGM_HALL)]
    [InlineData("effects", ESoundId.EFFECT_BUTTON_CLICK)]
    public void ASliderChangesWhatIsPlayingNow(string slider, uint sound)
    {
        _game.LogIn();
        FakeInput.Press(Key.Escape);
        _game.PlayUntil(() => Find(Tips + "SettingsPanel(Clone)") != null);
        Settle();
        AudioClip? started = null;
        // Has to listen before the sound is asked for, and stops afterwards, so that later sounds
        // don't replace the clip and the static event doesn't hold on to this test.
        Audio.Started += Remember;
        GameFacade.instance.dispatch(SoundEvent.PLAY_SOUND, sound);
        _game.PlayUntil(() => started != null);
        Audio.Started -= Remember;
        // Fails if the clip is played by no source or by more than one.
        var source = SceneObject.Find("SoundRoot")!.GetAllInChildren<AudioSource>().Single(source => source.Clip == started);
        // A source that was silent from the start would make the zero below meaningless.
        Assert.NotEqual(0, source.Volume);

        Find(Tips + "SettingsPanel(Clone)")!.GetAllInChildren<Slider>().Single(found => found.Object.Parent!.Name == slider).Value = 0;
        // No frame is played in between: the slider has to reach the running source directly.
        Assert.Equal(0, source.Volume);

        void Remember(AudioClip clip) => started = clip;
    }

    /// <summary>Whatever lies behind both is never seen between them.</summary>
    [Fact]
    public void ThePasswordAndTheSettingsCrossOver()
    {
        const string Settings = Tips + "SettingsPanel(Clone)", Password = Tips + "PasswordPanel(Clone)";
        _game.LogIn();
        _game.Click(Hall + "/shelf/btnSetting");
        _game.PlayUntil(() => Find(Settings) != null);
        Settle();

        _game.Click(Settings + "/window/password");
        // Goes over to the password, then back with Escape, under the same watch.
        Watch(() => Find(Settings) == null);
        FakeInput.Press(Key.Escape);
        Watch(() => Find(Password) == null);

        void Watch(Func<bool> isOver) => _game.PlayUntil(() =>
        {
            // Checked each time the condition is asked. Once the settings are gone, the password
            // has to be there and fully opaque; a missing panel gives null, which isn't 1 and
            // fails.
            Assert.True(Find(Settings) != null || Find(Password)?.Get<CanvasGroup>()!.Alpha == 1);
            return isOver();
        });
    }

    /// <summary>Also before it has quite appeared.</summary>
    [Theory]
    [InlineData("btnBook", "BookPanel(Clone)")]
    [InlineData("btnRank", "RecordPanel(Clone)")]
    public void WhoLeavesARoomIsInTheHallAgain(string door, string room)
    {
        _game.LogIn();
        // Escape comes at different moments of the panel's appearance, from one frame after it
        // exists to ten.
        foreach (var frames in new[] { 1, 4, 7, 10 })
        {
            _game.Click($"{Hall}/shelf/{door}");
            _game.PlayUntil(() => Find(Panels + room) != null);
            _game.Play(frames);
            FakeInput.Press(Key.Escape);
            _game.Play(20);
            Assert.NotNull(Find(Hall));
        }
    }

    [Fact]
    public void NobodyPressesWhatAWindowOnItsWayWillCover()
    {
        _game.LogIn();
        Settle();
        // As after a match.
        AssetsManager.instance.unLoadTempRes();
        _game.Play(2);

        _game.Click(Hall + "/shelf/help");
        // The window must still be on its way, or the next click would fall on an open window and
        // not test the gap.
        Assert.Null(Find(Tips + "HelpPanel(Clone)"));
        _game.Click(Hall + "/shelf/btnBook");
        _game.PlayUntil(() => Find(Tips + "HelpPanel(Clone)") != null);
        Settle();

        // The click on the book must be dropped, not kept until the help has opened.
        Assert.Null(Find(Panels + "BookPanel(Clone)"));
    }

    /// <summary>
    /// Each case replaces one step in a panel's life with a function that throws.
    /// </summary>
    [Theory]
    [InlineData("needs")]
    [InlineData("onOpen")]
    [InlineData("show")]
    [InlineData("onClose")]
    public void ABrokenPanelLeavesNothingBehind(string step)
    {
        _game.LogIn();
        Settle();
        Script($"function HelpPanel:{step}() error('spilt ink') end");
        _game.ExpectError("spilt ink");

        _game.Click(Hall + "/shelf/help");
        Settle();
        // With this step broken the window still opens, so the failure has to be brought about by
        // closing it.
        if (step == "onClose") _game.Click(Tips + "HelpPanel(Clone)/window/ok");
        Settle();
        Assert.Null(Find(Tips + "HelpPanel(Clone)"));

        // All else can be pressed, opened and closed.
        _game.Click(Hall + "/shelf/btnBook");
        _game.PlayUntil(() => Find(Panels + "BookPanel(Clone)") != null);
        Settle();
        _game.Click(Panels + "BookPanel(Clone)/hero/close");
        _game.PlayUntil(() => Find(Panels + "BookPanel(Clone)") == null && Find(Hall) != null);
    }

    [Fact]
    public void WhoListensBehindABrokenListenerStillHears()
    {
        // The order matters: the listener that fails is added first, so the second is reached only
        // if the failure doesn't end the round of calls.
        Script("""
            Events.add("news", {}, function() error("spilt ink") end)
            Events.add("news", {}, function(_, text) showTween(text) end)
            """);
        _game.ExpectError("spilt ink");

        GameFacade.instance.dispatchEventWith("news", "all is well", toLua: true);

        _game.PlayUntil(() => ShowsText("all is well"));
    }

    [Fact]
    public void AMessageIsOnlyOverWhenItCouldBeRead()
    {
        const string Text = "the ink is spilt";
        var cover = BindlerCommon.instance.uiRoot!.loadingPanel!;
        Script($"showTween('{Text}')");
        // Once before it is seen, and once in between.
        for (var round = 0; round < 2; round++)
        {
            cover.SetActive(true);
            // Under the cover the message's time must not run: after 600 covered frames and 40
            // open ones it still has to be there.
            _game.Play(300);
            cover.SetActive(false);
            _game.Play(20);
            Assert.True(ShowsText(Text));
        }

        // With nothing in front of it, the same 300 frames are enough to end it.
        _game.Play(300);
        Assert.False(ShowsText(Text));
    }

    [Fact]
    public void ASlowMachineKeepsASteadyPace()
    {
        // A single low count changes nothing: 41 between 59 and 58 leaves the pace at 60. The 41
        // followed by 40 brings it down to 30.
        Assert.Equal([60, 60, 60, 60, 30], Paces(59, 41, 58, 41, 40));
        // The machine was busy for a while only.
        Assert.Equal([.. Enumerable.Repeat(30, 9), 60], Paces([.. Enumerable.Repeat(29, 10)]));

        // Sends the counts one by one and reads the frame rate right after each, so the result has
        // one pace for each count.
        static List<int> Paces(params int[] counted) => [.. counted.Select(frames =>
        {
            GameFacade.instance.dispatch(SystemEventType.BOARD_FPS, $"{frames}", toLua: true);
            return Engine.Window.FrameRate;
        })];
    }

    [Fact]
    public async Task TwoPlayersMeetAtATable()
    {
        // Bert is there before the player logs in, as the first button among the people has to be
        // his.
        await using var bert = await TestClient.Connect(_game.Server);
        Assert.Equal(0, (await bert.LogIn("bert")).ErrorCode);
        _game.LogIn();

        // The player asks bert.
        _game.PlayUntil(() => Find(Hall + "/people") != null);
        FakeInput.Click(Find(Hall + "/people")!.GetAllInChildren<Button>().First().Object);
        _game.PlayUntil(() => Find(Hall + "/table/seats/2/asked") != null);
        // This message supplies both numbers needed later: the team that bert joins, and the
        // player's own number for asking back.
        var invitation = await bert.Next<SendInviteMsgToUser>(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER);
        await Ask(MessageType.CS_TEAM_REPLY_USER_INVITE, new ReplyUserInvite { ReplyType = (int)InviteReplyType.Agree, TeamID = invitation.TeamID });
        _game.PlayUntil(() => Find(Hall + "/table/seats/2/asked") == null);
        Assert.Equal("bert", TextOf(Hall + "/table/seats/2/name"));

        // Now bert asks: a guest can't begin, but leave.
        await Ask(MessageType.CS_TEAM_USER_LEAVE_TEAM, new UserLeaveTeam());
        // The seat has to be given up on the player's side as well before the invitation goes the
        // other way.
        _game.PlayUntil(() => TextOf(Hall + "/table/seats/2/name") != "bert");
        await Ask(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = invitation.InviterID, ModeID = 3 });
        _game.PlayUntil(() => Find(Tips + "InvitePanel(Clone)/window/yes") != null);
        Settle();
        _game.Click(Tips + "InvitePanel(Clone)/window/yes");
        // Both conditions together describe a guest: a way to leave, and none to begin.
        _game.PlayUntil(() => Find(Hall + "/leave") != null && Find(Hall + "/match") == null);
        Settle();
        _game.Click(Hall + "/leave");
        _game.PlayUntil(() => Find(Hall + "/match") != null);

        // A refused request fails here at once, rather than later as a wait for something that
        // can't appear.
        async Task Ask(string route, IMessage request) => Assert.Equal(0, (await bert.Ask<Result>(route, request)).ErrorCode);
    }

    [Fact]
    public void EveryPanelFollowsTheLanguage()
    {
        _game.LogIn();
        _game.Click(Hall + "/shelf/btnSetting");
        _game.PlayUntil(() => Find(Tips + "SettingsPanel(Clone)") != null);
        _game.Play(20);

        // Looks at the window in front and at the hall behind it, so a panel that was already open
        // has to change its texts too.
        foreach (var (language, title, play) in new[] { ("1", "设置", "开始对战"), ("2", "設定", "開始對戰"), ("4", "Settings", "Play") })
        {
            _game.Click(Tips + $"SettingsPanel(Clone)/window/languages/{language}");
            Assert.Equal(title, Find(Tips + "SettingsPanel(Clone)/window/plaque/title")!.Get<Text>()!.Content);
            Assert.Equal(play, Find(Hall + "/match/content/label")!.Get<Text>()!.Content);
        }
    }

    [Fact]
    public void TheServersNewsWaitInTheHallUntilTheyAreRead()
    {
        using var services = WebServices.Start();
        // The address has to be set before the UrlManager starts, and both before the login that
        // brings the news to the hall.
        AppConst.WebAddress = services.Address;
        new SceneObject("Addresses").Add<UrlManager>().Init();
        _game.Play(5);
        _game.LogIn();
        // The object itself is kept, so that its state can still be asked once it has been
        // switched off.
        var isNew = Find(Hall + "/shelf/btnAnnounce/content/icon/new");
        Assert.NotNull(isNew);

        _game.Click(Hall + "/shelf/btnAnnounce");
        _game.PlayUntil(() => Find(Tips + "AnnouncerPanel(Clone)") != null);

        var titles = Find(Tips + "AnnouncerPanel(Clone)")!.GetAllInChildren<Text>().Select(text => text.Content);
        Assert.Contains("The Maple Table is open all year", titles);
        Assert.False(isNew.IsActive);
    }

    [Fact]
    public void TheLoginSaysHowFarAwayTheServerIs()
    {
        // Takes over the folders of the current device, read before it is replaced, so that the
        // game goes on using the same files.
        Device.Current = new FarDevice { PersistentFolder = Device.Current.PersistentFolder, PackagedFolder = Device.Current.PackagedFolder };

        // The unit is translated too, so the expected text depends on this choice; the 85 comes
        // from FarDevice.
        _game.Click(Panels + "LoginPanel(Clone)/main/languages/1");
        _game.PlayUntil(() => TextOf(Panels + "LoginPanel(Clone)/main/sheet/server/latency") == "85 毫秒");
    }

    [Fact]
    public void FramesAndMemoryAreOneKeyAway()
    {
        FakeInput.Press(Key.F3);
        _game.Play(2);
        Assert.StartsWith("fps: ", TextOf("Canvas/Diagnostics/plate/frames"));
        // Six pieces mean that an M ends a line five times.
        Assert.Equal(6, TextOf("Canvas/Diagnostics/plate/memory").Split("M\n").Length);

        FakeInput.Press(Key.F3);
        _game.Play(2);
        Assert.Null(Find("Canvas/Diagnostics/plate"));
    }

    /// <summary>Runs in the midst of the shipped scripts.</summary>
    private static void Script(string text) => ((LuaFunction)GameCommon.instance.luaMgr!.CallFunction("load", text)![0]!).Call();

    /// <summary>
    /// Throws when the path or its text is missing, so callers wait for the object first or count
    /// on its being there.
    /// </summary>
    private static string TextOf(string path) => Find(path)!.Get<Text>()!.Content;

    /// <summary>All texts and pictures that are there, to notice any change.</summary>
    private static string Look() => string.Join('\n', SceneObject.Find("Canvas")!.GetAllInChildren<Graphic>()
        .Where(graphic => graphic.IsActiveAndEnabled)
        .Select(graphic => $"{graphic.Object.Name} {graphic.Colour} {(graphic as Text)?.Content} {(graphic as Image)?.Sprite?.Name} {graphic.Object.Get<CanvasGroup>()?.Alpha}"));

    /// <summary>Plays until nothing has changed for a while.</summary>
    private void Settle()
    {
        // Fifteen unchanged looks in a row are needed, and any change starts the count at zero
        // again. Positions aren't part of Look, so something that merely moves counts as still.
        var (last, stillFrames) = ("", 0);
        _game.PlayUntil(() =>
        {
            var now = Look();
            stillFrames = now == last ? stillFrames + 1 : 0;
            last = now;
            return stillFrames == 15;
        });
    }

    /// <summary>
    /// Answers each ping with the same 85 at once, without a network, so the latency shown is known
    /// in advance.
    /// </summary>
    private sealed class FarDevice : Device
    {
        public override Task<int> Ping(string host) => Task.FromResult(85);
    }
}
