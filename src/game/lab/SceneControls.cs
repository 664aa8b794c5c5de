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
    private float _y = First;

    public SceneControls(SceneObject sheet)
    {
        _sheet = sheet;
        _panel = Node(sheet, "controls", Left, Top, Width, 0);
    }

    public void Heading(string text)
    {
        if (_y > First) AddLine();
        Label(_panel, text, 14, Look.Heading, Margin, _y, Inside, 20);
        _y += 26;
    }

    /// <summary>Buttons in rows, of which the chosen one is green.</summary>
    public void Choice(string[] labels, int inRow, int chosen, Action<int> changed)
    {
        var group = Node(_panel, "choice", 0, 0, 0, 0).Add<ToggleGroup>();
        var width = (Inside + Gap) / inRow - Gap;
        for (var i = 0; i < labels.Length; i++)
        {
            var index = i;
            WidgetMaker.Choice(group, Margin + i % inRow * (width + Gap), _y + i / inRow * 38, width, i == chosen, () => changed(index),
                (face, colour) => Caption(face, labels[index], colour));
        }

        _y += (labels.Length + inRow - 1) / inRow * 38 + Gap;
    }

    /// <summary>A whole number, in steps from the least.</summary>
    public void Number(string label, int least, int most, int value, Action<int> changed, int step = 1)
    {
        Label(_panel, label, 14, Look.PaleCream, Margin, _y, Inside, 20);
        var shown = Label(_panel, "", 18, Look.Cream, Width - Margin - 34, _y + 20, 34, 32, TextAlignment.MiddleRight);
        var slider = Slider(_panel, (float)(value - least) / (most - least), Margin, _y + 20, Inside - 40);
        slider.Changed = _ => Show();
        Show();
        _y += 58;

        void Show()
        {
            var number = least + step * (int)MathF.Round(slider.Value * (most - least) / step);
            shown.Content = number.ToString(CultureInfo.InvariantCulture);
            changed(number);
        }
    }

    public void Switch(string label, bool isOn, Action<bool> changed)
    {
        Label(_panel, label, 16, Look.Cream, Margin, _y, Inside - 60, 40);
        WidgetMaker.Switch(_panel, isOn, Width - Margin - 56, _y + 6).Changed = changed;
        _y += 42;
    }

    public Button Button(string kind, string label, Action? clicked = null)
    {
        var button = WidgetMaker.Button(_panel, kind, label, Margin, _y, Inside, kind == "blue" ? 46 : 42);
        button.Clicked = clicked;
        _y += button.Object.Rect.Height + Gap + 2;
        return button;
    }

    /// <summary>Puts the frame around all that is there by now, and what the scene tells below it.</summary>
    public void Close()
    {
        var height = _y + 14;
        if (_y > First)
        {
            DropShadow(_sheet, Left, Top, Width, height);
            Frame(_sheet, "frame-thin", "fill-walnut", Left, Top, Width, height);
            _panel.Transform.SetAsLastSibling();
        }

        var below = _y > First ? Top + height + 12 : Top;
        SceneReport.Add(_sheet, Left, below, Width, MathF.Min(LongestReport, Bottom - below));
    }

    private void AddLine()
    {
        var line = Node(_panel, "line", Margin, _y + 6, Inside, 1);
        line.Add(new Image { Colour = Colour.Parse("E8BE5C33"), IsRaycastTarget = false });
        _y += 16;
    }
}
