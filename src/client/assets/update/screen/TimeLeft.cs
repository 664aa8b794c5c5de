using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Says how long a bar will still take, going by how it has moved so far. "{0}" in its text are the seconds. As long as
/// nothing is known it stays empty, and hides what lies below it.
/// </summary>
public sealed class TimeLeft : UpdateText
{
    // A number that flickers tells nobody anything.
    private const float StepSeconds = 1;

    private float _moving;
    private double _shownAt;
    private int _left;

    public Slider bar { get; set; } = null!;

    // Never one: "about 2 seconds" is as true, and right in every language.
    protected override string fill(string text) => _left > 0 ? text.Replace("{0}", $"{Math.Max(2, _left)}") : "";

    protected override void OnFrame(float seconds)
    {
        // The work waits for the player's answer.
        if (FrameworkCommon.messagePanel is { IsActive: true }) return;

        // The bar goes back to 0 between two pieces of work.
        _moving = bar.Value == 0 ? 0 : _moving + seconds;
        var left = _moving == 0 ? 0 : (int)MathF.Ceiling(_moving * (1 - bar.Value) / bar.Value);
        if (left == _left || (left > 0 && Time.Now < _shownAt + StepSeconds)) return;

        (_left, _shownAt) = (left, Time.Now);
        setLanguage();
        foreach (var sign in Transform.Children) sign.SetActive(left > 0);
    }
}
