namespace Orveline.Engine;

/// <summary>
/// Takes very large pictures off the graphics card when nobody has drawn them for a while, as the login's during a match.
/// Their files bring them back.
/// </summary>
internal static class RestingPictures
{
    // Smaller ones aren't worth unpacking twice.
    private const int FewestPixels = 1024 * 1024;
    private const double RestSeconds = 5;

    private static readonly List<WeakReference<Texture>> OnCard = [];

    /// <summary>Told of each texture that goes to the card and could come back from its file.</summary>
    internal static void Watch(Texture texture)
    {
        if (texture.Width * texture.Height >= FewestPixels) OnCard.Add(new WeakReference<Texture>(texture));
    }

    /// <summary>After each drawing, so that what is seen now has just been used.</summary>
    internal static void Step() => OnCard.RemoveAll(static watched =>
    {
        if (!watched.TryGetTarget(out var texture)) return true;
        if (Time.Unscaled - texture.LastDrawn < RestSeconds) return false;
        texture.Unload();
        return true;
    });
}
