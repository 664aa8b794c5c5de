using Orveline.Content.Sound.Effects;
using Orveline.Content.Sound.Music;

namespace Orveline.Content.Sound;

/// <summary>
/// Makes every sound of the game. All files are equally loud, so that the game's sound table alone
/// says how loud each is played.
/// </summary>
public static class SoundMaker
{
    private const double EffectDecibels = -20;
    private const double MusicDecibels = -18;

    /// <summary>The short sounds by file name. A recipe gets its own chance numbers.</summary>
    private static readonly Dictionary<string, Func<Random, MonoSound>> Effects = new(
    [
        .. TableEffects.All,
        .. SignalEffects.All,
        .. FightEffects.All,
        .. MagicEffects.All,
        .. MouseEffects.All,
    ]);

    private static readonly Dictionary<string, Func<StereoSound>> Music = new()
    {
        ["music_hall"] = HallWaltz.Play,
        ["music_fight"] = FightMarch.Play,
        ["music_rage"] = FightMarch.PressOn,
    };

    /// <summary>Writes "NAME.ogg" for each sound. The same code always gives the same bytes.</summary>
    public static void Make(string folder)
    {
        // Music first: a piece takes longer than all effects together.
        Action[] work =
        [
            .. Music.Select(piece => (Action)(() => WriteMusic(PathOf(piece.Key), piece.Value))),
            .. Effects.Select(effect => (Action)(() => WriteEffect(PathOf(effect.Key), effect.Key, effect.Value))),
        ];
        Parallel.Invoke(work);

        string PathOf(string name) => Path.Combine(folder, name + ".ogg");
    }

    private static void WriteEffect(string path, string name, Func<Random, MonoSound> recipe)
    {
        // Seeded by the name: changing one sound leaves the others as they are.
        var chance = new Random(name.Aggregate(17, (sum, letter) => sum * 31 + letter));

        var sound = Room.OnTable(recipe(chance));
        sound.Amplify(EffectDecibels - Loudness.OfLoudestMoment(sound));
        OggFile.Write(path, sound, quality: 0.4f);
    }

    private static void WriteMusic(string path, Func<StereoSound> play)
    {
        var sound = play();
        sound.Amplify(MusicDecibels - Loudness.OfWhole(sound));
        OggFile.Write(path, sound, quality: 0.3f);
    }
}
