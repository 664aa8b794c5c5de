/*
 * Drives a SoundManager only through events sent over the Facade and judges it by the audio
 * sources below SoundRoot. Its sound tables and volume settings come from a small Lua script, and
 * its clips are silent ones placed straight into the assets manager. The constructor has all of
 * that ready before it creates the manager, then hooks up two recorders: one for the clips that
 * start, one for the load requests. Time passes only in the frames a test plays.
 */
using Orveline.Client.Framework;
using Orveline.Client.Tests.Script;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public sealed class SoundManagerTests : IDisposable
{
    /// <summary>
    /// The helper sound fills a row with defaults and lets the last argument overwrite them. Times
    /// such as delayPlay and lifeTime are in milliseconds, a lifeTime of -1 runs without end, and
    /// maxVolume is a percentage. Main and luaReceiveEvent have nothing to do here.
    /// </summary>
    private const string Tables = """
        function Main() end
        function luaReceiveEvent() end
        function GetGameMusicVolum() return musicVolume or 0.5 end
        function GetSoundEffectVolum() return 0.8 end
        function setMusicVolume(volume) musicVolume = volume end
        local function sound(id, type, chanel, audioName, more)
            local row = { id = id, type = type, chanel = chanel, audioName = audioName,
                delayPlay = 0, lifeTime = 0, delayLoopTime = 0, fadein = 0, maxVolume = 50 }
            for key, value in pairs(more or {}) do row[key] = value end
            return row
        end
        local tables = {
            SoundConf = {
                sound(1001011, 1, 1, "hall", { lifeTime = -1 }),
                sound(1017011, 1, 1, "login", { lifeTime = -1, fadein = 1 }),
                sound(10, 2, 2, "knock"),
                sound(11, 2, 2, "knock", { delayPlay = 800 }),
                sound(12, 2, 2, "knock", { delayPlay = 1500 }),
                sound(13, 2, 2, "knock", { lifeTime = 5000, delayLoopTime = 1000 }),
                sound(14, 2, 2, "broken", { lifeTime = 5000 }),
                sound(15, 2, 2, ""),
                sound(30, 3, 3, "coin"),
                sound(31, 3, 3, "coin", { delayPlay = 1000 }),
                sound(40, 2, 4, "late"),
            },
            SoundTypeConf = { { type = 1, id = 10 } },
        }
        function GetConfData(name) return tables[name] end
        """;

    private readonly HeadlessGame _game = new();
    private readonly List<string> _started = [];
    private readonly List<LoadCallBack> _loads = [];

    public SoundManagerTests()
    {
        ClientGame.WriteConfig();
        GameCommon.instance.luaMgr = ScriptPackages.Start(("Main.lua", Tables));
        // The clip "late" is left out on purpose: a sound that needs it sends a load request,
        // which a test then answers by hand through _loads.
        foreach (var name in (string[])["hall", "login", "knock", "coin"]) AddClip(name, lengthSeconds: 2);
        AddClip("broken", lengthSeconds: 0);

        _ = new SoundManager();
        Audio.Started += Remember;
        Facade.instance.listen(LoadEventType.LOAD_ASSETS_BY_ID, KeepLoad);
    }

    /// <summary>
    /// Searched anew on each read, so a list kept in a variable doesn't show players added later.
    /// SoundRoot must exist by then.
    /// </summary>
    private static List<AudioSource> Sources => [.. SceneObject.Find("SoundRoot")!.GetAllInChildren<AudioSource>()];

    private static List<AudioSource> Playing => Sources.FindAll(source => source.IsPlaying);

    public void Dispose()
    {
        // The event is static and would otherwise keep calling this instance during later tests.
        Audio.Started -= Remember;
        _game.Dispose();
    }

    [Theory]
    [InlineData(10, "0 2")]     // once
    [InlineData(11, "0 2")]     // delays count in whole seconds
    [InlineData(12, "1 3")]
    [InlineData(13, "0 2 3 5")] // 2 seconds of sound, 1 of pause, for 5 seconds
    [InlineData(14, "")]        // a broken file must not repeat for ever
    public void ASoundKeepsTheTimesOfItsRow(int id, string switchSeconds)
    {
        // Holds the whole second of each change between silence and sound, starts and stops in
        // turn. The delay of 800 shows as 0 because it is cut to no delay at all; a real wait of
        // 0.8 seconds would be seen at quarter 4, which is second 1.
        var switches = new List<int>();
        var wasPlaying = false;

        Send("playSound", id);
        for (var quarter = 0; quarter < 40; quarter++)
        {
            // Looking before the frame is played lets a sound that starts at once count for second
            // 0.
            var isPlaying = Playing.Count > 0;
            if (isPlaying != wasPlaying) switches.Add(quarter / 4);
            wasPlaying = isPlaying;
            _game.Play(frames: 1, secondsEach: 0.25f);
        }

        Assert.Equal(switchSeconds, string.Join(' ', switches));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(13)] // ends by its row's time, not with its clip
    public void ASoundThatBeginsAfterALongFrameIsHeard(int id)
    {
        // Posting makes the sound begin inside the long frame. Its 6 seconds exceed both the
        // clip's 2 and the 5 of row 13, so the sound would be over at once if that frame were
        // counted against it.
        MainThread.Post(() => Send("playSound", id));
        _game.Play(frames: 1, secondsEach: 6);

        Assert.Single(Playing);
    }

    [Fact]
    public void MusicReplacesMusicAndRepeatsWithoutEnd()
    {
        // Both scenes play on channel 1, so the hall music takes over the single player of the
        // login music. The 50 seconds that follow are many times the clip's 2, which shows that it
        // repeats.
        Send("loadLoginScene");
        Send("loadHallScene", null);
        _game.Play(frames: 100, secondsEach: 0.5f);

        Assert.Equal("hall", Assert.Single(Sources).Clip!.Name);
        Assert.Single(Playing);
        Assert.Equal(["login", "hall"], _started); // not started again by a timer, which would leave gaps
        // The player's object carries its clip, channel and state in its name, so the name has to
        // be kept up to date with them.
        Assert.NotNull(SceneObject.Find("SoundRoot/AudioName:hall,Channel:1,isPlay:True"));
    }

    [Fact]
    public void TheThirdChannelOverlapsAndReusesIdlePlayers()
    {
        Send("playSound", 31); // waits for a second
        // The id may come as text as well. Sound 31 holds its player while it is still waiting, so
        // this one needs a second.
        Send("playSound", "30");
        Assert.Equal(2, Sources.Count);

        _game.Play(frames: 8, secondsEach: 0.5f);
        Assert.Equal(["coin", "coin"], _started);
        Assert.Empty(Playing);

        // After 4 seconds both sounds are over, so an existing player is taken and the count stays
        // at 2.
        Send("playSound", 30);
        Assert.Equal(2, Sources.Count);
    }

    [Fact]
    public void VolumeFollowsRowAndSettings()
    {
        Send("playSound", 10);
        // The effect setting of 0.8 times the row's 50 percent.
        Assert.Equal(0.4f, Playing[0].Volume);

        Send("playSound", 1017011);
        // Players are listed in the order they were made, not by channel: the music on channel 1
        // came second.
        var music = Playing[1];
        Assert.Equal(0, music.Volume);
        _game.Play(frames: 2, secondsEach: 0.1f);
        // The fade climbs by one full unit per second and stops at the target of 0.5 × 0.5 = 0.25.
        // After 0.2 seconds it is therefore at 0.2, not at a fifth of the target.
        Assert.Equal(0.2f, music.Volume, tolerance: 0.001f);
        _game.Play(frames: 5, secondsEach: 0.1f);
        Assert.Equal(0.25f, music.Volume);

        GameCommon.instance.luaMgr!.CallFunction("setMusicVolume", 1);
        // The manager takes up the script's new setting on this event; 1 × 0.5 gives 0.5 for music
        // that is already playing.
        Send("setGameVolume");
        Assert.Equal(0.5f, music.Volume);
    }

    [Fact]
    public void MuteHoldsForNewPlayersToo()
    {
        Send("playSound", 10);
        Send("gameMuteOn");
        Send("playSound", 30);
        // Muted players go on playing, so turning mute off brings the sounds back without starting
        // them again.
        Assert.All(Sources, source => Assert.True(source is { Mute: true, IsPlaying: true }));

        Send("gameMuteOff");
        Assert.All(Sources, source => Assert.False(source.Mute));
    }

    [Theory]
    [InlineData("stopSoundById", 10, "hall coin")]
    [InlineData("stopSoundById", 40, "hall knock coin")] // its channel has never played
    [InlineData("stopSoundByType", 1, "knock coin")]
    [InlineData("stopAnimeSound", 0, "hall knock")]
    [InlineData("stopAnimeSound", 10, "hall coin")]
    [InlineData("stopAllCurrentSound", null, "")]
    public void SoundsStopByIdKindOrAll(string stop, int? what, string left)
    {
        Send("loadHallScene");
        // Button type 1 leads through SoundTypeConf to sound 10, the knock. With hall and coin,
        // one sound then plays on each of the first three channels.
        Send("playBtnSoundByType", 1);
        Send("playAnimeSound", 30);

        // For stopAnimeSound, 0 ends the coin begun by playAnimeSound, while another number ends
        // the sound with that id.
        Send(stop, what);

        Assert.Equal(left, string.Join(' ', Playing.Select(source => source.Clip!.Name)));
    }

    [Fact]
    public void AClipThatLoadsLateOnlyPlaysIfStillWanted()
    {
        Send("playSound", 40);
        Send("stopSoundById", 40);
        Send("playSound", 40);
        AddClip("late", lengthSeconds: 2);

        // The first request belongs to the play that was stopped. Its answer must stay without
        // effect although the same id is wanted again, or the clip would start twice.
        _loads[0](true);
        Assert.Empty(_started);
        _loads[1](true);
        Assert.Equal(["late"], _started);
    }

    [Theory]
    [InlineData("playSound", 99, "id:99的音效数据没有，请检查配置表")]
    [InlineData("playSound", 15, "id:15的音效资源id为空")]
    [InlineData("playBtnSoundByType", 9, "按钮类型：9音效不存在")]
    public void WhatCannotPlayIsReported(string type, int data, string error)
    {
        _game.ExpectError(error);
        Send(type, data);
        Assert.Empty(Playing);
    }

    [Fact]
    public void AFailedLoadIsReportedAndFreesThePlayer()
    {
        _game.ExpectError("音效加载资源失败，请检查配置表以及资源,id:40");
        Send("playSound", 40);
        // The answer false stands for a load that failed.
        _loads[0](false);
        Assert.Empty(Playing);
    }

    private static void Send(string type, object? data = null) => Facade.instance.dispatchEventWith(type, data);

    private static void AddClip(string name, float lengthSeconds)
    {
        // The name serves as both id and path, and the clip is put in directly, so playing it
        // needs no load request.
        AssetsManager.instance.addPathById(name, name);
        AssetsManager.instance.helper.addAssets(name, AudioClip.Silence(name, lengthSeconds));
    }

    private void Remember(AudioClip clip) => _started.Add(clip.Name);

    private void KeepLoad(AssetRequest request) => _loads.Add((LoadCallBack)request.callBack!);
}
