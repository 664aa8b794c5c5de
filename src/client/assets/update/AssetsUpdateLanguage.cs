using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The texts of the update, which runs before there are scripts. They are unset until <see cref="init"/> has
/// run for a language that there are texts for.
/// </summary>
public sealed class AssetsUpdateLanguage
{
    private const int SimplifiedChinese = 1;
    private const int TraditionalChinese = 2;
    private const int English = 4;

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
        folderLocked, preparing, newVersion, newProgram, contentBroken, programBroken, repair,
    ];

    /// <summary>One of three things that mean the same: the one in the player's language.</summary>
    internal static T choose<T>(T simplified, T traditional, T english) => getLanguageType() switch
    {
        TraditionalChinese => traditional,
        English => english,
        _ => simplified,
    };

    /// <summary>Fills the texts. For a language without any, they stay as they are.</summary>
    public void init()
    {
        var language = getLanguageType();
        if (language is not (SimplifiedChinese or TraditionalChinese or English)) return;

        regeng1 = text("正在校验版本号", "正在校驗版本號", "Verifying version number");
        regeng2 = text("正在下载新资源", "正在下載新資源", "Downloading resources");
        regeng3 = text("正在安装新资源", "正在安裝新資源", "Installing resources");
        regeng4 = text("此阶段不消耗流量", "此階段不消耗流量", "No cellular data will be used");
        regeng5 = text("正在加载", "正在加載", "Loading");
        regeng6 = text("正在解压资源", "正在解壓資源", "Extraction");
        regeng7 = text("解压完成", "解壓完成", "Extraction complete");
        regeng8 = text("获取版本文件失败，网络异常，是否重试获取？或者退出游戏？", "網路異常獲取版本檔失敗", "Unable to extract file due to network exception");
        regeng9 = text("网络异常", "網路異常", "network exception");
        regeng10 = text("继续获取", "重試", "Retry");
        regeng11 = text("退出游戏", "退出遊戲", "Quit");
        regeng12 = text(
            "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。",
            "抵制不良遊戲，拒絕盜版遊戲。注意自我保護，謹防受騙上當。適度遊戲益腦，沉迷遊戲傷身。合理安排時間，享受健康生活。",
            "Say no to unhealthy and pirate games. Protect yourself from deception and traps. Play game in moderation to relax and avoid game addiction that harms your health. Live and enjoy an organized and healthy life.");
        regeng13 = text("版本更新，需要到商城更新！", "版本更新，需要到商城更新！", "Version update, you need to go to the store to update!");
        regeng14 = text("提示", "提示", "Note");
        regeng15 = text("确定", "確定", "Confirm");
        regeng16 = text("需要下载{0}的资源内容", "需要下载{0}的资源内容", "需要下载{0}的资源内容");
        regeng17 = text("检测到新版本，请到应用商店更新，以保证正常游戏！", "检测到新版本，请到应用商店更新，以保证正常游戏！", "检测到新版本，请到应用商店更新，以保证正常游戏！");
        downLoadFailed = text(
            "更新游戏失败，网络异常，是否重试更新？或者退出游戏？",
            "更新遊戲失敗，網路異常，是否重試更新？或者退出遊戲？",
            "The update broke off because of the network. Try again, or quit the game?");
        downLoadRetry = text("继续更新", "繼續更新", "Go on");
        diskFull = text(
            "磁盘空间不足。请清理出一些空间后再继续。",
            "磁碟空間不足。請清理出一些空間後再繼續。",
            "The disk is full. Make some room, then go on.");
        folderLocked = text(
            "游戏无法写入它的文件夹：{0}。请检查这个文件夹的权限，然后再继续。",
            "遊戲無法寫入它的資料夾：{0}。請檢查這個資料夾的權限，然後再繼續。",
            "The game can't write to its folder {0}. Check who may write there, then go on.");
        preparing = text("准备游戏", "準備遊戲", "Preparing the game");
        newVersion = text("新版本", "新版本", "New version");
        newProgram = text(
            "游戏有了新版本。请安装新版本，才能得到新内容；在那之前可以继续玩现在的版本。",
            "遊戲有了新版本。請安裝新版本，才能得到新內容；在那之前可以繼續玩現在的版本。",
            "There is a newer game. Install it to get what is new. Until then you can go on with this one.");
        contentBroken = text(
            "游戏文件已损坏，无法开始。修复会重新取得全部文件；账号和设置会保留。",
            "遊戲檔案已損壞，無法開始。修復會重新取得全部檔案；帳號和設定會保留。",
            "The game can't start, because its files are damaged. Repairing gets all of them anew; accounts and settings stay.");
        programBroken = text(
            "游戏文件缺失，请重新安装。\n\n{0}",
            "遊戲檔案缺失，請重新安裝。\n\n{0}",
            "Files of the game are missing. Please install or build it again.\n\n{0}");
        repair = text("修复", "修復", "Repair");
        restart = text("更新完成，请重新启动游戏。", "更新完成，請重新啟動遊戲。", "The update is done. Please start the game again.");
        apkPath = AppConst.remoteResUrl + text("/release/apk/all/", "/hk/apk/all/", "/hk/apk/all/");

        string text(string simplified, string traditional, string english) => language switch
        {
            SimplifiedChinese => simplified,
            TraditionalChinese => traditional,
            _ => english,
        };
    }
}
