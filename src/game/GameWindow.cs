using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game;

/// <summary>The program's window: it opens where the player left it, and as large.</summary>
internal static class GameWindow
{
    private const string StoredPlace = "WindowPlace";
    private const string StoredFullScreen = "WindowIsFull";

    // The interface is still readable.
    private const int LeastWidth = 960;
    private const int LeastHeight = 540;

    private static readonly RectArea FirstPlace = new(0, 0, 1280, 720);

    /// <summary>Opens it; false when there is no display. A size that was asked for goes before the stored one.</summary>
    public static bool Open(Options options)
    {
        var stored = Read(Preferences.GetText(StoredPlace));
        var isStored = options.Width == 0 && stored != null;
        var place = stored ?? FirstPlace;
        if (options.Width > 0) place = place with { Width = options.Width, Height = options.Height };

        var (width, height) = ((int)Math.Max(place.Width, LeastWidth), (int)Math.Max(place.Height, LeastHeight));
        if (!Window.Open("Orveline", width, height, stored == null ? null : new Vector2(place.X, place.Y))) return false;

        Window.SetSmallestSize(LeastWidth, LeastHeight);
        var icon = Path.Combine(options.Content, "pictures", "window-icon.png");
        if (File.Exists(icon)) Window.SetIcon(Texture.Load("window-icon", File.ReadAllBytes(icon)));
        Window.IsFullScreen = isStored && Preferences.GetInt(StoredFullScreen) != 0;
        return true;
    }

    /// <summary>Remembers the place for the next time, and closes the window.</summary>
    public static void Close()
    {
        var place = Window.Place;
        Preferences.Set(StoredPlace, string.Create(CultureInfo.InvariantCulture, $"{place.X} {place.Y} {place.Width} {place.Height}"));
        Preferences.Set(StoredFullScreen, Window.IsFullScreen ? 1 : 0);
        Window.Close();
    }

    private static RectArea? Read(string stored)
    {
        var parts = stored.Split(' ');
        var numbers = new int[4];
        if (parts.Length != numbers.Length) return null;
        for (var i = 0; i < numbers.Length; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i])) return null;
        }

        return new RectArea(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
}
