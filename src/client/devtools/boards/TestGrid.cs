using System.Globalization;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A cell of a test board: a picture whose colour tells what the cell is. Columns and rows count from 1.</summary>
public abstract class TestGrid : Component
{
    private const float TweenSeconds = 0.3f;

    private static readonly Colour _left = new(0.9f, 0.7f, 1);

    public Image? image { get; set; }

    public Text? xyText { get; set; }

    public abstract void reset();

    public void setColor(Colour color)
    {
        // One that still changes would go on over the new one.
        Tweens.KillAllOf(image!);
        image!.Colour = color;
    }

    public void select() => setColor(new Colour(0, 1, 0));

    /// <summary>To the colour of a cell that somebody has left.</summary>
    public void tweenColor()
    {
        var from = image!.Colour;
        Tweens.Run(image, TweenSeconds, t => image.Colour = Colour.Lerp(from, _left, t));
    }

    protected override void OnCreated() => image = Object.Get<Image>();

    protected override void OnStart() => reset();

    protected void showPosition(int column, int row) => show(xyText, $"{column},{row}");

    protected static void show(Text? label, string text)
    {
        if (label.Exists()) label.Content = text;
    }

    protected static void show(Text? label, long number) => show(label, number.ToString(CultureInfo.InvariantCulture));
}
