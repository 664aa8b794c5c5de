using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>A picture on the graphics card that can be drawn into, with or without colour and depth.</summary>
internal sealed unsafe partial class RenderPicture : IDisposable
{
    private readonly uint _framebuffer;
    private readonly int _session = GraphicsSession.Number;
    private readonly bool _ownsColour;

    internal RenderPicture(int width, int height, bool hasDepth = false, bool isFine = false)
        : this(width, height, LoadColour(width, height, isFine), ownsColour: true)
    {
        if (hasDepth) AddDepth();
    }

    private RenderPicture(int width, int height, uint colour, bool ownsColour)
    {
        (Width, Height, Texture, _ownsColour) = (width, height, colour, ownsColour);
        _framebuffer = Rlgl.LoadFramebuffer();
        if (colour != 0) Attach(colour, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D);
    }

    internal int Width { get; }

    internal int Height { get; }

    /// <summary>Its colours, or the depth of one that has only depth. The first row is the lowest.</summary>
    internal uint Texture { get; private set; }

    internal bool IsAlive => GraphicsSession.IsRunning && _session == GraphicsSession.Number;

    internal bool Fits(int width, int height) => IsAlive && Width == width && Height == height;

    /// <summary>Makes the picture anew unless it has this size already.</summary>
    internal static void Fit(ref RenderPicture? picture, int width, int height, bool hasDepth = false, bool isFine = false)
    {
        if (picture?.Fits(width, height) == true) return;
        picture?.Dispose();
        picture = new RenderPicture(width, height, hasDepth, isFine);
    }

    /// <summary>Only depth, which can be read as a texture: what a light sees.</summary>
    internal static RenderPicture ForShadow(int side)
    {
        var picture = new RenderPicture(side, side, 0, ownsColour: true);
        picture.Texture = Rlgl.LoadTextureDepth(side, side, false);
        picture.Attach(picture.Texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D);
        return picture;
    }

    /// <summary>Draws into a texture that belongs to somebody else.</summary>
    internal static RenderPicture Onto(uint texture, int width, int height)
    {
        var picture = new RenderPicture(width, height, texture, ownsColour: false);
        picture.AddDepth();
        return picture;
    }

    /// <summary>The scenery that lies behind all that was drawn since. Forgotten as soon as anybody draws into the picture again.</summary>
    internal SceneryShot? Background { get; set; }

    /// <summary>What is drawn from now on goes here.</summary>
    internal void Begin()
    {
        Background = null;
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Copies the colours, pixel by pixel, from a picture of the same size; null is the window.</summary>
    internal static void Copy(RenderPicture? source, RenderPicture target, bool isMirrored = false)
    {
        var (width, height) = (target.Width, target.Height);
        Rlgl.BindFramebuffer(0x8CA8, source?._framebuffer ?? 0); // read here
        Rlgl.BindFramebuffer(0x8CA9, target._framebuffer); // draw there
        Blit(0, 0, width, height, 0, isMirrored ? height : 0, width, isMirrored ? 0 : height, 0x4000);
        Rlgl.EnableFramebuffer(target._framebuffer);
    }

    public void Dispose()
    {
        // After the window closed there is nothing left to free, and the attempt would crash.
        if (!IsAlive) return;
        Rlgl.UnloadFramebuffer(_framebuffer);
        if (_ownsColour) Rlgl.UnloadTexture(Texture);
    }

    private static uint LoadColour(int width, int height, bool isFine)
    {
        var format = isFine ? PixelFormat.UncompressedR16G16B16A16 : PixelFormat.UncompressedR8G8B8A8;
        var colour = Rlgl.LoadTexture(null, width, height, format, 1);
        Rlgl.TextureParameters(colour, 0x2800, 0x2601); // smooth when smaller
        Rlgl.TextureParameters(colour, 0x2801, 0x2601); // and when larger
        Rlgl.TextureParameters(colour, 0x2802, 0x812F); // the edge goes on sideways
        Rlgl.TextureParameters(colour, 0x2803, 0x812F); // and upwards
        return colour;
    }

    private void AddDepth() =>
        Attach(Rlgl.LoadTextureDepth(Width, Height, true), FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer);

    private void Attach(uint part, FramebufferAttachType place, FramebufferAttachTextureType kind) =>
        Rlgl.FramebufferAttach(_framebuffer, part, place, kind, 0);

    // The library's wrapper leaves the parameters out.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int parts);
}
