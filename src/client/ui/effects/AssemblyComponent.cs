using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Which part of a symmetric frame a sprite shows.</summary>
[ScriptVisible]
public enum AssemblyType
{
    /// <summary>The left half.</summary>
    Half_H_Image,

    /// <summary>The upper half.</summary>
    Half_V_Image,

    /// <summary>The upper left quarter.</summary>
    Quarter_Image,
}

/// <summary>
/// Builds a symmetric frame from copies of one sprite, so that only a half or a quarter of the picture is shipped.
/// The template mirrors the copies; only the gallery shows it.
/// </summary>
[ScriptVisible]
public class AssemblyComponent : Component
{
    public Sprite? baseImage { get; set; }

    public AssemblyType assemblyType { get; set; }

    public Image left_top_image { get; set; } = null!;

    public Image right_top_image { get; set; } = null!;

    public Image left_bottom_image { get; set; } = null!;

    public Image right_bottom_image { get; set; } = null!;

    public RectTransform leftTopTrans { get; set; } = null!;

    public RectTransform rightTopTrans { get; set; } = null!;

    public RectTransform leftBottomTrans { get; set; } = null!;

    public RectTransform rightBottomTrans { get; set; } = null!;

    public void ChangeSprite(Sprite? pSprite)
    {
        baseImage = pSprite;
        switch (assemblyType)
        {
            case AssemblyType.Half_H_Image:
                show(left_top_image, right_top_image);
                (leftTopTrans.AnchorMin, leftTopTrans.AnchorMax) = (Vector2.Zero, new Vector2(0.5f, 1));
                rightTopTrans.AnchorMin = Vector2.Zero;
                break;
            case AssemblyType.Half_V_Image:
                show(left_top_image, left_bottom_image);
                (leftTopTrans.AnchorMin, leftTopTrans.AnchorMax) = (new Vector2(0, 0.5f), Vector2.One);
                leftBottomTrans.AnchorMax = Vector2.One;
                break;
            case AssemblyType.Quarter_Image:
                show(left_top_image, right_top_image, left_bottom_image, right_bottom_image);
                (leftTopTrans.AnchorMin, leftTopTrans.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(0.5f, 1));
                rightTopTrans.AnchorMin = new Vector2(0, 0.5f);
                leftBottomTrans.AnchorMax = new Vector2(0.5f, 1);
                break;
        }
    }

    private void show(params ReadOnlySpan<Image> shown)
    {
        foreach (var image in new[] { left_top_image, right_top_image, left_bottom_image, right_bottom_image })
        {
            image.Object.SetActive(shown.Contains(image));
            if (shown.Contains(image)) image.Sprite = baseImage;
        }
    }
}
