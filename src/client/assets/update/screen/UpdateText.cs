using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Gives the label beside it a text in the player's language, while there are no scripts.</summary>
public class UpdateText : Component
{
    /// <summary>Id of the text.</summary>
    public string sId { get; set; } = "";

    public void setLanguage()
    {
        Object.Get<Text>()!.Content = fill(AssetsUpdateLanguage.textOf(sId));
    }

    /// <summary>What heirs make of the text.</summary>
    protected virtual string fill(string text) => text;

    protected override void OnEnabled() => setLanguage();
}
