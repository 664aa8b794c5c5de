using System.Globalization;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>The controls at the right of a test scene, one below the other, and under them what the scene tells.</summary>
internal sealed class SceneControls
{
    private const float Left = 1006;
    private const float Top = 14;
    private const float Width = 260;
    private const float Margin = 21;
    private const float Inside = Width - 2 * Margin;
    private const float Gap = 6;
    private const float First = 20;
    private const float Bottom = 652;
    private const float LongestReport = 300;

    private readonly SceneObject _sheet;
    private readonly SceneObject _panel;
    private SceneObject _into;

    public SceneControls(SceneObject sheet)
    {
        _sheet = sheet;
        _panel = _into = Node(sheet, "controls", Left, Top, Width, 0);
    }

    /// <summary>Where the next control comes. Set it back to put several at one place, of which one is shown.</summary>
    public float Y { get; set; } = First;

    /// <summary>Controls that are shown and hidden together.</summary>
    public SceneObject Group(Action add)
    {
        var group = _into = Node(_panel, "group", 0, 0, Width, 0);
        add();
        _into = _panel;
        return group;
    }

    public void Heading(string text)
    {
        if (Y > First) AddLine();
        Label(_into, text, 14, Look.Heading, Margin, Y, Inside, 20);
        Y += 26;
    }

    /// <summary>Buttons in rows, of which the chosen one is green.</summary>
    public void Choice(string[] labels, int inRow, int chosen, Action<int> changed)
    {
        var group = Node(_into, "choice", 0, 0, 0, 0).Add<ToggleGroup>();
        var width = (Inside + Gap) / inRow - Gap;
        for (var i = 0; i < labels.Length; i++)
        {
            var index = i;
            WidgetMaker.Choice(group, Margin + i % inRow * (width + Gap), Y + i / inRow * 38, width, i == chosen, () => changed(index),
                (face, colour) => Caption(face, labels[index], colour));
        }

        Y += (labels.Length + inRow - 1) / inRow * 38 + Gap;
    }

    /// <summary>A number, in steps from the least.</summary>
    public void Number(string label, float least, float most, float value, Action<float> changed, float step = 1)
    {
        Label(_into, label, 14, Look.PaleCream, Margin, Y, Inside, 20);
        var shown = Label(_into, "", 18, Look.Cream, Width - Margin - 34, Y + 20, 34, 32, TextAlignment.MiddleRight);
        var slider = Slider(_into, (value - least) / (most - least), Margin, Y + 20, Inside - 40);
        slider.Changed = _ => Show();
        Show();
        Y += 58;

        void Show()
        {
            var number = least + step * MathF.Round(slider.Value * (most - least) / step);
            shown.Content = number.ToString("0.#", CultureInfo.InvariantCulture);
            changed(number);
        }
    }

    public Button Button(string kind, string label, Action? clicked = null)
    {
        var button = WidgetMaker.Button(_into, kind, label, Margin, Y, Inside, kind == "blue" ? 46 : 42);
        button.Clicked = clicked;
        Y += button.Object.Rect.Height + Gap + 2;
        return button;
    }

    /// <summary>A text that the scene changes, with room for so many lines.</summary>
    public Text Line(float size, int lines = 1)
    {
        var height = lines * size * 1.25f + 4;
        var text = Label(_into, "", size, Look.Cream, Margin, Y, Inside, height, TextAlignment.UpperLeft);
        Y += height + Gap;
        return text;
    }

    /// <summary>A line to type into, with its name before it.</summary>
    public InputField Field(string label, string value)
    {
        const float FieldWidth = 96;
        Label(_into, label, 16, Look.Cream, Margin, Y, Inside - FieldWidth, 42);
        var node = Node(_into, label, Width - Margin - FieldWidth, Y, FieldWidth, 42);
        Show(node, "input");
        var window = Node(node, "window", 12, 8, FieldWidth - 24, 26);
        window.Add<RectMask>();
        var text = Plain(window, "", 16, Look.Ink, 0, 0, FieldWidth - 24, 26);
        text.ShrinksToFit = false;
        Y += 48;
        return node.Add(new InputField { Label = text, Value = value });
    }

    /// <summary>Where the scene's report lies; without a place below the controls.</summary>
    public RectArea? Report { get; set; }

    /// <summary>Puts the frame around all that is there by now, and adds the report.</summary>
    public void Close()
    {
        var height = Y + 14;
        if (Y > First)
        {
            DropShadow(_sheet, Left, Top, Width, height);
            Frame(_sheet, "frame-thin", "fill-walnut", Left, Top, Width, height);
            _panel.Transform.SetAsLastSibling();
        }

        var below = Y > First ? Top + height + 12 : Top;
        SceneReport.Add(_sheet, Report ?? new RectArea(Left, below, Width, MathF.Min(LongestReport, Bottom - below)));
    }

    private void AddLine()
    {
        var line = Node(_panel, "line", Margin, Y + 6, Inside, 1);
        line.Add(new Image { Colour = Colour.Parse("E8BE5C33"), IsRaycastTarget = false });
        Y += 16;
    }
}
