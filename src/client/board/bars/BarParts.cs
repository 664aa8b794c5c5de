using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>What health bars are made of: fills, pictures, and rows of icons that are kept for the next time.</summary>
internal static class BarParts
{
    public static void fill(Image? image, float share)
    {
        if (image != null) image.FillAmount = Math.Clamp(share, 0, 1);
    }

    /// <summary>False when there is no such picture; then the last one stays.</summary>
    public static bool setSprite(Image? image, string path)
    {
        if (AssetsManager.instance.getAssetsByPath(path) is not Sprite sprite) return false;
        if (image != null) image.Sprite = sprite;
        return true;
    }

    /// <summary>The icon at this place, made now if there are fewer.</summary>
    public static SceneObject? take(List<SceneObject> made, int index, Func<SceneObject?> make)
    {
        if (index < made.Count) return made[index];
        if (make() is not { } item) return null;

        made.Add(item);
        return item;
    }
}
