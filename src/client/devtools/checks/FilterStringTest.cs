/*
 * Masks a fixed sample once at the start with the words in tx, and logs the text before and after.
 */
using System.Diagnostics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Measures the word filter.</summary>
public sealed class FilterStringTest : Component
{
    private const string Words = "castle,ban,dit,tower,rascal,garden,scoundrel,bridge,";

    private static readonly string _sample = Words + Words + Words + Words;

    /// <summary>The words to mask, with commas between.</summary>
    public string tx { get; set; } = "";

    protected override void OnStart()
    {
        var filter = new StringFilter();
        filter.initStrings(tx, ',');
        Log.Info($"s2={_sample}");
        // Started after initStrings, so building the filter isn't counted; whole milliseconds are
        // logged, and a shorter run shows 0.
        var watch = Stopwatch.StartNew();
        var masked = filter.filter(_sample);
        Log.Info($"total: {watch.ElapsedMilliseconds} ms");
        Log.Info($"s3={masked}");
    }
}
