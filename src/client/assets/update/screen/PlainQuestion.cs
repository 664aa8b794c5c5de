using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>A window for the moment when no content can be read: paper, walnut and brass out of plain colours.</summary>
public static class PlainQuestion
{
    private const string Window = """
        {
          "fill": 0, "Canvas": {}, "CanvasScaler": {}, "Image": { "Colour": "2B180E" }, "Dialog": { "Default": "frame/yes" },
          "children": [{ "name": "frame", "at": "center", "size": [560, 260], "Image": { "Colour": "5A3420" }, "children": [
            { "name": "edge", "fill": 7, "Image": { "Colour": "C99A3E" } },
            { "name": "paper", "fill": 9, "Image": { "Colour": "F1E6CD" } },
            { "name": "plaque", "at": "top", "size": [200, 40], "position": [0, 19], "Image": { "Colour": "D3A645" },
              "children": [{ "name": "title", "fill": 4, "Text": { "FontSize": 20, "Colour": "4A2C12", "Alignment": "MiddleCenter", "ShrinksToFit": true } }] },
            { "name": "content", "fill": [36, 84, 36, 34], "Text": { "FontSize": 17, "Colour": "33201A", "Alignment": "MiddleCenter", "Wraps": true, "ShrinksToFit": true } },
            { "name": "no", "at": "bottom", "size": [150, 42], "position": [-83, 30], "Image": { "Colour": "C99A3E" }, "children": [
              { "name": "face", "fill": 2, "Image": { "Colour": "FBF5E6" }, "children": [
                { "name": "label", "fill": 4, "Text": { "FontSize": 17, "Colour": "33201A", "Alignment": "MiddleCenter", "ShrinksToFit": true } }] }] },
            { "name": "yes", "at": "bottom", "size": [150, 42], "position": [83, 30], "Image": { "Colour": "C99A3E" }, "children": [
              { "name": "face", "fill": 2, "Image": { "Colour": "2F62B8" }, "children": [
                { "name": "label", "fill": 4, "Text": { "FontSize": 17, "Colour": "FFFFFF", "Alignment": "MiddleCenter", "ShrinksToFit": true } }] }] }
          ] }]
        }
        """;

    /// <summary>The other answer is to quit the game; without a first one it is the only one.</summary>
    public static SceneObject open(string? content, string? yes = null, Action? onYes = null)
    {
        var window = Template.Parse("PlainQuestion", Window).Create(name: "PlainQuestion");
        write("plaque/title", AssetsUpdateLanguage.regeng14);
        write("content", content);
        var (first, second) = (window.Child("frame/yes")!, window.Child("frame/no")!);
        write("yes/face/label", yes ?? AssetsUpdateLanguage.regeng11);
        write("no/face/label", AssetsUpdateLanguage.regeng11);
        UIEventListener.Get(first)!.onClick = _ => (onYes ?? Device.Current.Quit)();
        UIEventListener.Get(second)!.onClick = _ => Device.Current.Quit();
        if (onYes != null) return window;

        second.SetActive(false);
        first.Rect.AnchoredPosition = first.Rect.AnchoredPosition with { X = 0 };
        return window;

        void write(string label, string? text) => window.Child("frame/" + label)!.Get<Text>()!.Content = text ?? "";
    }
}
