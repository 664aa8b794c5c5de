/*
 * Tests playback without a sound device, the announcement of starts, and the reading of Ogg Vorbis
 * files. Silent clips stand for real ones where only time matters: a source counts its clip down
 * by the seconds that Play hands out, so no test waits in real time. For the file tests NewFile
 * encodes a tone into the game's folder and returns its bytes, which are then loaded, cut short,
 * damaged or read in a loop.
 */
using Orveline.Content.Sound;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Sound;

public sealed class AudioTests
{
    [Fact]
    public void WithoutADeviceClipsTakeTheirTime()
    {
        using var game = new HeadlessGame();
        var source = NewSource(AudioClip.Silence("two seconds", 2));

        source.Play();
        // Three frames make 1.5 of the clip's 2 seconds; the fourth reaches its end, and the
        // source stops by itself.
        game.Play(frames: 3, secondsEach: 0.5f);
        Assert.True(source.IsPlaying);
        game.Play(frames: 1, secondsEach: 0.5f);
        Assert.False(source.IsPlaying);

        // Double pitch halves the time, so two frames of 0.5 seconds are enough.
        source.Pitch = 2;
        source.Play();
        game.Play(frames: 2, secondsEach: 0.5f);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        // The pitch is still 2, so 30 seconds cover the clip about thirty times; a looping source
        // ends only by Stop.
        game.Play(frames: 60, secondsEach: 0.5f);
        Assert.True(source.IsPlaying);
        source.Stop();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void EveryStartIsTold()
    {
        using var game = new HeadlessGame();
        var started = new List<string>();
        void Remember(AudioClip clip) => started.Add(clip.Name);
        Audio.Started += Remember;

        var source = NewSource(AudioClip.Silence("music", 60));
        source.Play();
        source.Clip = AudioClip.Silence("knock", 1);
        source.Play();
        // Starting a source that is already playing begins anew and is told again, hence the
        // second "knock".
        source.Play();
        // The event is static and would go on calling this test's handler during later tests.
        Audio.Started -= Remember;

        Assert.Equal(["music", "knock", "knock"], started);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void AnInactiveObjectIsSilent()
    {
        using var game = new HeadlessGame();
        var source = NewSource(AudioClip.Silence("music", 60));

        source.Play();
        source.Object.SetActive(false);
        Assert.False(source.IsPlaying);

        // A start on an inactive object is ignored rather than remembered, so switching the object
        // on later brings no sound.
        source.Play();
        source.Object.SetActive(true);
        Assert.False(source.IsPlaying);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(10)] // long enough to be streamed
    public void ALoadedFileTellsItsLength(double seconds)
    {
        using var game = new HeadlessGame();
        Assets.AddFolder(game.Folder);
        File.WriteAllBytes(game.Folder + "/tone.ogg", NewFile(game, seconds));

        var clip = Assets.Load<AudioClip>("tone.ogg");

        Assert.Equal("tone", clip.Name);
        Assert.Equal(seconds, clip.LengthSeconds, tolerance: 0.0001);
    }

    [Theory]
    [InlineData(0, "tone.ogg: not an Ogg Vorbis file (0 bytes)")]
    [InlineData(2000, "tone.ogg: damaged or cut off before byte 2000")] // among the headers
    [InlineData(5000, "tone.ogg: damaged or cut off before byte 5000")] // within the last page
    public void ABrokenFileIsReportedAndSilent(int length, string error)
    {
        using var game = new HeadlessGame();
        game.ExpectError(error);
        Assets.AddFolder(game.Folder);
        File.WriteAllBytes(game.Folder + "/tone.ogg", NewFile(game, 0.5)[..length]);

        // Loading must not throw: the caller gets a clip that can be given to a source and played
        // without effect, and the error goes to the log.
        var source = NewSource(Assets.Load<AudioClip>("tone.ogg"));
        source.Play();

        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void ADamagedFileIsRefusedBeforeItIsDecoded()
    {
        using var game = new HeadlessGame();
        var sound = NewFile(game, 0.1);
        // Flips one bit at every seventeenth byte, in a fresh copy each time so that the damage
        // doesn't add up. Ogg pages carry a checksum, which lets the reader notice a change in
        // headers and sound data alike.
        for (var place = 0; place < sound.Length; place += 17)
        {
            var damaged = sound.ToArray();
            damaged[place] ^= 0x10;
            Assert.Throws<InvalidDataException>(() => new SampleReader("damaged", damaged, loops: false));
        }
    }

    [Fact]
    public void ARepeatedFileGoesOnWithoutASeam()
    {
        using var game = new HeadlessGame();
        using var tone = new SampleReader("tone", NewFile(game, 0.5), loops: true);
        // Samples of the channels are interleaved, so one pass through the file takes frames times
        // channels places; the buffer holds three passes.
        var once = tone.Frames * tone.Channels;
        var samples = new float[3 * once];

        // In parts that end somewhere within the file, as a stream asks for them.
        for (var start = 0; start < samples.Length; start += 10_000)
            Assert.Equal(Math.Min(10_000, samples.Length - start), tone.Read(samples.AsSpan(start, Math.Min(10_000, samples.Length - start))));

        // Compared exactly, without tolerance: a gap, a lost sample or decoder state left over
        // from the end would shift or change the repeat.
        Assert.Equal(samples[..once], samples[once..(2 * once)]);
        Assert.Equal(samples[..once], samples[(2 * once)..]);
    }

    private static AudioSource NewSource(AudioClip clip)
    {
        var source = new SceneObject("speaker").Add<AudioSource>();
        source.Clip = clip;
        return source;
    }

    /// <summary>
    /// The file is written to made.ogg and read back, so each call in the same game replaces the
    /// last one. Both channels get the same samples.
    /// </summary>
    private static byte[] NewFile(HeadlessGame game, double seconds)
    {
        var path = Path.Combine(game.Folder, "made.ogg");
        var tone = Air.Tone(seconds, _ => 0.5, _ => 440).Samples;
        OggFile.Write(path, new StereoSound(tone, tone), quality: 0.3f);
        return File.ReadAllBytes(path);
    }
}
