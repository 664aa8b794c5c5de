/*
 * Runs small developer components in a headless game and checks their results through log lines,
 * files on disk, counters and scene objects. Each test gets its own game, which Dispose ends, and
 * components join it through the shared scene object or one of their own. Frames are played by
 * hand, so timing is exact and a coroutine can also be stepped without the game. Errors that a
 * step should log are announced beforehand.
 */
using System.Collections;
using System.IO.Compression;
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Client.Framework;
using Orveline.Client.Tests.Net;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.DevTools;

/// <summary>The checks that test scenes hold.</summary>
public sealed class CheckTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    /// <summary>
    /// Field initializers run in the order written, so the game exists before this first scene
    /// object is made.
    /// </summary>
    private readonly SceneObject _scene = new("scene");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void MessagesInAnyOrderArriveFromOneToTen()
    {
        const string Received = "on received msg index:";
        _game.ExpectError("消息序号不能比下一个消息序号小");
        // Forty seeds give forty repeatable orders of arrival. The log keeps growing across them,
        // so each round skips the lines that were there before it.
        for (var seed = 1; seed <= 40; seed++)
        {
            Chance.Seed(seed);
            var before = Count();
            var test = new SceneObject("link").Add<DisconnectTest>();
            _game.PlayUntil(() => Count() == before + 10);
            // The extra frames leave time for a repeated or surplus message to show up. Destroying
            // the component afterwards keeps it from logging into the next round.
            _game.Play(60);
            test.Object.DestroyNow();

            var indices = _game.Lines.Where(line => line.Message.StartsWith(Received)).Skip(before).Select(line => int.Parse(line.Message[Received.Length..]));
            Assert.Equal(Enumerable.Range(1, 10), indices);
        }

        int Count() => _game.Lines.Count(line => line.Message.StartsWith(Received));
    }

    [Fact]
    public void AnArchiveIsFetchedAndUnpacked()
    {
        var archive = _game.Folder + "/scripts.zip";
        WriteArchive(archive, [.. Enumerable.Range(1, 25).Select(number => $"view/{number}.lua")]);
        using var server = new WebServer(response => response.OutputStream.Write(File.ReadAllBytes(archive)));
        // The component appends /Lua.zip to the url, as the path checked below shows, so the
        // trailing slash has to go.
        var test = _scene.Add(new Updater { url = server.Address.TrimEnd('/') });
        // Nothing has been counted yet, and the progress must already read 0.
        Assert.Equal(0, test.GetUnZipProcess());

        _game.PlayUntil(() => test.updaterState == Updater.Updater_State.Fihished);

        Assert.Equal(("/Lua.zip", 1), (server.Last.Path, test.GetUnZipProcess()));
        Assert.Equal(25, Directory.GetFiles(Updater.DataPath + "luaaa/view").Length);
    }

    [Fact]
    public void NothingIsUnpackedOutsideOfTheFolder()
    {
        var (archive, folder) = (_game.Folder + "/bad.zip", _game.Folder + "/luaaa");
        // Four of the six names lead out of the folder: straight up, into a neighbour whose name
        // merely begins with luaaa, by an absolute path, and up again after entering view. The
        // neighbour would get past a plain comparison of path beginnings.
        WriteArchive(archive, "good.lua", "../outside.lua", "../luaaa2/x.lua", $"{_game.Folder}/absolute.lua", "view/../../outside.lua", "view/good.lua");
        var test = new Updater();
        test.setFiles(archive, folder);

        test.UnZipFile1();

        // Skipped entries count as done too, or the progress would stop short of 1.
        Assert.Equal(1, test.GetUnZipProcess());
        string[] expected = [archive, folder + "/good.lua", folder + "/view/good.lua"];
        // The whole game folder is listed, so a file written beside luaaa would show up here.
        Assert.Equal(expected, Directory.GetFiles(_game.Folder, "*", SearchOption.AllDirectories).Order());
    }

    /// <summary>In frames it rests after the count and after each ten files; what is there stays unless it is replaced.</summary>
    [Theory]
    [InlineData(true, "new")]
    [InlineData(false, "old")]
    public void FilesThatAreThereAreReplacedOrKept(bool isReplaced, string expected)
    {
        var (archive, folder) = (_game.Folder + "/scripts.zip", _game.Folder + "/luaaa");
        WriteArchive(archive, [.. Enumerable.Range(1, 25).Select(number => $"{number}.lua")]);
        Directory.CreateDirectory(folder);
        File.WriteAllText(folder + "/7.lua", "old");
        var test = new Updater { m_overWrite = isReplaced };
        test.setFiles(archive, folder);

        var rests = 0;
        // The enumerator is driven by hand, one rest per MoveNext that returns true. With 25 files
        // that is one after the count, one after file 10 and one after file 20; the last five end
        // the run without another.
        for (IEnumerator steps = test.UnZipFile2(); steps.MoveNext();) rests++;

        Assert.Equal(3, rests);
        Assert.Equal(expected, File.ReadAllText(folder + "/7.lua"));
    }

    [Fact]
    public void PooledBuffsAreUsedAgain()
    {
        var test = _scene.Add<StringTest>();
        // The pool grows only when more are wanted than it holds: 850 makes 850, 900 adds 50, and
        // 820 adds none. After the frame all are back, hence 0 in use.
        foreach (var (buffs, made) in new[] { (850, 850), (900, 900), (820, 900) })
        {
            StringTest.PlaySkill2(1, buffs);
            _game.Play();
            Assert.Equal((made, made, 0), (test.AddReferenceCount, test.UnusedReferenceCount, test.UsingReferenceCount));
        }

        // An instance that served before must come out with its Id set back to 0.
        Assert.Equal(0, ReferencePool.Acquire<StringTest.Buff2>().Id);
    }

    [Fact]
    public void TheFilterMasksOnlyListedWords()
    {
        _scene.Add(new FilterStringTest { tx = "rascal,tower" });
        _game.Play();
        // A listed word is masked with one star per letter, five for tower and six for rascal; the
        // rest of the list passes unchanged.
        Assert.Contains(_game.Lines, line => line.Message.StartsWith("s3=castle,ban,dit,*****,******,garden,"));
    }

    [Fact]
    public void ATableIsReadWithoutScripts()
    {
        var folder = Directory.CreateDirectory(_game.Folder + "/Config/Lua/Config").FullName;
        // The reader has to cope with a comment line, trailing commas, a missing loop and, in the
        // second file, a named table without return.
        File.WriteAllText(folder + "/SoundConf.lua", """
            -- sounds
            return {
                [1001] = { id = 1001, audioName = "a sound", loop = 1, },
                [1002] = { id = 1002, audioName = "b" },
            }
            """);
        File.WriteAllText(folder + "/ResPath.lua", """SoundPath = { asound = { id = "asound", url = "sound/none.ogg" } }""");
        var (sounds, assets) = (new TestConfigManager(), new TestAssetManager());

        // Blanks go, in texts too.
        Assert.Equal(new Client.DevTools.SoundData(1001, "asound", loop: 1), sounds.getSoundDataById(1001));
        Assert.Null(sounds.getSoundDataById(1));
        Assert.Equal("", assets.getAssetPathById("b"));
        // The two failures differ: asound is in the table but its file does not exist, while b is
        // not in the table at all.
        _game.ExpectError("加载资源失败,res id:asound");
        Assert.Null(assets.getAudioAssetById("asound"));
        _game.ExpectError("资源表找不到资源id:b");
        Assert.Null(assets.getAudioAssetById("b"));
    }

    /// <summary>
    /// A number starts 2 above its target. The first type drifts 2 to the right; the second moves 2
    /// towards x = 0, so 3 ends at 1 and -3 at -1, and stays put at 0; the third does not move
    /// sideways.
    /// </summary>
    [Theory]
    [InlineData(EHikeType.受击, 0, 2)]
    [InlineData(EHikeType.棋手, 3, 1)]
    [InlineData(EHikeType.棋手, -3, -1)]
    [InlineData(EHikeType.棋手, 0, 0)]
    [InlineData(EHikeType.上下, 1, 1)]
    public void ANumberFliesToItsPlaceAndIsUsedAgain(EHikeType type, float target, float end)
    {
        var test = AddNumbers(type, target);
        test.onPlayerClick();
        var text = test.hurtParent!.GetChild(0);
        Assert.Equal(new Vector3(target, 2, 0), text.Position);

        // After 0.79 seconds the text is nearly at its end, hence the tolerance of 0.1; by 0.82
        // seconds it must be hidden.
        _game.Play(frames: 79, secondsEach: 0.01f);
        Assert.True(text.Object.IsActive);
        Assert.InRange(text.Position.X, end - 0.1f, end + 0.1f);
        _game.Play(frames: 3, secondsEach: 0.01f);
        Assert.False(text.Object.IsActive);

        test.onPlayerClick();
        test.onPlayerClick();
        // The first of the two clicks takes the hidden text again and the second needs a new one,
        // which makes two children. The reused text must also be back at full scale.
        Assert.Equal((2, Vector3.One), (test.hurtParent.ChildCount, text.LocalScale));
    }

    [Fact]
    public void ANumberThatGrowsLongerThanItFliesIsRefused()
    {
        var test = AddNumbers(EHikeType.上下, 0);
        // Equal durations are already refused; the scaling has to be shorter than the flight.
        test.timeToScale = test.transtionTime;
        _game.ExpectError("定时缩放时长超过整体效果时长");
        test.onPlayerClick();
        Assert.Equal(0, test.hurtParent!.ChildCount);
    }

    /// <summary>
    /// The template stays outside hurtParent, so the children counted there are only the numbers
    /// that were spawned.
    /// </summary>
    private HikeTextTest AddNumbers(EHikeType type, float target)
    {
        var text = new SceneObject("text", isRect: true);
        text.Add<RichText>();
        var aim = new SceneObject("target").Transform;
        aim.Position = new Vector3(target, 0, 0);
        return _scene.Add(new HikeTextTest { hikeType = type, hurtText = text, hurtParent = new SceneObject("texts").Transform, targetTransform = aim });
    }

    private static void WriteArchive(string file, params string[] names)
    {
        using var archive = ZipFile.Open(file, ZipArchiveMode.Create);
        foreach (var name in names)
        {
            // An archive in Create mode allows one open entry at a time, so each writer must be
            // closed before the next entry is made. Entry names are stored as given, including
            // those with "..".
            using var writer = new StreamWriter(archive.CreateEntry(name).Open());
            writer.Write("new");
        }
    }
}
