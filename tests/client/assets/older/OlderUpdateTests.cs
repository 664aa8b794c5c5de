/*
 * Runs the older launcher again and again over one data folder, as a player would who closes and
 * reopens the game. The constructor fills a web server's folder with zip packages and a version
 * list; Start builds a new game on the player's folder and launches it; PlayToTheScripts answers
 * the questions until the scripts run. What was fetched is read from the server's log through
 * Packages, what was installed from DataFolder. Two tests do without the server and check the
 * choice of packages and the saved state directly.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Assets.Older;

/// <summary>The older launcher with its own scripts and its update out of zip packages, against a web server.</summary>
public sealed class OlderUpdateTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-older-").FullName;
    private readonly FileServer _server;
    private HeadlessGame? _game;

    public OlderUpdateTests()
    {
        _server = new FileServer(_folder + "/server");
        Pack("packages/all.zip", ("ab/one.txt", "1"), ("../outside.txt", "x"), ("ab/two.txt", new string('2', 300_000)));
        Pack("packages/step.zip", ("ab/one.txt", "new"));
        Publish(otherVersion: 3, "packages/step.zip");
    }

    public void Dispose()
    {
        // Game and server work in the folder, so both end before it is deleted.
        _game?.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private string DataFolder => _folder + "/player";

    /// <summary>
    /// The log is filtered anew at each use. A resumed request is logged with its offset, as in
    /// "/packages/all.zip from 200", so the name is searched for within the entry and not at its
    /// end.
    /// </summary>
    private IEnumerable<string> Packages => _server.Requests.Where(path => path.Contains(".zip") && !path.EndsWith(".md5"));

    [Fact]
    public void AFirstStartGetsTheWholePackageALaterOneOnlyTheNextStep()
    {
        PlayToTheScripts(Start());
        Assert.Equal(["/packages/all.zip"], Packages);
        Assert.Equal("1", File.ReadAllText(DataFolder + "/ab/one.txt"));
        // The entry ../outside.txt would land beside the player's folder if it were unpacked as
        // named. The package itself is removed once it is installed.
        Assert.False(File.Exists(_folder + "/outside.txt") || File.Exists(DataFolder + "/all.zip"));

        PlayToTheScripts(Start());
        Assert.Single(Packages);

        Publish(otherVersion: 4, "packages/step.zip");
        PlayToTheScripts(Start());
        Assert.Equal(["/packages/all.zip", "/packages/step.zip"], Packages);
        Assert.Equal("new", File.ReadAllText(DataFolder + "/ab/one.txt"));
    }

    [Fact]
    public void AnInterruptedDownloadGoesOnWhereItStopped()
    {
        // Only the package is cut, after 200 bytes; its .md5 comes whole. The next start must ask
        // for the rest from byte 200 and still end with a complete file.
        _server.CutAfter = path => path.EndsWith("all.zip") ? 200 : null;
        var game = Start();
        game.WaitUntil(() => FrameworkCommon.messagePanel!.IsActive);
        AnswerQuestion();
        // The question after the cut gets no answer: another try would fetch more.
        game.WaitUntil(() => FrameworkCommon.messagePanel!.IsActive);
        _server.CutAfter = null;

        PlayToTheScripts(Start());
        Assert.Equal("/packages/all.zip from 200", Packages.Last());
        Assert.Equal(300_000, File.ReadAllText(DataFolder + "/ab/two.txt").Length);
    }

    [Fact]
    public void OnlyWhatWasInstalledAsksForARestart()
    {
        File.AppendAllText(_folder + "/server/version_ios.txt", "0|3|9|0|0|0|0\n");
        var game = Start();
        game.WaitUntil(() => AnswerQuestion() && File.Exists(DataFolder + "/ab/one.txt"));
        game.WaitUntil(() => game.Lines.Any(line => line.Message.StartsWith("restartApp")));

        // No package brings the library that the list names.
        AssetsUpdateHelper.instance.initDatas();
        // initDatas reads the saved state first, so that saveFile changes nothing but the
        // library's version. With that at 0 the next start reaches the scripts, although the list
        // still names the library.
        GameCommon.soVersion = 0;
        AssetsUpdateHelper.instance.saveFile();
        PlayToTheScripts(Start());
    }

    [Fact]
    public void ADamagedPackageIsFetchedAgain()
    {
        // Each try asks for the length first.
        var faults = 4;
        // Two requests a try make 4 faults spoil two tries, and the third succeeds. Flipping the
        // lowest bit keeps the length, so only the digest can tell. The path is tested first, so
        // that requests for the .md5 use up no fault.
        _server.Damage = (path, content) => path.EndsWith("all.zip") && faults-- > 0 ? [.. content.Select(value => (byte)(value ^ 1))] : content;
        PlayToTheScripts(Start());

        Assert.Equal(3, Packages.Count());
        Assert.Equal("1", File.ReadAllText(DataFolder + "/ab/one.txt"));
    }

    [Theory]
    // Installed half and other version; the list's steps of each kind; what is fetched.
    [InlineData(5, 0, "O")]          // nothing installed yet: the full package, whatever the steps
    [InlineData(5, 1, "o2 o3")]
    [InlineData(5, 3, "")]
    [InlineData(4, 3, "h5")]
    [InlineData(-30, 3, "H")]        // too far behind for steps
    public void TheShorterWayIsChosen(int half, int other, string expected)
    {
        using var game = new HeadlessGame();
        ClientGame.WriteConfig();
        _ = GameCommon.instance;
        (GameCommon.halfAssetVersion, GameCommon.otherAssetVersion) = (half, other);
        // The first row holds the newest versions, 5 and 3, and the full packages H and O; each
        // later row is a step with its own two versions. From 5 and 1, both o2 and o3 are needed,
        // in that order. Rows may end with or without a carriage return.
        var data = new AssetUpdateData("1|5|3|0|H|O|0|100|100\r\n4|2|0|0|o2|1|10\n5|3|0|h5|o3|10|10\n", null);

        Assert.Equal(expected, string.Join(' ', data.readyLoadDatas.Select(package => package.path)));
    }

    [Fact]
    public void TheStateSurvivesAndABrokenFileCountsAsNone()
    {
        using var game = new HeadlessGame();
        ClientGame.WriteConfig();
        Directory.CreateDirectory(GameCommon.targetPath = game.Folder);
        var package = new AssetUpdateData.ReadyLoadData("a/b.zip", 7, 2, 99, AssetUpdateData.SourceType.OTHER);
        AssetsUpdateHelper.instance.updateLastDownloadData(package);
        AssetsUpdateHelper.instance.setOtherAssetVersion(7);
        AssetsUpdateHelper.instance.isExtract = true;
        // Wiped in memory, so that the 7 below can come only from the file.
        GameCommon.otherAssetVersion = 0;

        AssetsUpdateHelper.instance.initDatas();
        Assert.Equal((true, "a/b.zip,7,2,99,1", "a/b.zip", 7), (
            AssetsUpdateHelper.instance.isExtract, AssetsUpdateHelper.instance.lastDownloadData,
            AssetsUpdateHelper.instance.lastDownloadFileName, GameCommon.otherAssetVersion));
        Assert.Equal(146, new FileInfo(game.Folder + "/state.dat").Length);

        // An unreadable state isn't an error: the values fall back to none and the file is
        // deleted.
        File.WriteAllText(game.Folder + "/state.dat", "nothing");
        AssetsUpdateHelper.instance.initDatas();
        Assert.Equal((false, null, false), (
            AssetsUpdateHelper.instance.isExtract, AssetsUpdateHelper.instance.lastDownloadData, File.Exists(game.Folder + "/state.dat")));
    }

    /// <summary>
    /// Only the version file, the configuration and the script archive are written anew at each
    /// start. Installed files, the saved state and half a download stay in DataFolder, and the
    /// tests with several starts rest on that.
    /// </summary>
    private HeadlessGame Start()
    {
        _game?.Dispose();
        _game = new HeadlessGame();
        Device.Current.PersistentFolder = DataFolder;
        ClientGame.WriteConfig();
        _ = GameCommon.instance;
        GameCommon.url = _server.Address + "/";
        Directory.CreateDirectory(DataFolder + "/orveline/lua");
        Directory.CreateDirectory(DataFolder + "/Config/Xml");
        foreach (var file in new[] { "/version.txt", "/Config/Xml/config.xml" })
            File.Copy(Device.Current.PackagedFolder + file, DataFolder + file, overwrite: true);
        // ZipArchiveMode.Create fails if the file already exists, as it does from the second start
        // on.
        File.Delete(DataFolder + "/orveline/lua/lua.vesdat");
        using (var scripts = ZipFile.Open(DataFolder + "/orveline/lua/lua.vesdat", ZipArchiveMode.Create))
        using (var writer = new StreamWriter(scripts.CreateEntry("Main.lua.bytes").Open()))
            writer.Write(ClientGame.BasicScript);

        Template.Parse("older.json", """
            { "at": "center", "CanvasGroup": {}, "children": [{ "name": "root", "UIRoot": {}, "children": [{ "name": "HighLayerEmpty", "children": [
              { "name": "Slider", "Slider": {} }, { "name": "progressText", "Text": {} }, { "name": "tipText", "Text": {} },
              { "name": "rightDownText", "Text": {} }, { "name": "curStepText", "Text": {} }, { "name": "downSpeedText", "Text": {} },
              { "name": "downSumText", "Text": {} } ] }] }] }
            """).Create();
        FrameworkCommon.messagePanel = ClientGame.BuildMessageBox(new SceneObject("Canvas", isRect: true));
        new SceneObject("Main").Add(new Main { _loadType = LoadType.AbFromeRemote }).launch();
        return _game;
    }

    /// <summary>
    /// AnswerQuestion returns true even without an open question, so that it can run at each check
    /// of the wait. The scripts count as running once something listens for RESTART_GAME.
    /// </summary>
    private static void PlayToTheScripts(HeadlessGame game) =>
        game.WaitUntil(() => AnswerQuestion() && GameFacade.instance.hasEventListener(CoreEventType.RESTART_GAME.name));

    // The size of the download is asked about.
    private static bool AnswerQuestion()
    {
        if (FrameworkCommon.messagePanel is { IsActive: true } box) UIEventListener.Get(box.Child("yes")!)!.onClick!(box);
        return true;
    }

    /// <summary>
    /// Without compression 300,000 equal characters stay 300,000 bytes, far more than the cut at
    /// 200. In this mode an archive takes one open entry at a time, so each writer closes within
    /// its turn. The digest is taken after the archive is closed, since its directory is written
    /// only then.
    /// </summary>
    private void Pack(string name, params (string Name, string Content)[] entries)
    {
        var path = $"{_folder}/server/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var zip = ZipFile.Open(path, ZipArchiveMode.Create))
        {
            foreach (var (entry, content) in entries)
            {
                using var writer = new StreamWriter(zip.CreateEntry(entry, CompressionLevel.NoCompression).Open());
                writer.Write(content);
            }
        }

        File.WriteAllText(path + ".md5", Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(path))) + "\n");
    }

    /// <summary>
    /// Replaces the whole list. The full package and the step lead to the same version, so what is
    /// already installed decides which one is fetched.
    /// </summary>
    private void Publish(int otherVersion, string step) => File.WriteAllText(
        _folder + "/server/version_ios.txt", $"0|0|{otherVersion}|0|0|packages/all.zip|0|0|1000\n0|{otherVersion}|0|0|{step}|0|10\n");
}
