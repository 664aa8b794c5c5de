using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>From pixels of a sprite to coordinates of the texture that shows it.</summary>
internal readonly struct SpriteMap
{
    private readonly Vector2 _origin;
    private readonly Vector2 _textureSize;

    /// <summary>Without a sprite: every point is white.</summary>
    public SpriteMap()
    {
        var white = Atlas.White;
        _origin = new Vector2(white.X + white.Width / 2, white.Y + white.Height / 2);
        _textureSize = new Vector2(Atlas.Texture.Width, Atlas.Texture.Height);
    }

    internal SpriteMap(Sprite sprite, bool isInAtlas)
    {
        Size = new Vector2(sprite.Area.Width, sprite.Area.Height);
        var texture = isInAtlas ? Atlas.Texture : sprite.Texture;
        _textureSize = new Vector2(texture.Width, texture.Height);
        _origin = isInAtlas && Atlas.Find(sprite) is { } area ? new Vector2(area.X, area.Y) : new Vector2(sprite.Area.X, sprite.Area.Y);
        IsWholeTexture = !isInAtlas && Size == _textureSize;
    }

    internal Vector2 Size { get; }

    internal bool IsWholeTexture { get; }

    /// <summary>Texture coordinates of a point given in pixels from the sprite's top left corner.</summary>
    internal Vector2 At(Vector2 pixel) => (_origin + pixel) / _textureSize;

    /// <summary>Whether a pixel of the screen covers more than two by two of the sprite's.</summary>
    internal bool IsSmallOn(Vector2 screenPixels) => Size.X > 2.1f * screenPixels.X || Size.Y > 2.1f * screenPixels.Y;
}
