using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>A row of buttons for the language, while there are no scripts. Its nodes are called by the languages' numbers.</summary>
public sealed class UpdateLanguageChoice : Component
{
    private static readonly Dictionary<uint, string> _names = new() { [1] = "简体中文", [2] = "繁體中文", [4] = "English" };

    /// <summary>All that is read in this scene lies below it.</summary>
    public SceneObject screen { get; set; } = null!;

    protected override void OnStart()
    {
        foreach (var (type, name) in _names)
        {
            var button = Object.Child($"{type}")!;
            button.Child("label")!.Get<Text>()!.Content = name;
            UIEventListener.Get(button)!.onClick = _ => choose(type);
        }

        showChosen();
    }

    private void choose(uint type)
    {
        Preferences.Set("LanguageType", $"{type}");
        var before = AssetsUpdateLanguage.all;
        AssetsUpdateLanguage.instance.init();
        var now = AssetsUpdateLanguage.all;

        foreach (var text in screen.GetAllInChildren<UpdateText>()) text.setLanguage();
        foreach (var logo in screen.GetAllInChildren<HotUpdateLanguageCtrl>()) logo.setLanguage();
        // What the update has already said stands there in the old language.
        foreach (var text in screen.GetAllInChildren<Text>())
        {
            if (Array.IndexOf(before, text.Content) is >= 0 and var place) text.Content = now[place] ?? "";
        }

        showChosen();
    }

    private void showChosen()
    {
        var chosen = AssetsUpdateLanguage.getLanguageType();
        foreach (var type in _names.Keys)
        {
            var button = Object.Child($"{type}")!;
            button.Child("chosen")!.SetActive(type == chosen);
            button.Child("label")!.Get<Text>()!.Colour = Colour.Parse(type == chosen ? "FFF3DC" : "4A2C1C");
        }
    }
}
