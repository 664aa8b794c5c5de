/*
 * Copies the pixels of an X window into memory, so that two moments can be compared. Take opens a
 * display connection of its own, fetches the image through libX11, copies it into a managed array
 * and releases what is native. The indexer and CountChanges then work on that array alone, so a
 * Screen doesn't change with the window.
 */
using System.Runtime.InteropServices;

namespace Orveline.Window.Tests;

/// <summary>One look into the game's window, as a player's eyes have it.</summary>
internal sealed partial class Screen
{
    private const int AllPlanes = -1;
    private const int PixelsInOrder = 2;

    private readonly int[] _pixels;

    private Screen(int width, int height, int[] pixels) => (Width, Height, _pixels) = (width, height, pixels);

    public int Width { get; }

    public int Height { get; }

    /// <summary>Red, green and blue of one pixel.</summary>
    public (int R, int G, int B) this[int x, int y]
    {
        get
        {
            // Rows lie one after another: at a width of 800, x 5 and y 2 give index 1605. Only the
            // whole index is checked, so x must stay below Width.
            var pixel = _pixels[y * Width + x];
            return (pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255);
        }
    }

    /// <summary>Looks at an X window from its upper left corner.</summary>
    public static unsafe Screen Take(nint window, int width, int height)
    {
        // A null name makes Xlib take the display from the DISPLAY variable.
        var display = XOpenDisplay(0);
        if (display == 0) throw new InvalidOperationException("there is no X display");
        try
        {
            var image = XGetImage(display, window, 0, 0, (uint)width, (uint)height, AllPlanes, PixelsInOrder);
            if (image == null) throw new InvalidOperationException("the window can't be read");
            var pixels = new int[width * height];
            // A native row can be longer than its pixels, so each row starts by BytesPerLine,
            // while the managed rows have no gaps.
            for (var y = 0; y < height; y++)
                Marshal.Copy(image->Data + y * image->BytesPerLine, pixels, y * width, width);
            _ = XFree(image->Data);
            _ = XFree((nint)image);
            return new Screen(width, height, pixels);
        }
        finally
        {
            _ = XCloseDisplay(display);
        }
    }

    /// <summary>How many pixels of a rectangle differ clearly between two looks.</summary>
    public int CountChanges(Screen before, int left, int top, int width, int height)
    {
        var changes = 0;
        for (var y = top; y < top + height; y++)
        {
            for (var x = left; x < left + width; x++)
            {
                var (a, b) = (this[x, y], before[x, y]);
                // The three differences are summed: 16 in each colour makes 48 and doesn't count,
                // one more does.
                if (Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) > 48) changes++;
            }
        }

        return changes;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial Image* XGetImage(nint display, nint window, int x, int y, uint width, uint height, nint planes, int format);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(nint data);

    /// <summary>
    /// Follows the beginning of Xlib's XImage, so the order and types of the fields must stay as
    /// they are.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Image
    {
        public int Width, Height, Offset, Format;
        public nint Data;
        public int ByteOrder, BitmapUnit, BitmapBitOrder, BitmapPad, Depth, BytesPerLine;
    }
}
