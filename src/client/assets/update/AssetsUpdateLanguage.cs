using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The texts of the update, which runs before there are scripts. They are unset until <see cref="init"/> has
/// run for a language that there are texts for.
/// </summary>
public sealed class AssetsUpdateLanguage
{
    private static readonly Singleton<AssetsUpdateLanguage> _instance = new(() => new AssetsUpdateLanguage());

    static AssetsUpdateLanguage() => Singletons.OnReset(FirstValues.Of(typeof(AssetsUpdateLanguage)));

    public static AssetsUpdateLanguage instance => _instance.Value;

    /// <summary>Step: the version is checked.</summary>
    public static string? regeng1 { get; private set; }

    /// <summary>Step: files are downloaded.</summary>
    public static string? regeng2 { get; private set; }

    /// <summary>Step: the installation package is fetched.</summary>
    public static string? regeng3 { get; private set; }

    /// <summary>Beside the bar during the first copy.</summary>
    public static string? regeng4 { get; private set; }

    /// <summary>Step: nothing to update.</summary>
    public static string? regeng5 { get; private set; }

    /// <summary>Step: the first copy.</summary>
    public static string? regeng6 { get; private set; }

    /// <summary>After the first copy.</summary>
    public static string? regeng7 { get; private set; }

    /// <summary>Network error: question.</summary>
    public static string? regeng8 { get; private set; }

    /// <summary>Network error: title.</summary>
    public static string? regeng9 { get; private set; }

    /// <summary>Network error: try again.</summary>
    public static string? regeng10 { get; private set; }

    /// <summary>Network error: leave.</summary>
    public static string? regeng11 { get; private set; }

    /// <summary>Health advice below the bar.</summary>
    public static string? regeng12 { get; private set; }

    /// <summary>The store has a newer program.</summary>
    public static string? regeng13 { get; private set; }

    /// <summary>Title of questions.</summary>
    public static string? regeng14 { get; private set; }

    /// <summary>Confirms a question.</summary>
    public static string? regeng15 { get; private set; }

    /// <summary>Size of a download; {0} is the size.</summary>
    public static string? regeng16 { get; private set; }

    /// <summary>A newer program is in the store.</summary>
    public static string? regeng17 { get; private set; }

    /// <summary>A file can't be downloaded: question.</summary>
    public static string? downLoadFailed { get; private set; }

    /// <summary>A file can't be downloaded: go on.</summary>
    public static string? downLoadRetry { get; private set; }

    /// <summary>The disk has no room for a file: question.</summary>
    public static string? diskFull { get; private set; }

    /// <summary>Nothing can be written into the game's folder: question. {0} is the folder.</summary>
    public static string? folderLocked { get; private set; }

    /// <summary>Settings and accounts belong to another user. {0} gives them back.</summary>
    public static string? nothingKept { get; private set; }

    /// <summary>Title while nothing new comes.</summary>
    public static string? preparing { get; private set; }

    /// <summary>Title while a new version comes.</summary>
    public static string? newVersion { get; private set; }

    /// <summary>The content is for a newer program, and no store has one.</summary>
    public static string? newProgram { get; private set; }

    /// <summary>The game has started, and there is nothing to see.</summary>
    public static string? contentBroken { get; private set; }

    /// <summary>Files of the program itself are gone: {0} says which.</summary>
    public static string? programBroken { get; private set; }

    /// <summary>Puts the content back in order.</summary>
    public static string? repair { get; private set; }

    /// <summary>The older update has brought what a running program can't take over.</summary>
    public static string? restart { get; private set; }

    /// <summary>Where the installation package is downloaded from.</summary>
    public static string? apkPath { get; private set; }

    /// <summary>The player's language by its number: the stored one, or that of the device.</summary>
    public static uint getLanguageType()
    {
        var stored = Preferences.GetText("LanguageType");
        if (stored == "") return DeviceLanguage.number;
        if (uint.TryParse(stored, out var type)) return type;
        Log.Error($"preference LanguageType: \"{stored}\" is no number of a language");
        return DeviceLanguage.number;
    }

    /// <summary>All that the update says by itself.</summary>
    internal static string?[] all =>
    [
        regeng1, regeng2, regeng3, regeng4, regeng5, regeng6, regeng7, regeng8, regeng9, regeng10, regeng11, regeng12, regeng13,
        regeng14, regeng15, regeng16, regeng17, downLoadFailed, downLoadRetry, diskFull, restart,
        folderLocked, nothingKept, preparing, newVersion, newProgram, contentBroken, programBroken, repair,
    ];

    /// <summary>A text in the player's language, for what is shown before there are scripts.</summary>
    internal static string textOf(string id) => (find() ?? Language.builtIn[0]).texts[id];

    /// <summary>Fills the texts. For a language without any, they stay as they are.</summary>
    public void init()
    {
        if (find() is not { texts: var texts } language) return;

        regeng1 = texts["update_checking"];
        regeng2 = texts["update_downloading"];
        regeng3 = texts["update_installing"];
        regeng4 = texts["update_no_traffic"];
        regeng5 = texts["update_loading"];
        regeng6 = texts["update_extracting"];
        regeng7 = texts["update_extracted"];
        regeng8 = texts["update_no_versions"];
        regeng9 = texts["update_no_network"];
        regeng10 = texts["update_get_again"];
        regeng11 = texts["update_quit"];
        regeng12 = texts["update_advice"];
        regeng13 = texts["update_store"];
        regeng14 = texts["update_note"];
        regeng15 = texts["update_confirm"];
        // The stores that ask these speak Chinese.
        regeng16 = "需要下载{0}的资源内容";
        regeng17 = "检测到新版本，请到应用商店更新，以保证正常游戏！";
        downLoadFailed = texts["update_broken_off"];
        downLoadRetry = texts["update_go_on"];
        diskFull = texts["update_disk_full"];
        folderLocked = texts["update_folder_locked"];
        nothingKept = texts["update_nothing_kept"];
        preparing = texts["update_preparing"];
        newVersion = texts["update_new_version"];
        newProgram = texts["update_new_program"];
        contentBroken = texts["update_content_broken"];
        programBroken = texts["update_program_broken"];
        repair = texts["update_repair"];
        restart = texts["update_restart"];
        apkPath = AppConst.remoteResUrl + (language.number == (int)LanguageType.SIMLIFIEDCHINESE ? "/release/apk/all/" : "/hk/apk/all/");
    }

    private static Language? find()
    {
        var number = getLanguageType();
        return Language.builtIn.FirstOrDefault(language => language.number == number && language.canBeChosen);
    }
}
