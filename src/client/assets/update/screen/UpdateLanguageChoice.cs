using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// A row of buttons for the language, while there are no scripts: copies of its "language", which are called by the languages'
/// numbers.
/// </summary>
public sealed class UpdateLanguageChoice : Component
{
    private static readonly Language[] _languages = [.. Language.builtIn.Where(language => language.canBeChosen)];

    /// <summary>All that is read in this scene lies below it.</summary>
    public SceneObject screen { get; set; } = null!;

    protected override void OnStart()
    {
        foreach (var language in _languages)
        {
            var button = Object.Child("language")!.Copy(Object);
            button.Name = $"{language.number}";
            button.Child("label")!.Get<Text>()!.Content = language.name;
            UIEventListener.Get(button)!.onClick = _ => choose(language.number);
            button.SetActive(true);
        }

        showChosen();
    }

    private void choose(int number)
    {
        Preferences.Set("LanguageType", $"{number}");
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
        foreach (var language in _languages)
        {
            var (button, isChosen) = (Object.Child($"{language.number}")!, language.number == chosen);
            button.Get<GameButton>()!.select = isChosen;
            button.Child("label")!.Get<Text>()!.Colour = Colour.Parse(isChosen ? "FFF3DC" : "4A2C1C");
        }
    }
}
