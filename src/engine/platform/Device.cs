using System.Diagnostics;
using System.Globalization;
using System.Net.NetworkInformation;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>What kind of device the game runs on.</summary>
public enum DeviceKind
{
    Desktop,
    Editor,
    Android,
    Ios,
}

/// <summary>How the device reaches the network.</summary>
public enum Reachability
{
    None,
    MobileNetwork,
    LocalNetwork,
}

/// <summary>Which way up the picture may be.</summary>
public enum ScreenOrientation
{
    Landscape,

    /// <summary>The same turned by half: what covered the left edge is at the right.</summary>
    LandscapeRight,
    Portrait,
}

/// <summary>
/// The machine and the program's place on it. Everything is settable, so that tests and development can
/// stand for a phone, a lost network or another language.
/// </summary>
public class Device
{
    private string? _id;
    private Reachability? _reachability;
    private RectArea? _safeArea;

    /// <summary>The device that the game runs on.</summary>
    public static Device Current { get; set; } = new();

    public DeviceKind Kind { get; set; } = DeviceKind.Desktop;

    public bool IsMobile => Kind is DeviceKind.Android or DeviceKind.Ios;

    /// <summary>Where the game writes: below the user's own data folder, as the system has it.</summary>
    public string PersistentFolder { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "orveline");

    /// <summary>The files that come with the program. Only read.</summary>
    public string PackagedFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "packaged");

    /// <summary>The program's own folder.</summary>
    public string DataFolder { get; set; } = Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory);

    /// <summary>How the network is reached now. Set it to stand for another network.</summary>
    public Reachability Reachability
    {
        get => _reachability ?? (NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None);
        set => _reachability = value;
    }

    /// <summary>Language of the system, as "zh-Hans-CN" or "en-GB".</summary>
    public string Language { get; set; } = CultureInfo.InstalledUICulture.Name;

    public Vector2 ScreenSize => Window.Size;

    /// <summary>Pixels at one side of the screen that something covers. Set it to try on a desktop how panels make room.</summary>
    public float Notch { get; set; }

    /// <summary>The part of the screen that no notch covers; in pixels from the top left corner.</summary>
    public RectArea SafeArea
    {
        get => _safeArea ?? new RectArea(Orientation == ScreenOrientation.LandscapeRight ? 0 : Notch, 0, ScreenSize.X - Notch, ScreenSize.Y);
        set => _safeArea = value;
    }

    public ScreenOrientation Orientation { get; set; } = ScreenOrientation.Landscape;

    public string Model { get; set; } = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";

    /// <summary>
    /// Tells this installation from others. Made by chance and kept in a file: nothing of the hardware is read.
    /// </summary>
    public string Id
    {
        get => _id ??= ReadOrMakeId();
        set => _id = value;
    }

    /// <summary>Raised when the system warns that memory runs short. Desktops don't.</summary>
    public event Action? LowMemory;

    /// <summary>Calls into the system around the program. A desktop has none.</summary>
    public NativeBridge Native { get; set; } = new();

    /// <summary>Text of the system's clipboard; without a window, one of the game's own.</summary>
    public virtual string Clipboard
    {
        get => Window.IsOpen ? Window.Clipboard : field;
        set
        {
            field = value;
            if (Window.IsOpen) Window.Clipboard = value;
        }
    } = "";

    /// <summary>For whoever hears the system's warning.</summary>
    public void TellLowMemory() => LowMemory?.Invoke();

    /// <summary>Leaves the game after this frame.</summary>
    public virtual void Quit() => Window.IsClosing = true;

    /// <summary>
    /// How many milliseconds it takes to another machine and back. Fails where none answers, and where the
    /// system lets no program ask.
    /// </summary>
    public virtual async Task<int> Ping(string host)
    {
        using var ping = new Ping();
        var reply = await ping.SendPingAsync(host).ConfigureAwait(false);
        return reply.Status == IPStatus.Success ? (int)reply.RoundtripTime : throw new PingException($"{host}: {reply.Status}");
    }

    /// <summary>Opens a page in the player's browser. Anything but a web address is refused.</summary>
    public bool OpenAddress(string address)
    {
        if (!WebRequest.IsWebAddress(address, out var uri))
        {
            Log.Error($"not opened, because it is no web address: {address}");
            return false;
        }

        return Open(uri);
    }

    /// <summary>Hands a web address to the system.</summary>
    protected virtual bool Open(Uri address)
    {
        try
        {
            using var _ = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception exception) when (exception is System.ComponentModel.Win32Exception or PlatformNotSupportedException)
        {
            Log.Error($"{address}: no browser opens it: {exception.Message}");
            return false;
        }
    }

    private string ReadOrMakeId()
    {
        var file = Path.Combine(PersistentFolder, "device.id");
        if (File.Exists(file) && Guid.TryParse(File.ReadAllText(file), out var known)) return known.ToString("N");

        var made = Guid.NewGuid().ToString("N");
        AtomicFile.TryWrite(file, System.Text.Encoding.ASCII.GetBytes(made));
        return made;
    }
}
