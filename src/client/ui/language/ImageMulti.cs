using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// An image whose picture exists in each language; see <see cref="LanguageManager"/> for the names; no template of the game
/// uses it.
/// </summary>
[ScriptVisible]
public class ImageMulti : Image
{
    /// <summary>Whether the image takes the size of each new picture.</summary>
    public bool IsSetNativeSize { get; set; }

    /// <summary>Shows the present language's form of the picture that is shown now.</summary>
    public void Refresh()
    {
        if (Sprite != null) show(Assets.NameOf(Sprite.Name));
    }

    /// <summary>Shows the present language's form of another picture, once it is loaded.</summary>
    public void SetSpriteBy(string pSprite)
    {
        if (Sprite == null || LanguageManager.CheckAtals(atlas, _ => show(pSprite))) show(pSprite);
    }

    protected override void OnStart()
    {
        if (Sprite != null && Assets.NameOf(Sprite.Name).Contains('_')) LanguageManager.addImgMultiToList(atlas, this, onLoaded);
    }

    protected override void OnDestroyed() => LanguageManager.removeImgMulti(this);

    private string atlas => Assets.NameOf(Sprite!.Texture.Name);

    private void onLoaded(bool isLoaded)
    {
        if (Sprite != null && !show(Assets.NameOf(Sprite.Name))) Log.Error($"图集里未找到对应语言的{Sprite.Name}");
    }

    private bool show(string name)
    {
        if (!this.Exists() || LanguageManager.GetSpriteBy(name) is not { } sprite) return false;
        Sprite = sprite;
        if (IsSetNativeSize) SetNativeSize();
        return true;
    }
}
