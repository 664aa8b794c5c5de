using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Gives a part of an effect the picture of the player's language. Whoever starts the effect says which; no effect of the game
/// holds words.
/// </summary>
public class EffectChangeLanguageMulti : Component
{
    private Renderer? _renderer;

    public Sprite? simlifiedChineseSprite { get; set; }

    public Sprite? traditionalChineseSprite { get; set; }

    public Sprite? englishSprite { get; set; }

    public virtual void checkLanguageImg(int languageType)
    {
        _renderer ??= Object.Get<Renderer>();
        if (_renderer.OrNull()?.Material is not { } material)
        {
            Log.Warning($"特效节点挂载了多语言切换图片的脚本，但是此节点没有材质球,：{Object.Name}");
            return;
        }

        var sprite = (LanguageType)languageType switch
        {
            LanguageType.ENGLISH => englishSprite,
            LanguageType.TRADITIONALCHINESE => traditionalChineseSprite,
            LanguageType.SIMLIFIEDCHINESE => simlifiedChineseSprite,
            _ => null,
        };
        if (sprite == null)
        {
            Log.Warning($"需要更换语言图片，但是图片没有设置：{Object.Name}");
            return;
        }

        material.SetTexture("_MainTex", SystemTools.SpriteTotexture2D(sprite));
    }
}

/// <summary>Shows those nodes of an effect that belong to the player's language; no effect of the game holds words.</summary>
public sealed class EffectChangeLanguageMultiObject : EffectChangeLanguageMulti
{
    public SceneObject[] CNArray { get; set; } = [];

    public SceneObject[] HKArray { get; set; } = [];

    public SceneObject[] ENArray { get; set; } = [];

    public override void checkLanguageImg(int languageType)
    {
        show(CNArray, languageType == (int)LanguageType.SIMLIFIEDCHINESE);
        show(HKArray, languageType == (int)LanguageType.TRADITIONALCHINESE);
        show(ENArray, languageType == (int)LanguageType.ENGLISH);
    }

    private static void show(SceneObject[] nodes, bool isShown)
    {
        foreach (var node in nodes) node.SetActive(isShown);
    }
}
