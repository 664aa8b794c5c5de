/*
 * Decodes the built sound files as the game does and measures them: loudness, peaks, the time to
 * fade, and for music the join between end and start. Other tests make all files again to compare
 * them byte by byte, and hold the sound table against the folder. Effects is both the data for the
 * effects test and the count of files to expect. Decode gives two arrays of samples, one for each
 * ear, on which the helpers at the end work.
 */
using System.Runtime.CompilerServices;
using Orveline.Content.Sound;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Raylib_cs;

namespace Orveline.Content.Tests.Sound;

public class SoundMakerTests
{
    private static readonly string _folder = BuiltContent.FolderOf("sound");

    /// <summary>The effects, with the seconds until each has faded by 40 dB.</summary>
    public static readonly TheoryData<string, double> Effects = new()
    {
        { "click", 0.1 }, { "panel_open", 0.2 }, { "panel_close", 0.2 }, { "error", 0.3 },
        { "card_flip", 0.15 }, { "coin", 0.4 }, { "sell", 0.5 }, { "drag_start", 0.2 },
        { "place", 0.1 }, { "place_bench", 0.1 }, { "bid", 0.2 }, { "bid_hammer", 0.4 },
        { "tick", 0.1 }, { "tick_last", 0.8 }, { "round_start", 1.1 }, { "level_up", 1.1 },
        { "star_up", 0.9 }, { "win", 2.4 }, { "lose", 3.2 },
        { "hit_1", 0.2 }, { "hit_2", 0.2 }, { "hit_3", 0.2 }, { "hit_heavy", 0.2 },
        { "blade", 0.6 }, { "shield", 0.6 }, { "dodge", 0.3 }, { "arrow", 0.2 }, { "arrow_hit", 0.2 },
        { "fire", 0.9 }, { "ice", 0.5 }, { "lightning", 0.4 }, { "heal", 1.2 }, { "shadow", 0.9 },
        { "arcane", 0.8 }, { "hero_death", 0.7 }, { "squeak", 0.5 }, { "whistle", 0.5 },
    };

    [Theory]
    [MemberData(nameof(Effects))]
    public void EffectsAreEquallyLoudAndShort(string name, double seconds)
    {
        var sound = Decode(name);

        Assert.Equal(-20, Loudness.OfLoudestMoment(sound), tolerance: 0.3);
        AssertCleanLevel(sound);
        Assert.Equal(seconds, SecondsUntilFaded(sound), tolerance: 0.1);
    }

    [Theory]
    [InlineData("music_hall", 48)]
    [InlineData("music_fight", 45)]
    [InlineData("music_rage", 12)]
    public void MusicRepeatsWithoutSeam(string name, int seconds)
    {
        var sound = Decode(name);

        // The length must be right to the sample, since even a few extra would be heard as a gap
        // when the music repeats.
        Assert.Equal(seconds * MonoSound.Rate, sound.Length);
        Assert.Equal(-18, Loudness.OfWhole(sound), tolerance: 0.3);
        AssertCleanLevel(sound);
        // At a clean join the wave bends about as much as elsewhere nearby, so twice the largest
        // bend around it is allowed. A jump between the last and the first sample would bend far
        // more.
        foreach (var channel in (float[][])[sound.Left, sound.Right])
            Assert.InRange(BendAt(channel, 0), 0, 2 * LargestBendAround(channel));
    }

    [Fact]
    public void EveryRunGivesTheSameFiles()
    {
        var again = Directory.CreateTempSubdirectory("orveline-sounds-");
        SoundMaker.Make(again.FullName);

        // The three are the pieces of music, which are not in Effects.
        Assert.Equal(Effects.Count + 3, Names(_folder).Length);
        // Compared before the contents, so that a missing file shows up as a difference in names
        // and not as a failed read.
        Assert.Equal(Names(_folder), Names(again.FullName));
        Assert.All(Names(_folder), name => Assert.Equal(File.ReadAllBytes(Path.Combine(_folder, name)), File.ReadAllBytes(Path.Combine(again.FullName, name))));
        again.Delete(recursive: true);
    }

    [Fact]
    public void TheSoundTableNamesEachSound()
    {
        using var lua = new LuaRuntime();
        var table = (LuaTable)lua.Run(File.ReadAllText(TablePath()), "SoundConf.lua")[0]!;
        // The table names a sound with its folder but without the ending, which is added here to
        // match the files.
        var named = table.Select(row => ((LuaTable)row.Value!)["audioName"] + ".ogg");

        // Several rows may use the same sound, hence Distinct. The check works both ways: a file
        // without a row fails as well as a row without a file.
        Assert.Equal(Names(_folder).Select(file => "sound/" + file), named.Distinct().Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// The compiler fills in the path of the source file. The first ".." takes off the file name,
    /// and the other three climb from sound, content and tests to the root.
    /// </summary>
    private static string TablePath([CallerFilePath] string thisFile = "") =>
        Path.Combine(thisFile, "../../../../content/tables/SoundConf.lua");

    private static string[] Names(string folder) => [.. Directory.GetFiles(folder).Select(Path.GetFileName).Order(StringComparer.Ordinal)!];

    /// <summary>A sound as the game reads it.</summary>
    private static unsafe StereoSound Decode(string name)
    {
        var wave = Raylib.LoadWave(Path.Combine(_folder, name + ".ogg"));
        // The loop below relies on two channels, whose samples take turns: left at 2 * i, right at
        // 2 * i + 1.
        Assert.Equal((2u, (uint)MonoSound.Rate), (wave.Channels, wave.SampleRate));

        var sound = new StereoSound((int)wave.SampleCount);
        var samples = Raylib.LoadWaveSamples(wave);
        for (var i = 0; i < sound.Length; i++)
        {
            sound.Left[i] = samples[2 * i];
            sound.Right[i] = samples[2 * i + 1];
        }

        // Both buffers lie outside the managed heap, so they must be freed by hand, and only after
        // the loop has copied the samples.
        Raylib.UnloadWaveSamples(samples);
        Raylib.UnloadWave(wave);
        return sound;
    }

    private static void AssertCleanLevel(StereoSound sound)
    {
        foreach (var channel in (float[][])[sound.Left, sound.Right])
        {
            // The peak of each channel must be neither too faint nor close to full scale at 1.
            Assert.InRange(channel.Max(Math.Abs), 0.1, 0.82);
            // A mean away from zero would be a constant offset, which takes up room and can click
            // at the start and end.
            Assert.Equal(0, channel.Average(), tolerance: 0.001);
        }
    }

    private static double SecondsUntilFaded(StereoSound sound)
    {
        // 40 dB less is a hundredth of the amplitude: with a peak of 0.5 the floor is 0.005. Only
        // the left channel is measured.
        var floor = sound.Left.Max(Math.Abs) / 100;
        return Array.FindLastIndex(sound.Left, sample => Math.Abs(sample) > floor) / (double)MonoSound.Rate;
    }

    /// <summary>How far a sample lies off the line through its neighbours, in a channel that runs in a ring.</summary>
    private static double BendAt(float[] ring, int place)
    {
        var before = ring[(place - 1 + ring.Length) % ring.Length];
        // Gives twice the distance from the line: 0.5 between 0.2 and 0.4 lies 0.2 off and gives
        // 0.4. Only the place before wraps round, so the last place of the ring may not be asked
        // for.
        return Math.Abs(before - 2 * ring[place] + ring[place + 1]);
    }

    /// <summary>
    /// Takes 500 places on either side of the join, but neither the first nor the last sample, so a
    /// jump there cannot raise the limit it is judged by.
    /// </summary>
    private static double LargestBendAround(float[] ring) =>
        Enumerable.Range(1, 500).Max(place => Math.Max(BendAt(ring, place), BendAt(ring, ring.Length - 1 - place)));
}
