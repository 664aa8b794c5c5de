using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Shows the text of another label, as it is when this one appears; no template of the game uses it.</summary>
public class SetText : Component
{
    public Text selfText { get; set; } = null!;

    public RichText otherText { get; set; } = null!;

    protected override void OnEnabled() => selfText.Content = otherText.Content;
}
