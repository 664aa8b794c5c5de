using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Shows the logo of the player's language while there are no scripts.</summary>
public sealed class HotUpdateLanguageCtrl : Component
{
    public Image? logo { get; set; }

    /// <summary>Simplified Chinese, and every language without a logo of its own.</summary>
    public Sprite? simpCN { get; set; }

    public Sprite? tradCN { get; set; }

    public Sprite? spEN { get; set; }

    public void setLanguage()
    {
        if (!logo.Exists()) return;
        logo.Sprite = (LanguageType)AssetsUpdateLanguage.getLanguageType() switch
        {
            LanguageType.TRADITIONALCHINESE => tradCN,
            LanguageType.ENGLISH => spEN,
            _ => simpCN,
        };
    }

    protected override void OnEnabled()
    {
        setLanguage();
    }
}
