/*
 * Collects the newest log messages and shows them on a paper that stays hidden until the first one
 * comes. Add builds the nodes and the component, which listens to the log from its creation to its
 * destruction. Tell hands each message over to the main thread, and only there are the list, the
 * paper and the label touched, so the list needs no lock.
 */
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>The last lines of the log, on paper: test scenes tell there what they have found.</summary>
internal sealed class SceneReport : Component
{
    private const int LongestLine = 400;

    private readonly List<string> _lines = [];

    public required SceneObject Paper { get; init; }

    public required Text Label { get; init; }

    public required int MostLines { get; init; }

    public static void Add(SceneObject sheet, RectArea place)
    {
        var (x, y, width, height) = place;
        // Comes with the first line.
        var report = Node(sheet, "report", 0, 0, 0, 0);
        var paper = Node(report, "paper", 0, 0, 0, 0);
        DropShadow(paper, x, y, width, height);
        Picture(paper, "sheet", x, y, width, height);
        var window = Node(paper, "window", x + 16, y + 12, width - 32, height - 24);
        window.Add<RectMask>();
        var label = Plain(window, "", 13, Look.Ink, 0, 0, width - 32, height - 24, TextAlignment.LowerLeft);
        (label.ShrinksToFit, label.HasTags) = (false, false);
        paper.SetActive(false);
        // The component sits on the report node, outside the hidden paper. At 16 a line, a height
        // of 300 gives 18 messages.
        report.Add(new SceneReport { Paper = paper, Label = label, MostLines = (int)(height / 16) });
    }

    protected override void OnCreated() => Log.Written += Tell;

    protected override void OnDestroyed() => Log.Written -= Tell;

    // From any thread.
    private void Tell(LogEntry entry) => MainThread.Post(() =>
    {
        // A posted message can still be waiting when the scene is torn down, and unsubscribing
        // does not call it back.
        if (!this.Exists()) return;
        _lines.Add(entry.Message.Length > LongestLine ? entry.Message[..LongestLine] + "…" : entry.Message);
        // One message comes in at a time, so taking out one keeps the limit.
        if (_lines.Count > MostLines) _lines.RemoveAt(0);
        Paper.SetActive(true);
        Label.Content = string.Join('\n', _lines);
    });
}
