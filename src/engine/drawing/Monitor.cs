using System.Numerics;

namespace Orveline.Engine;

/// <summary>A monitor of the desktop.</summary>
/// <param name="Handle">As the window library knows it.</param>
/// <param name="Area">Its part of the desktop, y down.</param>
internal readonly record struct Monitor(nint Handle, RectArea Area, int RefreshRate)
{
    internal static bool IsAt(Vector2 point) => FindAll().Exists(monitor => monitor.Holds(point));

    /// <summary>The one at a point, or the main one; none when the desktop names none.</summary>
    internal static Monitor? Under(Vector2 point)
    {
        var all = FindAll();
        var place = Math.Max(0, all.FindIndex(monitor => monitor.Holds(point)));
        return all.Count > 0 ? all[place] : null;
    }

    private bool Holds(Vector2 point) =>
        point.X >= Area.X && point.Y >= Area.Y && point.X < Area.X + Area.Width && point.Y < Area.Y + Area.Height;

    private static unsafe List<Monitor> FindAll()
    {
        var handles = WindowLibrary.GetMonitors(out var count);
        var found = new List<Monitor>();
        for (var i = 0; i < count; i++)
        {
            WindowLibrary.GetMonitorPlace(handles[i], out var x, out var y);
            var mode = WindowLibrary.GetVideoMode(handles[i]);
            found.Add(new Monitor(handles[i], new RectArea(x, y, mode->Width, mode->Height), mode->RefreshRate));
        }

        return found;
    }
}
