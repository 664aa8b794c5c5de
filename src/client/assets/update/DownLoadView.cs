/*
 * Between show and hide, two download events drive the panel: one moves the bar, the other
 * rewrites the size and speed label, both measured against the total given to show.
 */
using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Shows on a loading panel how much of a download is there, and how fast it comes.</summary>
internal sealed class DownLoadView(LoaderBarPanel panel)
{
    private const float KiB = 1024;
    private const float MiB = 1024 * KiB;

    private readonly Listeners _listeners = new();
    private long _downDiffSize;

    /// <param name="size">bytes to come, all together</param>
    public void show(long size)
    {
        _downDiffSize = size;
        panel.setDownSpeedLable($"0/{AbMove.convertUnit(size)}", "0KB/S");
        _listeners.add(UpdaterEvent.DOWNLOAD_PROGRESS_UPDATE, onUpdateProgress);
        _listeners.add(UpdaterEvent.DOWNLOAD_SIZESPEED_UPDATE, onUpdateSizeSpeedProgress);
    }

    public void hide() => _listeners.clear();

    private void onUpdateProgress(DownProgressData data)
    {
        // An empty download counts as full, which avoids dividing by zero; otherwise 1 of 3 bytes
        // gives 0.333.
        panel.setProperss(_downDiffSize == 0 ? 1 : MathF.Round(data.downSize / (float)_downDiffSize, 3));
    }

    private void onUpdateSizeSpeedProgress(DownProgressData data)
    {
        data.downSize = Math.Min(data.downSize, _downDiffSize);
        // Rounds up: 1 byte per second reads 1KB/S, 1.5 MiB reads 2MB/S, and just under 1 MiB
        // reads 1024KB/S.
        var speed = data.downSpeed >= MiB ? $"{MathF.Ceiling(data.downSpeed / MiB)}MB/S" : $"{MathF.Ceiling(data.downSpeed / KiB)}KB/S";
        panel.setDownSpeedLable($"{AbMove.convertUnit(data.downSize)}/{AbMove.convertUnit(_downDiffSize)}", speed);
    }
}
