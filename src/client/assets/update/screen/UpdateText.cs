using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Gives the label beside it a text in the player's language, while there are no scripts.</summary>
public class UpdateText : Component
{
    /// <summary>Simplified Chinese, and every language without a text of its own.</summary>
    public string simpCN { get; set; } = "";

    public string tradCN { get; set; } = "";

    public string spEN { get; set; } = "";

    public void setLanguage()
    {
        Object.Get<Text>()!.Content = fill(AssetsUpdateLanguage.choose(simpCN, tradCN, spEN));
    }

    /// <summary>What heirs make of the text.</summary>
    protected virtual string fill(string text) => text;

    protected override void OnEnabled() => setLanguage();
}
