/*
 * Starts the program at its update scene against a local file server, and checks what it
 * downloads, repairs or refuses. The constructor publishes the packaged content as a release and
 * starts a game. A test then typically agrees, plays to the login, changes the release or the
 * player's files, and restarts to see what the next start makes of that. Release and player data
 * lie in one temporary folder that outlives the restarts, and the server's list of requests runs
 * on as well, so Downloads covers all starts of a test.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Content.Build;
using Orveline.Content.Tests.Build;
using Orveline.Content.Tests.UI;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Content.Tests.Update;

/// <summary>The program from its first scene on, with the real content, against an update server that can go wrong.</summary>
public sealed class RenewalTests : IDisposable
{
    private const string Login = "Canvas/Normal/LoginPanel(Clone)";
    private const string LoginPackage = "/ab/ui/loginpanel.json.ab";

    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-update-").FullName;
    private readonly FileServer _server;
    private HeadlessGame _game;
    /// <summary>
    /// The last number of the version that PublishFiles wrote. It is raised before use, so the
    /// first call makes 1.0.0.0.1.1.2 and the second 1.0.0.0.1.1.3, and no two publications look
    /// alike.
    /// </summary>
    private int _versions = 1;

    public RenewalTests()
    {
        // Start reads the server's address, and the game needs a release to look at, so both come
        // before it.
        _server = new FileServer(ReleaseFolder);
        Publish(BuiltContent.PackagedFolder);
        _game = Start();
    }

    private string ReleaseFolder => _folder + "/release";

    private string DataFolder => _folder + "/player";

    // What the server was asked for beside the four files about the version.
    private IEnumerable<string> Downloads => _server.Requests.Where(path => path.StartsWith("/files/")).Select(path => path["/files".Length..]);

    /// <summary>
    /// What Spoil can do to a file. The cases differ in what gives them away: no file, a wrong
    /// size, a new date at the old size, nothing but the bytes, or a folder under the file's name.
    /// </summary>
    public enum Damage
    {
        Gone,
        Short,
        Changed,
        Decayed,
        Folder,
    }

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void TheFirstStartAsksForConsentOnceAndCopiesTheContent()
    {
        Assert.True(SceneObject.Find("Canvas/Privacy")!.IsActive);
        _game.Play(30);
        Assert.Empty(_server.Requests);
        var languages = SceneObject.Find("Canvas/languages")!.Transform.Children;
        Assert.Single(languages, language => language.Child("chosen") is { IsActive: true });

        Agree();
        PlayToLogin();
        Assert.Empty(Downloads);
        Assert.False(AppConst.DebugMode);

        Restart();
        Assert.Null(SceneObject.Find("Canvas/Privacy"));
        PlayToLogin();
        Assert.Empty(Downloads);
    }

    [Fact]
    public void APlayerWhoseFilesAreRootsHearsHowToGetThemBackAndPlays()
    {
        // Set before the restart, because the start itself puts the question. The first game was
        // never given consent, so Agree is still needed once this window is answered.
        HotUpdateLaunch.takeBackCommand = "sudo give back";
        Restart();
        Assert.EndsWith("sudo give back", SceneObject.Find("Canvas/MessagePanel/box/content")!.Get<Text>()!.Content);
        FakeInput.Click(SceneObject.Find("Canvas/MessagePanel/box/buttons/yes")!);
        _game.Play();
        Agree();
        PlayToLogin();
    }

    /// <summary>Each button before the login, also those that end the game.</summary>
    [Fact]
    public void TheFirstScreenAndItsQuestionAnswer()
    {
        var player = new CuriousPlayer(() => _game.Play(3, secondsEach: 0), () => _game.Play(10));
        // Presses one button after another until none is left. The agree button is left out
        // because it leads on to the update, which is to begin only with the bad address below.
        while (player.TryNext(name => name.EndsWith(" press") && !name.Contains("agree")))
        {
        }

        AppConst.updateUrl = "http://127.0.0.1:1";
        _game.ExpectError("获取远端version文件路径失败");
        Agree();
        _game.WaitUntil(() => player.TryNext(name => name == "MessagePanel/box/buttons/no press"));
        Assert.Empty(player.Unanswered);
    }

    [Fact]
    public void OnlyWhatChangedIsDownloadedAndSeenAtOnce()
    {
        Agree();
        PlayToLogin();
        PublishNewLogin();
        Restart();
        PlayToLogin();

        // One more node in the login changes its package and /ab/ab, and nothing else may be
        // fetched. Sorting makes the order of the requests irrelevant.
        Assert.Equal(["/ab/ab", LoginPackage], Downloads.Order());
        Assert.NotNull(SceneObject.Find(Login + "/new in this version"));
        AssertIsWhole();
    }

    /// <summary>Beside those of the older versions, which other players still have. A program that is newer than all of them has its own.</summary>
    [Theory]
    [InlineData("1.0.0.0.1.1.2", true)]
    [InlineData("1.0.0.0.0.9.9", false)]
    public void EachVersionHasItsOwnFolderOnTheServer(string offered, bool isTaken)
    {
        Agree();
        PlayToLogin();
        foreach (var folder in new[] { "version", "config", "subFilterPath" })
        {
            // The copy has the same content under the offered name, so only the index decides
            // which folder is asked for. Afterwards VersionFile would find two files and throw, so
            // ChangeVersion can't be used from here on.
            var mine = Directory.GetDirectories($"{ReleaseFolder}/{folder}/{GameCommon.platform}").Single();
            Copy(mine, Path.GetDirectoryName(mine)! + "/" + offered);
        }

        ChangeIndex(index => index[GameCommon.platform] = offered);
        Restart();
        PlayToLogin();

        Assert.Equal(isTaken, _server.Requests.Any(path => path.StartsWith("/version/") && path.Contains(offered)));
    }

    [Fact]
    public void WhatIsDamagedCutOrOutsideNeverBecomesPartOfTheGame()
    {
        Agree();
        PlayToLogin();
        // Seen from the player's folder, the first two names both lead to outside.txt in the
        // folder above it, and the last two to accounts.db, which is written next and must keep
        // its text.
        PublishNewLogin("/../outside.txt", "/ab/../../outside.txt", "/accounts.db", "/ab/../accounts.db");
        File.WriteAllText(DataFolder + "/accounts.db", "the player's own");
        var faults = 10;
        // Flipping the lowest bit of each byte keeps the length, so the size doesn't show the
        // damage. It happens only while faults is odd, and CutAfter does the counting.
        _server.Damage = (path, content) => path.EndsWith("/ab/ab") && faults % 2 == 1 ? [.. content.Select(value => (byte)(value ^ 1))] : content;
        // Each call for a path under /files/ counts down. The first takes faults from 10 to 9 and
        // cuts at 100, the second makes it 8 and cuts nothing, and so on: five cuts in ten calls.
        // Below zero the remainder is -1 or 0 in C#, never 1, so later downloads come whole and
        // the update can succeed.
        _server.CutAfter = path => path.StartsWith("/files/") && faults-- > 0 && faults % 2 == 1 ? 100 : null;
        Restart();
        _game.ExpectError("outside the folders of a release");

        var questions = 0;
        // The condition also plays the player's part: whenever the question is up, it says yes and
        // so has the update tried again. The login must not be there while a question is open.
        _game.WaitUntil(() =>
        {
            if (SceneObject.Find("Canvas/MessagePanel/box/buttons/yes") is { } yes)
            {
                questions++;
                Assert.Null(SceneObject.Find(Login));
                FakeInput.Click(yes);
            }

            return SceneObject.Find(Login) != null;
        });

        Assert.True(questions > 0);
        Assert.NotNull(SceneObject.Find(Login + "/new in this version"));
        AssertIsWhole();
        Assert.False(File.Exists(_folder + "/outside.txt") || File.Exists(DataFolder + "/outside.txt"));
        Assert.Equal("the player's own", File.ReadAllText(DataFolder + "/accounts.db"));
    }

    [Theory]
    [InlineData("/orveline/lua/lua.vesdat", Damage.Gone)]
    [InlineData(LoginPackage, Damage.Short)]
    [InlineData("/ab/sound.ab", Damage.Changed)]
    [InlineData("/version.txt", Damage.Gone)]
    [InlineData("/version.txt", Damage.Changed)]
    [InlineData("/version.txt", Damage.Folder)]
    [InlineData("/ab/scenes/main.json.ab", Damage.Folder)]
    [InlineData("/ab/ui/parts/input.json.ab", Damage.Decayed)]
    public void WhatHasHappenedToAFileIsPutRightFromTheProgramsOwn(string name, Damage damage)
    {
        Agree();
        PlayToLogin();
        // The release is unchanged, so the program's own packaged copy can replace the file. That
        // is why no download may follow.
        Spoil(name, damage);
        Restart();
        if (name == "/version.txt") _game.ExpectError("本地没有版本文件");
        PlayToLogin();

        Assert.Empty(Downloads);
        AssertIsWhole();
    }

    /// <summary>The start goes by dates and sizes. All else is found while the player logs in.</summary>
    [Fact]
    public void WhatHasDecayedUnseenIsPutRightAtTheNextStart()
    {
        const string Model = "/ab/models/board.glb.ab";
        Agree();
        PlayToLogin();
        Spoil(Model, Damage.Decayed);
        Restart();
        // The first restart only finds and logs the damage, and the second repairs it. Waiting for
        // the line keeps the game from ending before the file was looked at.
        _game.WaitUntil(() => _game.Lines.Any(line => line.Message.StartsWith(Model + ": damaged")));
        Restart();
        PlayToLogin();

        Assert.Empty(Downloads);
        AssertIsWhole();
    }

    [Fact]
    public void WhatAnotherProgramRenewsMeanwhileIsNotCalledDamaged()
    {
        Agree();
        PlayToLogin();
        Spoil("/ab/models/board.glb.ab", Damage.Decayed);
        Restart();
        _game.WaitUntil(() => Scenes.Current == "Main");
        // The board is spoilt just as in the test before, where it is logged as damaged. A version
        // file that turns up under update while the main scene runs is the sign of another
        // program's renewal, and has to prevent that line.
        Write(DataFolder + "/update/version.txt", File.ReadAllBytes(VersionFile));
        PlayToLogin();
        _game.Play(30);

        Assert.DoesNotContain(_game.Lines, line => line.Message.Contains("damaged"));
    }

    [Fact]
    public void WhatTheProgramDoesNotHaveIsFetchedAgain()
    {
        Agree();
        PlayToLogin();
        PublishNewLogin();
        Restart();
        PlayToLogin();
        Spoil(LoginPackage, Damage.Short);
        Restart();
        PlayToLogin();

        // The list covers all starts: /ab/ab and the login package from the update, then the login
        // package again for the half that was lost. The program's own copy is of the older version
        // and can't replace it.
        Assert.Equal(["/ab/ab", LoginPackage, LoginPackage], Downloads.Order());
        AssertIsWhole();
    }

    [Fact]
    public void ScriptsThatDoNotRunAreSaidInAWindowThatNeedsNone()
    {
        // Latin-1 makes one character of each byte and PublishFiles turns it back, so the package
        // survives unchanged. It is read here, before the broken one overwrites it.
        var scripts = File.ReadAllText(ReleaseFolder + "/files/orveline/lua/lua.vesdat", Encoding.Latin1);
        Agree();
        PlayToLogin();
        PublishFiles(("/orveline/lua/lua.vesdat", "no package"));
        Restart();
        _game.ExpectError("no script 'Main.lua'");
        _game.WaitUntil(() => SceneObject.Find("PlainQuestion/frame/yes") != null);
        PublishFiles(("/orveline/lua/lua.vesdat", scripts));
        _game.Play();
        FakeInput.Click(SceneObject.Find("PlainQuestion/frame/yes")!);
        // The test waits only for the repair to begin, and leaves it to the next start to show the
        // result.
        _game.PlayUntil(() => ContentWatch.isRepairing);

        Restart();
        PlayToLogin();
        AssertIsWhole();
    }

    [Fact]
    public void WhatABrokenOffUpdateLeavesIsNoPartOfTheNext()
    {
        const string Changed = "/Config/Xml/triggers.xml";
        var original = File.ReadAllText(ReleaseFolder + "/files" + Changed);
        Agree();
        PlayToLogin();
        PublishFiles((Changed, "of a version that nobody gets"), ("/Config/last.txt", "comes last"));
        // Only this file is cut, so the update stops with a question while the other one already
        // lies in the update folder.
        _server.CutAfter = path => path.EndsWith("/last.txt") ? 1 : null;
        Restart();
        _game.WaitUntil(() => SceneObject.Find("Canvas/MessagePanel") != null);
        Assert.True(File.Exists(DataFolder + "/update/files" + Changed));

        // The next version lists the same name with its old text. What the broken-off update left
        // under that name has other bytes and must not be taken for it.
        DeleteFromRelease("/Config/last.txt");
        PublishFiles((Changed, original));
        Restart();
        PlayToLogin();
        AssertIsWhole();
    }

    [Fact]
    public void AFolderMayTakeTheNameOfAFileAndAFileThatOfAFolder()
    {
        Agree();
        PlayToLogin();
        PublishFiles(("/Config/one", "a file"), ("/Config/two/part", "in a folder"));
        Restart();
        PlayToLogin();
        DeleteFromRelease("/Config/one", "/Config/two/part");
        PublishFiles(("/Config/one/part", "in a folder"), ("/Config/two", "a file"));
        Restart();
        PlayToLogin();
        AssertIsWhole();
    }

    [Fact]
    public void AVersionThatNoDiskCanHoldIsRefusedUntilTheServerHasABetterOne()
    {
        Agree();
        PlayToLogin();
        // Kept so that the good list can be put back while the program still waits at its
        // question. The yes then reads the version anew, without a restart.
        var before = File.ReadAllText(VersionFile);
        ChangeVersion(version => (version["assets"]!["/Config/one"], version["assets"]!["/Config/one/part"]) = (new JsonArray("0", 1), new JsonArray("0", 1)));
        Restart();
        _game.ExpectError("\"/Config/one\" can't be a file and the folder of \"/Config/one/part\"");
        _game.WaitUntil(() => SceneObject.Find("Canvas/MessagePanel") != null);

        File.WriteAllText(VersionFile, before);
        _game.Play();
        FakeInput.Click(SceneObject.Find("Canvas/MessagePanel/box/buttons/yes")!);
        PlayToLogin();
    }

    [Fact]
    public void OptionalPackagesWaitUntilSomebodyNeedsThem()
    {
        // Makes the release anew, with optional as part of the subpackage later. The package
        // itself only comes with the next version, as /ab/optional.ab, and its name alone keeps it
        // from being downloaded with the rest.
        Publish(BuiltContent.PackagedFolder, """{ "later": ["optional"] }""");
        Agree();
        PlayToLogin();
        PublishFiles(("/Config/new.txt", "new"), ("/ab/optional.ab", "for later"));
        Restart();
        PlayToLogin();
        Assert.Equal(["/Config/new.txt"], Downloads);

        // That it is missing is no damage either.
        Restart();
        PlayToLogin();
        Assert.Equal(["/Config/new.txt"], Downloads);
    }

    /// <param name="isOffered">whether the server lets players know of the newer program</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ContentForANewerProgramIsNotTaken(bool isOffered)
    {
        Agree();
        PlayToLogin();
        PublishNewLogin();
        ChangeVersion(version => version["version"] = "1.0.0.0.2.1.1");
        // The new version needs a newer program in both cases. The flag only decides whether a
        // window says so, and either way the game goes on with the content it has.
        ChangeIndex(index => index["hotfixAPK"] = isOffered ? 1 : 0);
        Restart();
        if (isOffered)
        {
            _game.WaitUntil(() => SceneObject.Find("Canvas/MessagePanel") != null);
            Assert.Equal(AssetsUpdateLanguage.newProgram, SceneObject.Find("Canvas/MessagePanel/box/content")!.Get<Text>()!.Content);
            _game.Play();
            FakeInput.Click(SceneObject.Find("Canvas/MessagePanel/box/buttons/yes")!);
        }

        PlayToLogin();

        Assert.Empty(Downloads);
        Assert.Null(SceneObject.Find(Login + "/new in this version"));
    }

    [Fact]
    public void ANewVersionThatWasInterruptedInItsPlaceIsBroughtToItsEnd()
    {
        Agree();
        PlayToLogin();
        PublishNewLogin();
        var version = JsonNode.Parse(File.ReadAllText(VersionFile))!;

        // The program ended when one of the two files had taken its place.
        File.Copy(ReleaseFolder + "/files/ab/ab", DataFolder + "/ab/ab", overwrite: true);
        Write(DataFolder + "/update/files" + LoginPackage, File.ReadAllBytes(ReleaseFolder + "/files" + LoginPackage));
        // With this list in the update folder the next start can finish without a request: it
        // finds the login package under update/files, and /ab/ab already in its place.
        Write(DataFolder + "/update/version.txt", Encoding.UTF8.GetBytes(version.ToJsonString()));
        Restart();
        PlayToLogin();

        Assert.Empty(Downloads);
        Assert.NotNull(SceneObject.Find(Login + "/new in this version"));
        AssertIsWhole();
    }

    [Fact]
    public void WhileAnotherProgramCopiesTheContentThisOneShowsItsOwn()
    {
        Preferences.Set("UserPrivacyAgreement", 1);
        Restart();
        // Sharing nothing keeps the game from opening the lock file while this block lasts, so it
        // can't begin to copy, and the missing ab folder proves that. The picture that still gets
        // its sprite shows that the screen works meanwhile.
        using (File.Open(DataFolder + "/update.lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
        {
            _game.Play(30);
            SceneObject.Find("Canvas")!.Child("Progress/panel/HighLayerEmpty/Slider")!.Get<Slider>()!.Value = 0.5f;
            _game.PlayUntil(() => SceneObject.Find("Canvas/view/wood")!.Get<Image>()!.Sprite != null);
            Assert.False(Directory.Exists(DataFolder + "/ab"));
        }

        PlayToLogin();
    }

    [Fact]
    public void WithoutAServerThePlayerCanTryAgain()
    {
        Agree();
        PlayToLogin();
        Restart();
        // Start has just set the working address again, so the bad one must come after the
        // restart.
        AppConst.updateUrl = "http://127.0.0.1:1";
        _game.ExpectError("获取远端version文件路径失败");
        _game.WaitUntil(() => SceneObject.Find("Canvas/MessagePanel") != null);
        Assert.Equal("Retry", SceneObject.Find("Canvas/MessagePanel/box/buttons/yes/label")!.Get<Text>()!.Content);

        AppConst.updateUrl = _server.Address;
        // The question is drawn from the next frame on.
        _game.Play();
        FakeInput.Click(SceneObject.Find("Canvas/MessagePanel/box/buttons/yes")!);
        PlayToLogin();
    }

    [Fact]
    public void ASubpackageComesWhileTheGameRuns()
    {
        const string Package = "/ab/models/board.glb.ab";
        Publish(BuiltContent.PackagedFolder, """{ "chessboard": ["models/board.glb"] }""");
        Agree();
        PlayToLogin();
        // Removed only after the first login, so that the next start lacks a file of the
        // subpackage and still has to reach the login before it is fetched.
        File.Delete(DataFolder + Package);
        Restart();
        PlayToLogin();

        _game.WaitUntil(() => LuaCallCS.GetSubpackDownState("chessboard"));
        Assert.Equal([Package], Downloads);
        Assert.Equal(1, LuaCallCS.GetSubpackDownPropress("chessboard"));
        // Starts as true, so that a question that nobody answers fails the test too.
        var isMissing = true;
        GameFacade.instance.ask(UpdaterEvent.CHECK_SUBPACK_DOWN, "chessboard", answer => isMissing = answer);
        Assert.False(isMissing);
        AssertIsWhole();
    }

    [Fact]
    public void APhoneGetsANewProgramWithTheFilesAndInstallsIt()
    {
        Agree();
        PlayToLogin();
        var program = Encoding.UTF8.GetBytes("the next program");
        Write(ReleaseFolder + "/files/apk/next.apk", program);
        // The program is named twice: under apk as what to install, and among the assets with its
        // MD5 hash and length, like any file to download.
        ChangeVersion(version =>
        {
            (version["version"], version["apk"]) = ("1.0.0.0.2.1.1", "/apk/next.apk");
            version["assets"]!["/apk/next.apk"] = new JsonArray(Convert.ToHexStringLower(MD5.HashData(program)), program.Length);
        });

        // The second time it only waits to be installed.
        for (var round = 0; round < 2; round++)
        {
            var phone = new Phone();
            Restart(phone);
            _game.WaitUntil(() => phone.Calls.Count > 0);
            Assert.Equal([$"installApp {DataFolder}/apk/next.apk"], phone.Calls);
            Assert.Equal(program, File.ReadAllBytes(DataFolder + "/apk/next.apk"));
            // Downloads counts both rounds, so a single entry in the second one shows that the
            // file was kept and not fetched again.
            Assert.Equal(["/apk/next.apk"], Downloads);
            Assert.Null(SceneObject.Find(Login));
        }
    }

    /// <summary>
    /// Searches for the file, as its folder bears a version's name. Single throws unless there is
    /// exactly one.
    /// </summary>
    private string VersionFile => Directory.GetFiles(ReleaseFolder + "/version", "version.txt", SearchOption.AllDirectories).Single();

    /// <param name="phone">what the game runs on, if not on a desktop</param>
    private HeadlessGame Start(Phone? phone = null)
    {
        var game = BuiltContent.StartGame();
        if (phone != null) (Device.Current.Kind, Device.Current.Native) = (DeviceKind.Android, phone);
        // Folder, language and address must be set before the scene loads, because the update
        // begins with it. The one frame played after that brings up the first window, which tests
        // click right away.
        Device.Current.PersistentFolder = DataFolder;
        Device.Current.Language = "en";
        AppConst.updateUrl = _server.Address;
        Scenes.Load("Update");
        game.Play();
        return game;
    }

    /// <summary>The program ends, and the player starts it again.</summary>
    private void Restart(Phone? phone = null)
    {
        // The old game ends first, since both use the same player's folder. That folder stays, and
        // with it what the player has installed.
        _game.Dispose();
        _game = Start(phone);
    }

    /// <summary>
    /// Needs the privacy window, so it works once in a test and not after a restart with consent
    /// given. It plays no frame itself.
    /// </summary>
    private static void Agree() => FakeInput.Click(SceneObject.Find("Canvas/Privacy/points/agree")!);

    private void PlayToLogin() => _game.WaitUntil(() => SceneObject.Find(Login) != null);

    private void Publish(string packaged, string subpackages = "{}") => new Release(packaged, ReleaseFolder).Make(JsonNode.Parse(subpackages)!.AsObject());

    /// <summary>The login gets one more node, and the server has a version with it.</summary>
    /// <param name="moreFiles">names that the version file lists besides</param>
    private void PublishNewLogin(params string[] moreFiles)
    {
        // Works on copies, so that the built content that all tests share stays as it is. Earlier
        // results are copied too, except packaged and release, which are made anew below.
        var (source, output) = (_folder + "/content", _folder + "/built");
        foreach (var part in Directory.GetFileSystemEntries(BuiltContent.Source).Where(part => Path.GetFileName(part) is not ("makers" or ".built")))
            Copy(part, source + "/" + Path.GetFileName(part));
        foreach (var made in Directory.GetDirectories(BuiltContent.Source + "/.built").Where(made => Path.GetFileName(made) is not ("packaged" or "release")))
            Copy(made, output + "/" + Path.GetFileName(made));

        var login = source + "/ui/LoginPanel.json";
        // Goes by the exact layout of the file: if this text isn't in it, Replace changes nothing
        // and the login gets no new node.
        File.WriteAllText(login, File.ReadAllText(login).Replace("\"children\": [\n    { \"name\": \"view\"", "\"children\": [{ \"name\": \"new in this version\" },\n    { \"name\": \"view\""));
        new ContentBuild(source, output).Pack();
        Publish(output + "/packaged");

        ChangeVersion(version =>
        {
            // The names only get into the list, with 0 as hash and 1 as size. No such file is put
            // on the server.
            foreach (var name in moreFiles) version["assets"]![name] = new JsonArray("0", 1);
        });
    }

    /// <summary>The next version has these files with these bytes, one for each character.</summary>
    private void PublishFiles(params (string Name, string Content)[] files) => ChangeVersion(version =>
    {
        foreach (var (name, content) in files)
        {
            var bytes = Encoding.Latin1.GetBytes(content);
            Write(ReleaseFolder + "/files" + name, bytes);
            version["assets"]![name] = new JsonArray(Convert.ToHexStringLower(MD5.HashData(bytes)), bytes.Length);
        }

        version["version"] = $"1.0.0.0.1.1.{++_versions}";
    });

    /// <summary>
    /// Leaves the version's number as it is. The tests that use it call PublishFiles next, which
    /// gives a new one.
    /// </summary>
    private void DeleteFromRelease(params string[] names) => ChangeVersion(version =>
    {
        foreach (var name in names)
        {
            version["assets"]!.AsObject().Remove(name);
            File.Delete(ReleaseFolder + "/files" + name);
            // An emptied folder goes too, or a file couldn't take its name: once /Config/two/part
            // is deleted, /Config/two is free to become a file.
            if (Path.GetDirectoryName(ReleaseFolder + "/files" + name)! is var folder && !Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
        }
    });

    private void ChangeVersion(Action<JsonNode> change) => Change(VersionFile, change);

    private void ChangeIndex(Action<JsonNode> change) => Change(ReleaseFolder + "/" + RemoteIndex.path, change);

    private static void Change(string file, Action<JsonNode> change)
    {
        var content = JsonNode.Parse(File.ReadAllText(file))!;
        change(content);
        File.WriteAllText(file, content.ToJsonString());
    }

    /// <summary>Something happens to a file of the player's.</summary>
    private void Spoil(string name, Damage damage)
    {
        var path = DataFolder + name;
        var (content, date) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
        File.Delete(path);
        // Gone needs no branch, as the file is already deleted. Short keeps the first half.
        // Changed and Decayed flip the lowest bit of the last nine bytes, which keeps the length
        // and needs a file of at least nine bytes.
        if (damage == Damage.Folder) Directory.CreateDirectory(path);
        else if (damage == Damage.Short) File.WriteAllBytes(path, content[..(content.Length / 2)]);
        else if (damage is Damage.Changed or Damage.Decayed) File.WriteAllBytes(path, [.. content[..^9], .. content[^9..].Select(value => (byte)(value ^ 1))]);
        // Nobody has written it.
        if (damage == Damage.Decayed) File.SetLastWriteTimeUtc(path, date);
    }

    /// <summary>Every file is the one that the version of this machine lists.</summary>
    private void AssertIsWhole()
    {
        var local = new VersionData(File.ReadAllText(DataFolder + "/version.txt"));
        // Compared first, because a player's folder that was never updated would also have every
        // file of its own, older list.
        Assert.Equal((string)JsonNode.Parse(File.ReadAllText(VersionFile))!["version"]!, local.version.versionConvent);
        foreach (var file in local.fileList.Values)
            Assert.True(VersionManager.isOnDisk(DataFolder, file), file.fileName);
    }

    private static void Copy(string from, string to)
    {
        if (File.Exists(from))
        {
            Write(to, File.ReadAllBytes(from));
            return;
        }

        // Goes down until it meets files. Write makes the folders on the way, so empty ones aren't
        // copied.
        foreach (var part in Directory.GetFileSystemEntries(from)) Copy(part, to + "/" + Path.GetFileName(part));
    }

    private static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }
    /// <summary>Remembers what the game asks of the app around it.</summary>
    private sealed class Phone : NativeBridge
    {
        public List<string> Calls { get; } = [];

        public override object? Call(string method, params object[] arguments)
        {
            Calls.Add($"{method} {string.Join(' ', arguments)}");
            return null;
        }
    }
}
