/*
 * Draws small interfaces in a real window and compares the colours of two pixels, so these tests
 * need GLFW and, for the minimised window, X11. The constructor opens a window of 64 x 64 and
 * Dispose closes it, once for each test, as xUnit makes a new instance for every one. Look plays a
 * frame, takes a picture and reads one pixel in the left half and one in the right; tests change
 * the tree between two looks. Colours are chosen so that a wrong order or a wrong blend gives
 * another value.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Engine.Tests.UI;

/// <summary>What the player sees of the interface.</summary>
public sealed partial class DrawnInterfaceTests : IDisposable
{
    // What a window manager says of a window.
    private const int Normal = 1;
    private const int Iconic = 3;

    public DrawnInterfaceTests() => Assert.True(Window.Open("test", 64, 64));

    public void Dispose() => Window.Close();

    [DrawnFact]
    public void PicturesAreMaskedGreyedFadedAndInOrder()
    {
        using var screen = new Screen();
        var back = screen.Add<Image>("back", 0, 0, 64, 64);
        back.Colour = Colour.Parse("0000FF");
        var window = screen.Add<RectMask>("window", 0, 0, 32, 64);
        var front = screen.Add<Image>("front", 0, 0, 64, 64, window.Object);
        front.Colour = Colour.Parse("FF0000");

        // The mask is 32 wide and cuts the red picture, so the right half stays blue in all these
        // steps.
        Assert.Equal(("FF0000", "0000FF"), Look(screen));

        front.Material = new Material("Custom/UI-Gray");
        // Red becomes a grey of about 0.3: 4C is 76 of 255, the same in all three channels.
        Assert.Equal(("4C4C4C", "0000FF"), Look(screen));

        front.Material = null;
        window.Object.Add(new CanvasGroup { Alpha = 0.2f });
        // A fifth of red over blue: 0.2 * 255 = 51 or 33, and 0.8 * 255 = 204 or CC.
        Assert.Equal(("3300CC", "0000FF"), Look(screen));

        back.Object.Add(new Canvas { OverridesSorting = true, SortingOrder = 1 });
        Assert.Equal(("0000FF", "0000FF"), Look(screen));
    }

    /// <summary>Pictures that share a texture are drawn together, but never below what they lie on.</summary>
    [DrawnFact]
    public void WhatLiesOnAnotherTextureStaysAboveIt()
    {
        using var screen = new Screen();
        screen.Add<Image>("below", 0, 0, 32, 64).Colour = Colour.Parse("FF0000");
        screen.Add<RawImage>("other texture", 32, 0, 32, 64).Picture = new Texture("green", 1, 1, [0, 255, 0, 255]);
        // Has no texture of its own, like "below", so the two could be drawn in one go. Once it is
        // moved onto the green picture, that would put it underneath.
        var last = screen.Add<Image>("last", 0, 0, 32, 64);
        last.Colour = Colour.Parse("0000FF");

        Assert.Equal(("0000FF", "00FF00"), Look(screen));

        last.Rect.AnchoredPosition = new Vector2(32, 0);
        Assert.Equal(("FF0000", "0000FF"), Look(screen));
    }

    /// <summary>What hasn't changed for a while is shown as one picture, and nobody sees that.</summary>
    [DrawnFact]
    public void WhatRestsLooksAsBeforeAndKeepsItsPlaceAmongWhatMoves()
    {
        using var screen = new Screen();
        screen.Add<RawImage>("hidden", 0, 0, 64, 64).Picture = new Texture("white", 1, 1, [255, 255, 255, 255]);
        screen.Add<Image>("below", 0, 0, 64, 64).Colour = Colour.Parse("0000FF");
        var moving = screen.Add<Image>("moving", 0, 0, 32, 64);
        moving.Colour = Colour.Parse("00FF00");
        screen.Add<Image>("glass", 0, 0, 64, 64).Colour = Colour.Parse("FF0000").WithAlpha(0.2f);
        var first = Look(screen);
        // Red at 0.2 over green on the left and over blue on the right. The white picture would
        // show if the blue one lost its place above it.
        Assert.Equal(("33CC00", "3300CC"), first);

        screen.Play(frames: 400);
        Assert.Equal(first, Look(screen));
        moving.Rect.AnchoredPosition = new Vector2(32, 0);
        Assert.Equal(("3300CC", "33CC00"), Look(screen));

        // The others rest again, and it moves on between them.
        for (var i = 0; i < 400; i++)
        {
            // The height changes between 0 and 1 in every frame, so this picture never rests while
            // the others do. The pixels at mid-height are covered either way.
            moving.Rect.AnchoredPosition = new Vector2(32, i % 2);
            screen.Play();
        }

        Assert.Equal(("3300CC", "33CC00"), Look(screen));
    }

    [DrawnFact]
    public void AMinimisedWindowIsNotDrawn()
    {
        using var screen = new Screen();
        var image = screen.Add<Image>("image", 0, 0, 64, 64);

        // With a window manager, which these tests go without, the player does it.
        foreach (var (state, colour, expected) in new[] { (Normal, "FF0000", "FF0000"), (Iconic, "0000FF", "FF0000"), (Normal, "0000FF", "0000FF") })
        {
            SetState(state);
            image.Colour = Colour.Parse(colour);
            Assert.Equal((expected, expected), Look(screen));
        }
    }

    /// <summary>
    /// Writes the window's WM_STATE property as a window manager would. The two values are the
    /// state and the icon's window, here none; mode 0 replaces what was there.
    /// </summary>
    private static void SetState(int state)
    {
        var display = FindDisplay();
        var property = XInternAtom(display, "WM_STATE", 0);
        _ = XChangeProperty(display, FindWindow(Window.Handle), property, property, 32, 0, [state, 0], 2);
    }

    [LibraryImport("libglfw.so.3", EntryPoint = "glfwGetX11Display")]
    private static partial nint FindDisplay();

    [LibraryImport("libglfw.so.3", EntryPoint = "glfwGetX11Window")]
    private static partial nint FindWindow(nint window);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    /// <summary>
    /// With format 32 Xlib reads each value as a C long, which has 64 bits on 64-bit Linux. Hence
    /// the nint array, not one of int.
    /// </summary>
    [LibraryImport("libX11.so.6")]
    private static partial int XChangeProperty(nint display, nint window, nint property, nint type, int format, int mode, nint[] data, int count);

    private static (string Left, string Right) Look(Screen screen)
    {
        screen.Play();
        var picture = screen.TakePicture();
        return (At(picture, 8, 32), At(picture, 56, 32));
    }

    /// <summary>
    /// Four bytes a pixel, row after row, of which the first three are taken and alpha is left out.
    /// In a picture 64 wide, (8, 32) starts at byte 4 * (32 * 64 + 8) = 8224.
    /// </summary>
    private static string At(Texture picture, int x, int y) =>
        Convert.ToHexString(picture.Pixels.AsSpan(4 * (y * picture.Width + x), 3));
}
