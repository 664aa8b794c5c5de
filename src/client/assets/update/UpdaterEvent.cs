using Orveline.Client.Framework;

namespace Orveline.Client;

public static class UpdaterEvent
{
    public static readonly Signal START_CHECKUPDATE = new("startCheckUpdate");
    public static readonly Signal CHECK_UPDATE_COMPLETE = new("checkUpdateComplete");
    public static readonly Signal USE_GPRS_WARNING = new("useGprsWarning");
    public static readonly Signal START_DOWNLOAD = new("startDownLoad");
    public static readonly Event<DownProgressData> DOWNLOAD_PROGRESS_UPDATE = new("downLoadProgressUpdate");
    public static readonly Event<DownProgressData> DOWNLOAD_SIZESPEED_UPDATE = new("downLoadSizeSpeedUpdate");
    public static readonly Signal DOWNLOAD_COMPLETE = new("downloadComplete");
    public static readonly Signal DOWNLOAD_FAIL = new("downloadFail");
    public static readonly Signal UPDATE_COMPLETE = new("updateComplete");
    public static readonly Signal MOVE_AB = new("moveAb");

    /// <summary>Whether the copies of the packaged files are in place.</summary>
    public static readonly Event<bool> MOVE_AB_DONE = new("moveAbDone");

    /// <summary>The player needs an optional part of the game, of this name: does it have to be downloaded first?</summary>
    public static readonly Question<string, bool> CHECK_SUBPACK_DOWN = new("checkSubpackDown");

    /// <summary>Downloads an optional part of the game in the background. Has a download begun?</summary>
    public static readonly Question<string, bool> START_SUBPACK_DOWN = new("startSubpackDown");
}
