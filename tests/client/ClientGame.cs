/*
 * Builds a playable client for tests: it writes the config, asset and script files that the client
 * reads, then loads a hand-made scene "Main" in a HeadlessGame. The constructor does this in a
 * fixed order, files first, then the scene builder, then the load and the first play. Build
 * creates the panels and hands them to UIRoot and Launch, and keeps the ones that tests look at as
 * properties. Tests then advance the game with Play and the waiting methods, and look into the Lua
 * side through Ask and CountOf. Disposing it disposes the headless game.
 */
using System.IO.Compression;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests;

/// <summary>
/// The whole client without a window: a small scene "Main", the shell, and scripts that remember the
/// events they get. A test adds its own script text, and asks the scripts by calling their globals.
/// </summary>
internal sealed class ClientGame : IDisposable
{
    private const string Config = """
        version=1.0.0.0.1.1.1
        url=
        localUrl=
        appName=Orveline
        installAppName=orveline
        openGMTool=false
        remoteAssetBundleUrl=0
        remoteResUrl=
        announcerUrl=
        platform=desktop
        """;

    /// <summary>What every launcher asks the scripts for.</summary>
    internal const string BasicScript = """
        events = {}
        tables = {
            ResPath = {},
            SoundConf = {},
            SoundTypeConf = {},
            JumpDataConfig = { { distance = 0, verticalSpeed = 1, horizontalSpeed = 5 } },
            MiscConf = {
                { property = "attackChessRange", value = "12,-12,10,-12" },
                { property = "attackPlayerDelayTime", value = "500" },
            },
        }
        -- All other tables are empty.
        setmetatable(tables, { __index = function() return {} end })
        -- The login's music and the click. They name no sound, so nothing plays.
        for _, id in ipairs { 1017011, 5001021 } do
            table.insert(tables.SoundConf, { id = id, type = 1, delayPlay = 0, lifeTime = 0, delayLoopTime = 0, fadein = 0,
                chanel = 1, maxVolume = 100, audioName = "silence" })
        end
        function Main() end
        function luaReceiveEvent(type, data) events[#events + 1] = type end
        function luaRemoveEventListeners(type) end
        function GetConfData(name) return tables[name] end
        function LuaGetResourcePath(id)
            if id == "silence" then return "silence.txt" end
            return tables.ResPath[id] and tables.ResPath[id].url
        end
        function LuaGetLanguageText(id) return "text " .. id end
        function GetIsFightGuiding() return false end
        function countOf(type)
            local count = 0
            for _, event in ipairs(events) do if event == type then count = count + 1 end end
            return count
        end
        """;

    /// <summary>
    /// Field initializers run before the constructor's body, so the headless game exists by the
    /// time the packaged folder is read and the scene is loaded.
    /// </summary>
    private readonly HeadlessGame _game = new();

    /// <param name="script">added to the basic one</param>
    /// <param name="packages">asset packages that lie beside the program, by <see cref="TestPackage"/></param>
    public ClientGame(string script = "", params TestPackage[] packages)
    {
        var packaged = Device.Current.PackagedFolder;
        WriteConfig();
        // The package for "silence.txt" is always added, because LuaGetResourcePath in the basic
        // script leads the sound "silence" to that file.
        TestPackage.Write(packaged + "/ab", [.. packages, new TestPackage("silence.txt", [], ("silence.txt", ""))]);
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        // The test's script comes after the basic one in the same chunk. It can therefore fill the
        // tables, and a global function it defines again replaces the basic one.
        WritePackage(packaged + "/orveline/lua/lua.vesdat", "Main.lua.bytes", BasicScript + "\n" + script);

        // Has to be set before Load, which relies on it to fill the scene.
        Scenes.Builder = Build;
        Scenes.Load("Main");
        _game.Play();
    }

    /// <summary>
    /// Null until Build has run for "Main", as are the next two; the constructor sees to that
    /// before a test can read them.
    /// </summary>
    public SceneObject MessageBox { get; private set; } = null!;

    public SceneObject LoadingPanel { get; private set; } = null!;

    /// <summary>Where the scripts put their panels.</summary>
    public SceneObject Panels { get; private set; } = null!;

    /// <summary>
    /// Gives only the first result of a Lua function. Null can mean that there is no Lua manager
    /// yet, that the function returned nothing, or that it returned nil.
    /// </summary>
    public static object? Ask(string function, params object?[] arguments) =>
        GameCommon.instance.luaMgr?.CallFunction(function, arguments) is [var first, ..] ? first : null;

    /// <summary>
    /// Counts how often the scripts got this event: after A, B, A the answer for A is 2. A null
    /// from Ask converts to 0, so it can be called before the scripts run.
    /// </summary>
    public static long CountOf(string eventType) => Convert.ToInt64(Ask("countOf", eventType));

    /// <summary>The files that the core reads when it is first asked for something.</summary>
    public static void WriteConfig()
    {
        var packaged = Device.Current.PackagedFolder;
        // The line endings of a raw string are those of the source file. Replacing them makes the
        // written file the same on every checkout.
        Write(packaged, "config", Config.ReplaceLineEndings("\r\n"));
        Write(packaged, "Config/Xml/config.xml", "<files/>");
        Write(packaged, "version.txt", """{ "version": "1", "apk": "orveline_1_x" }""");
    }

    public void Play(int frames = 1, float secondsEach = 1 / 30f) => _game.Play(frames, secondsEach);

    public void PlayUntil(Func<bool> isSo) => _game.PlayUntil(isSo);

    public void WaitUntil(Func<bool> isSo) => _game.WaitUntil(isSo);

    /// <summary>
    /// Looks for the text as a case-sensitive part of any line the game has kept.
    /// </summary>
    public bool HasLogged(string text) => _game.Lines.Any(line => line.Message.Contains(text));

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Dispose() => _game.Dispose();

    private void Build(string scene)
    {
        // Any other scene stays empty, and the properties keep the objects of "Main".
        if (scene != "Main") return;

        var root = new SceneObject("UI") { Tag = "UIRoot" };
        var canvas = new SceneObject("Canvas", root, isRect: true);
        canvas.Add<Canvas>();
        Panels = new SceneObject("Normal", canvas, isRect: true);
        MessageBox = BuildMessageBox(canvas);
        LoadingPanel = BuildLoadingPanel(canvas);
        var loaderNoPanel = new SceneObject("LoaderNoPanel", canvas);
        // The component is filled before it is added, so the panels above must be built first and
        // its references are set from the start.
        root.Add(new UIRoot
        {
            normalRoot = Panels.Transform, messagePanel = MessageBox, loadingPanel = LoadingPanel, loaderNoPanel = loaderNoPanel,
        });

        var launch = new SceneObject("Launch");
        // LoadingPanel is only a child within its template, so its parent stands in the list to
        // cover the whole of it.
        launch.Add(new Launch { dontDestroyObjes = [launch, canvas, Panels, MessageBox, LoadingPanel.Parent!, loaderNoPanel] });
    }

    /// <summary>
    /// Returns the inner "LoadingPanel", not the template's root. The root carries the CanvasGroup
    /// and is reached through Parent.
    /// </summary>
    private static SceneObject BuildLoadingPanel(SceneObject canvas) => Template.Parse("loading.json", """
        { "at": "center", "CanvasGroup": {}, "children": [{ "name": "LoadingPanel", "children": [{ "name": "HighLayerEmpty", "children": [
          { "name": "Slider", "Slider": {} }, { "name": "progressText", "Text": {} }, { "name": "tipText", "Text": {} },
          { "name": "rightDownText", "Text": {} }, { "name": "curStepText", "Text": {} }, { "name": "downSpeedText", "Text": {} },
          { "name": "downSumText", "Text": {} } ] }] }] }
        """).Create(canvas).Child("LoadingPanel")!;

    /// <summary>
    /// The box starts inactive, and its labels and buttons become children of it. The local
    /// functions at the end create each child when the initializer asks for it, so the children's
    /// order is that of the assignments.
    /// </summary>
    internal static SceneObject BuildMessageBox(SceneObject canvas)
    {
        var box = new SceneObject("MessagePanel", canvas, isActive: false, isRect: true);
        box.Add(new MessagePanelBindler
        {
            txtTitle = Label("title"),
            txtContent = Label("content"),
            txtYes = Label("yesText"),
            txtNo = Label("noText"),
            count = Label("count"),
            btnYes = Button("yes", new(-100, 0)),
            btnNo = Button("no", new(100, 0)),
        });
        return box;

        TextMulti Label(string name) => new SceneObject(name, box, isRect: true).Add<TextMulti>();

        // At 100 wide, and placed at -100 and 100, the two buttons don't overlap.
        SceneObject Button(string name, System.Numerics.Vector2 place)
        {
            var button = new SceneObject(name, box, isRect: true);
            button.Rect.AnchoredPosition = place;
            button.Rect.SizeDelta = new(100, 50);
            button.Add<Image>();
            return button;
        }
    }

    private static void Write(string folder, string name, string text)
    {
        var path = Path.Combine(folder, name);
        // The name may contain folders, as "Config/Xml/config.xml" does, so the directory is taken
        // from the joined path.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private static void WritePackage(string path, string entry, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Create mode throws when the file already exists, so each game needs a packaged folder
        // without this package. The writer is disposed before the archive, in reverse order of
        // declaration, so the text is flushed into the entry before the archive is finished.
        using var package = ZipFile.Open(path, ZipArchiveMode.Create);
        using var writer = new StreamWriter(package.CreateEntry(entry).Open());
        writer.Write(text);
    }
}
