using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Tests;
using Orveline.Testing;
using Xunit.Abstractions;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// The whole client with its scripts and content, at the table of a real server. The time of both goes on in small equal
/// steps, and what the server has sent in one is there in the next, so a match is over soon and goes by alike each time.
/// </summary>
internal sealed class PlayedMatch : IDisposable
{
    public const float StepSeconds = 0.2f;

    private const string Name = "anna";

    // Answered at once, and without effect.
    private const string Ping = MessageType.CS_USER_CHECK_TIME;

    private const int FramesEach = 4;
    private const float LongestWait = 300;

    private static readonly TimeSpan _longestAnswer = TimeSpan.FromSeconds(0.1);

    /// <summary>Chance plays the same each time, so that what fails can be looked at. ORVELINE_MATCH_SEED plays other matches.</summary>
    public static readonly int UsualSeed = ReadSetting("ORVELINE_MATCH_SEED") ?? 1;

    private HeadlessGame _game = null!;
    private LuaFunction _load = null!;
    private bool _isServerGone;

    /// <param name="output">names the seed of each match, in the log of a failed test</param>
    /// <param name="seed">plays a certain match</param>
    public PlayedMatch(ITestOutputHelper? output = null, int? seed = null)
    {
        Server = GameServer.Start(log: line => output?.WriteLine(line));
        Server.Schedule.Speed = 0;
        Server.NextSeed = seed ?? UsualSeed;
        StartClient();
    }

    public static int? ReadSetting(string variable) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : null;

    private void StartClient()
    {
        _game = BuiltContent.StartGame();
        (AppConst.SocketAddress, AppConst.SocketPort) = ("127.0.0.1", Server.Port);
        BuiltContent.LoadMain(_game);
        _load = (LuaFunction)GameCommon.instance.luaMgr!.CallFunction("load", "return load(...)")![0]!;
        Run($"LuaCallCS.dispatchEventToCs('onLoginClick', {{ userName = '{Name}', passWord = 'secret', host = AppConst.SocketAddress, port = AppConst.SocketPort }})");
        _game.WaitUntil(() => Ask<bool>("User.info ~= nil and HallPanel.node ~= nil"));
        Server.Do(() => Player = Server.Accounts.Find(Name)!);
    }

    public GameServer Server { get; private set; }

    /// <summary>As the server knows the player.</summary>
    public Player Player { get; private set; } = null!;

    public bool IsRunning => Ask<bool>("Match.isRunning and Match.result == nil");

    public bool IsOnline => ServerDelegate.instance.GetConnectState == ServerDelegate.ConnectState.CONNECTTING;

    public RoundData? Round => LuaCallCS.getCurrentRoundData();

    public ERoundStage Stage => IsRunning ? Round?.stage ?? ERoundStage.UNKNOW : ERoundStage.UNKNOW;

    public string MyUid => GameCommon.instance.myUserData.uid!;

    public CopyUserData MyBoard => LuaCallCS.GetCopyUserData(MyUid)!;

    /// <summary>How many heroes may stand on the player's board.</summary>
    public int Places => (int)LuaCallCS.GetFightUserDataByUId(MyUid)!.population;

    /// <summary>The fight in which the player is.</summary>
    public CopySceneData? Scene => LuaCallCS.GetCopySceneDataByUserId(MyUid);

    /// <summary>The player fights on another's board.</summary>
    public bool IsGuest => Scene?.uidUp == MyUid;

    /// <summary>The players who have ended the stage for themselves.</summary>
    public string[] Ready => Ask<string>("(function() local ids = {} for uid in pairs(Match.ready) do ids[#ids + 1] = uid end return table.concat(ids, ' ') end)()")
        .Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The heroes that stand on the board that is seen.</summary>
    public IEnumerable<Role> Shown => GameFacade.instance.retrieve<CopyMediator>().sceneCtrl!.currentScene!.roles
        .Where(role => role is { roleData.inWait: false, gameObject.IsActive: true });

    /// <summary>Runs a piece of script.</summary>
    public void Run(string script) => ((LuaFunction)_load.Call(script)[0]!).Call();

    public T Ask<T>(string expression) => (T)Convert.ChangeType(((LuaFunction)_load.Call("return " + expression)[0]!).Call()[0], typeof(T))!;

    public IEnumerable<string> Warnings => _game.Lines.Where(line => line.Level == LogLevel.Warning).Select(line => line.Message);

    public void ExpectError(string text) => _game.ExpectError(text);

    /// <summary>Plays on until an error that takes its own time is logged.</summary>
    public void WaitForError(string text)
    {
        _game.ExpectError(text);
        _game.WaitUntil(() => _game.Lines.Any(line => line.Message.Contains(text)));
    }

    public void Seek()
    {
        Run("Link.act('Match/matchRequest', { modeID = 1 })");
        PlayUntil(() => Stage == ERoundStage.INITREADYSTAGE);
    }

    /// <summary>One step of the match.</summary>
    public void Step()
    {
        if (!_isServerGone) Server.Do(() => Server.Schedule.Advance(StepSeconds));
        Meet();
        _game.Play(FramesEach, StepSeconds / FramesEach);
    }

    public void Play(float seconds)
    {
        for (var step = 0; step < seconds / StepSeconds; step++) Step();
    }

    public void PlayUntil(Func<bool> isSo)
    {
        for (var seconds = 0f; !isSo(); seconds += StepSeconds)
        {
            if (seconds > LongestWait) throw new TimeoutException($"not reached in {LongestWait} s. Log:\n{string.Join('\n', _game.Lines.Where(line => !line.Message.Contains(Ping)).TakeLast(60).Select(line => line.Message))}");
            Step();
        }
    }

    public void PlayToNextStage()
    {
        var stage = Stage;
        PlayUntil(() => Stage != stage);
    }

    /// <summary>Back from the match's result, with so many in the player's record.</summary>
    public void ReturnToHall(int matches)
    {
        PlayUntil(() => Ask<bool>("ResultPanel.node ~= nil"));
        Run("Match.leave()");
        PlayUntil(() => Ask<bool>($"HallPanel.node ~= nil and #User.matches == {matches}"));
    }

    /// <summary>Presses on a hero, carries it to a cell, and lets go of it. Before the game has seen that, the pointer is over the store.</summary>
    public void Drag(uint hero, int cell)
    {
        Carry(hero, cell);
        FakeInput.Release(Seen(CellOf(cell)));
        FakeInput.MoveTo(Window.Size * new Vector2(0.5f, 0.8f));
        Step();
        Step();
    }

    /// <summary>The same without letting go.</summary>
    public void Carry(uint hero, int cell)
    {
        var (from, to) = (PlaceOf(hero), CellOf(cell));
        FakeInput.Press(Seen(from + Vector3.UnitY));
        Step();
        for (var i = 1; i <= 4; i++)
        {
            FakeInput.MoveTo(Seen(Vector3.Lerp(from, to, i / 4f)));
            Step();
        }
    }

    public void Click(uint hero)
    {
        FakeInput.Click(Seen(hero));
        Step();
    }

    public void ClickCell(int cell)
    {
        FakeInput.Click(Seen(CellOf(cell)));
        Step();
    }

    /// <summary>Clicks on a hero with the right button.</summary>
    public void Ask(uint hero)
    {
        FakeInput.Ask(Seen(PlaceOf(hero) + Vector3.UnitY));
        Step();
    }

    /// <summary>How far a hero is from the middle of a cell.</summary>
    public static float DistanceToCell(uint hero, int cell) => Vector3.Distance(PlaceOf(hero), CellOf(cell));

    /// <summary>Pixels between a hero's head and its health bar.</summary>
    public static float DistanceToBar(Role role) => Vector2.Distance(
        Seen(role.findNode("headPos")!.Position), OnScreen(BindlerCommon.instance.uiCamera!, LuaCallCS.GetRoleBlood(role.serverId)!.transform!.Position));

    /// <summary>The client alone goes on.</summary>
    public void Wait(Func<bool> isSo) => _game.WaitUntil(isSo);

    /// <summary>The same: whatever moves comes to its end.</summary>
    public void Settle()
    {
        _game.Play(frames: 40, secondsEach: 0.05f);
        // Pictures take their time in the world.
        _game.WaitUntil(() => GameCommon.instance.loader is { isLoading: false });
        _game.Play(frames: 2, secondsEach: 0.05f);
    }

    /// <summary>The connection is lost, and the player comes back. The match stands still meanwhile.</summary>
    /// <param name="meanwhile">what the player does elsewhere until then</param>
    public void LoseConnection(Action<TestClient>? meanwhile = null) => ComeBack(() =>
    {
        Cut();
        _game.ExpectError("on socket disconnected");
        if (meanwhile != null) Task.Run(() => ActElsewhere(meanwhile)).Wait();
    });

    /// <summary>The player ends the program, starts it again and goes back to the match, which stands still meanwhile.</summary>
    public void StartAnew()
    {
        _game.Dispose();
        StartClient();
        ComeBack(() => { });
    }

    /// <summary>Somebody else comes into the hall.</summary>
    public TestClient Enter(string name) => Task.Run(async () => (await TestClient.Enter(Server, name)).Client).Result;

    private async Task ActElsewhere(Action<TestClient> act)
    {
        await using var client = await TestClient.Connect(Server);
        await client.LogIn(Name);
        act(client);
    }

    private void ComeBack(Action begin)
    {
        var isBack = false;
        void onBack() => isBack = true;
        GameFacade.instance.listen(FightEventType.BATTLE_RECONNECT_END, onBack);
        begin();
        _game.WaitUntil(() => isBack);

        // The last parts of the picture are on their way: an answer comes behind them.
        var isAnswered = false;
        ServerDelegate.instance.sendMessage(Ping, bytes: null, _ => isAnswered = true);
        _game.WaitUntil(() => isAnswered);
        GameFacade.instance.unlisten(FightEventType.BATTLE_RECONNECT_END, onBack);
    }

    /// <summary>The player's connection is lost, in the middle of whatever goes on.</summary>
    public void Cut()
    {
        _game.WaitUntil(() => IsOnline);
        Server.Do(() => Player.Client!.Drop());
        _game.WaitUntil(() => !IsOnline);
    }

    /// <summary>A new server in the old one's place: it knows no match.</summary>
    public void RestartServer()
    {
        var port = Server.Port;
        Server.Dispose();
        Server = GameServer.Start(port);
        Server.Schedule.Speed = 0;
        _game.ExpectError("on socket disconnected");
    }

    /// <summary>There is no server any more.</summary>
    public void StopServer()
    {
        _isServerGone = true;
        Server.Dispose();
    }

    public void Dispose()
    {
        _game.Dispose();
        Server.Dispose();
    }

    /// <summary>Where a hero's body is on the screen.</summary>
    public static Vector2 Seen(uint hero) => Seen(PlaceOf(hero) + Vector3.UnitY);

    /// <summary>Where the middle of a cell is, in shares of the screen from its lower left corner.</summary>
    public static Vector2 SeenCell(int cell) => Seen(CellOf(cell)) / BindlerCommon.instance.mainCamera!.PictureSize;

    private static Vector3 PlaceOf(uint hero) => LuaCallCS.onLuaGetRole(hero)!.transform!.Position;

    private static Vector2 Seen(Vector3 place) => OnScreen(BindlerCommon.instance.mainCamera!, place);

    private static Vector2 OnScreen(Camera camera, Vector3 place) => camera.WorldToScreen(place) is var point ? new Vector2(point.X, point.Y) : default;

    private static Vector3 CellOf(int cell)
    {
        var cells = GameFacade.instance.retrieve<FightProxy>().dataManager.cells;
        return cells.getPlace(cell)!.Value;
    }

    /// <summary>Waits until the client has all that was sent: an answer comes behind it. Its time stands still meanwhile.</summary>
    public void Meet()
    {
        if (!IsOnline)
        {
            _game.Play(frames: 1, secondsEach: 0);
            return;
        }

        var isAnswered = false;
        ServerDelegate.instance.sendMessage(Ping, bytes: null, _ => isAnswered = true);
        // Who isn't logged in yet gets no answer.
        for (var watch = Stopwatch.StartNew(); !isAnswered && IsOnline && watch.Elapsed < _longestAnswer;) _game.Play(frames: 1, secondsEach: 0);
    }
}
