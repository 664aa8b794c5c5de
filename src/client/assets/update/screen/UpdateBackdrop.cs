using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// The login's own view, as a picture of how far the update is: its figures are plain wood, and get their paint from left
/// to right. Where there is next to nothing to do, the player sees neither wood nor progress.
/// </summary>
public sealed class UpdateBackdrop : Component
{
    private const float PatienceSeconds = 0.6f;
    // The first frames take long on their own account.
    private const float LongestFrameSeconds = 1 / 30f;

    private const float AppearSeconds = 0.25f;

    // How long the paint is behind the bar.
    private const float FollowSeconds = 0.2f;

    // Where the figures begin and end, as parts of the width.
    private const float FirstFigure = 0.055f;
    private const float LastFigure = 0.65f;

    private float _working;
    private float _painted;

    /// <summary>Lies over the painted view, and only needs its picture when it is seen.</summary>
    public Image wood { get; set; } = null!;

    public string woodPicture { get; set; } = "";

    /// <summary>The consent: before it, nothing is painted.</summary>
    public SceneObject consent { get; set; } = null!;

    /// <summary>Holds the panel with the bar, and fades away when all is done.</summary>
    public CanvasGroup progress { get; set; } = null!;

    /// <summary>What is seen of that panel.</summary>
    public CanvasGroup sheet { get; set; } = null!;

    public Slider bar { get; set; } = null!;

    protected override void OnCreated() => sheet.Alpha = 0;

    protected override void OnFrame(float seconds)
    {
        var isDone = progress.Alpha < 1;
        if (consent.IsActive) _working = PatienceSeconds;
        else if (!isDone) _working += Math.Min(seconds, LongestFrameSeconds);
        if (_working < PatienceSeconds) return;

        sheet.Alpha = Math.Min(1, sheet.Alpha + seconds / AppearSeconds);
        // Without wood where the server is only slow to answer: there is nothing to paint then.
        if (wood.Sprite == null && bar.Value == 0 && !consent.IsActive) return;

        wood.Sprite ??= PackagedScenes.Load<Sprite>(woodPicture);
        wood.Colour = wood.Colour.WithAlpha(sheet.Alpha);
        _painted += ((isDone ? 1 : bar.Value) - _painted) * Math.Min(1, seconds / FollowSeconds);
        wood.FillAmount = _painted > 0.99f ? 0 : 1 - (FirstFigure + (LastFigure - FirstFigure) * _painted);
    }
}
