namespace Orveline.Engine;

/// <summary>A rectangle of a texture, with the border that keeps its size when the picture is stretched.</summary>
public sealed class Sprite(string name, Texture texture, RectArea area, RectBorder border = default, float pixelsPerUnit = 1) : IUnloadable
{
    public string Name { get; } = name;

    public Texture Texture { get; } = texture;

    /// <summary>In pixels of the texture, from its top left corner.</summary>
    public RectArea Area { get; } = area;

    /// <summary>In pixels of the texture.</summary>
    public RectBorder Border { get; } = border;

    /// <summary>How many pixels of the texture make one unit of the canvas: 2 for pictures drawn twice as large.</summary>
    public float PixelsPerUnit { get; } = pixelsPerUnit;

    /// <summary>The same as for its texture.</summary>
    public void Unload() => Texture.Unload();

    public static Sprite Whole(Texture texture, RectBorder border = default, float pixelsPerUnit = 1) =>
        new(texture.Name, texture, new RectArea(0, 0, texture.Width, texture.Height), border, pixelsPerUnit);
}
