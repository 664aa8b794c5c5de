using System.Numerics;
using System.Runtime.CompilerServices;

namespace Orveline.Engine;

/// <summary>A picture in the <see cref="Atlas"/>, in its pixels.</summary>
internal readonly record struct AtlasArea(int X, int Y, int Width, int Height);

/// <summary>
/// One large texture that gathers glyphs and small pictures when they are first drawn, so that whole
/// screens of the interface need few draw calls. It grows when it is full; at its greatest size it
/// starts over, and <see cref="Generation"/> tells all meshes to ask again.
/// </summary>
internal static class Atlas
{
    private const int Width = 2048;
    private const int FirstHeight = 512;
    private const int GreatestHeight = 8192;

    // Its memory is needed twice: there is never much more than the pictures need.
    private const int Growth = 256;

    // In pixels. Larger pictures fill the atlas sooner than they save draw calls.
    private const int GreatestPicture = 192 * 192;

    // Weak: being in the atlas must not keep a picture that nobody uses any more.
    private static readonly ConditionalWeakTable<Sprite, StrongBox<AtlasArea>> Sprites = [];
    private static int s_shelfX;
    private static int s_shelfY;
    private static int s_shelfHeight;

    /// <summary>Raised when the atlas starts over: areas handed out before aren't valid any more.</summary>
    internal static event Action? Emptied;

    internal static Texture Texture { get; private set; } = NewTexture(FirstHeight);

    /// <summary>A white place, for what has a colour but no picture.</summary>
    internal static AtlasArea White { get; private set; } = AddWhite();

    /// <summary>Goes up when texture coordinates made before don't hold any more.</summary>
    internal static int Generation { get; private set; }

    /// <summary>Finds room for a picture, with an empty pixel around it.</summary>
    internal static AtlasArea Add(int width, int height)
    {
        if (width + 2 > Width || height + 2 > GreatestHeight) throw new ArgumentException($"a picture of {width} x {height} pixels has no room among the letters");

        while (true)
        {
            if (s_shelfX + width + 2 > Texture.Width)
            {
                s_shelfX = 0;
                s_shelfY += s_shelfHeight;
                s_shelfHeight = 0;
            }

            if (s_shelfY + height + 2 <= Texture.Height) break;
            MakeRoom();
        }

        var area = new AtlasArea(s_shelfX + 1, s_shelfY + 1, width, height);
        s_shelfX += width + 2;
        s_shelfHeight = Math.Max(s_shelfHeight, height + 2);
        return area;
    }

    /// <summary>Sends the pixels written into an area to the graphics card.</summary>
    internal static void Apply(AtlasArea area) => Texture.ApplyRows(area.Y - 1, area.Y + area.Height + 1);

    /// <summary>The place of a small picture in the atlas; none for a picture that keeps its own texture.</summary>
    internal static AtlasArea? Find(Sprite sprite)
    {
        return sprite.Area.Width * sprite.Area.Height <= GreatestPicture ? Take(sprite) : null;
    }

    /// <summary>The place of a picture of any size.</summary>
    internal static AtlasArea Take(Sprite sprite)
    {
        if (Sprites.TryGetValue(sprite, out var known)) return known.Value;

        var area = Add((int)sprite.Area.Width, (int)sprite.Area.Height);
        Copy(sprite, area);
        sprite.Texture.ForgetPixels();
        Apply(area);
        Sprites.Add(sprite, new StrongBox<AtlasArea>(area));
        return area;
    }

    /// <summary>Texture coordinates of a point of an area, given in pixels from its top left corner.</summary>
    internal static Vector2 Coordinate(AtlasArea area, Vector2 pixel) =>
        (new Vector2(area.X, area.Y) + pixel) / new Vector2(Texture.Width, Texture.Height);

    /// <summary>Starts over, for instance because letters look different now.</summary>
    internal static void Clear()
    {
        Generation++;
        Array.Clear(Texture.Pixels);
        Texture.Apply();
        (s_shelfX, s_shelfY, s_shelfHeight) = (0, 0, 0);
        Sprites.Clear();
        White = AddWhite();
        Emptied?.Invoke();
    }

    // The outermost pixels are repeated around the picture: stretched parts must not fade at their edge.
    private static void Copy(Sprite sprite, AtlasArea area)
    {
        var (source, target) = (sprite.Texture, Texture);
        var (left, top) = ((int)sprite.Area.X, (int)sprite.Area.Y);
        for (var y = -1; y <= area.Height; y++)
        {
            for (var x = -1; x <= area.Width; x++)
            {
                var fromX = left + Math.Clamp(x, 0, area.Width - 1);
                var fromY = top + Math.Clamp(y, 0, area.Height - 1);
                var from = 4 * (fromY * source.Width + fromX);
                var to = 4 * ((area.Y + y) * target.Width + area.X + x);
                source.Pixels.AsSpan(from, 4).CopyTo(target.Pixels.AsSpan(to));
            }
        }
    }

    private static void MakeRoom()
    {
        var old = Texture;
        if (old.Height == GreatestHeight)
        {
            Clear();
            return;
        }

        // The old pictures keep their places.
        Generation++;
        Texture = NewTexture(old.Height + Growth);
        old.Pixels.CopyTo(Texture.Pixels, 0);
        old.Unload();
    }

    private static AtlasArea AddWhite()
    {
        const int Side = 4;
        var area = Add(Side, Side);
        for (var y = 0; y < Side; y++) Texture.Pixels.AsSpan(4 * ((area.Y + y) * Texture.Width + area.X), 4 * Side).Fill(255);
        Apply(area);
        return area;
    }

    private static Texture NewTexture(int height) => new("interface atlas", Width, height, new byte[4 * Width * height]);
}
