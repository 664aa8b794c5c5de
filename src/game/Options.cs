using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Orveline.Game;

/// <summary>What the player asked for on the command line.</summary>
internal sealed record Options
{
    public const string Usage = """
        usage: play [--scene NAME] [--server HOST:PORT] [--size WIDTHxHEIGHT]
          --scene    without it the game; gallery: everything that the game can draw, to look at and play with
                     heroes: each hero with its clips, skills and looks
          --server   a game server elsewhere, in place of the one on this machine
          --size     the window's size, 1280x720 without it
        """;

    public string? Scene { get; private init; }

    public string? ServerHost { get; private init; }

    public int ServerPort { get; private init; }

    public int Width { get; private init; } = 1280;

    public int Height { get; private init; } = 720;

    /// <summary>Where the built content lies.</summary>
    public string Content { get; private init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Reads the command line; false with the reason when it makes no sense.</summary>
    public static bool TryParse(string[] arguments, out Options options, [NotNullWhen(false)] out string? mistake)
    {
        options = new Options();
        mistake = null;
        for (var i = 0; i < arguments.Length; i += 2)
        {
            var value = i + 1 < arguments.Length ? arguments[i + 1] : "";
            var next = Take(options, arguments[i], value);
            if (next == null)
            {
                mistake = $"{arguments[i]} {value}: not understood";
                return false;
            }

            options = next;
        }

        return true;
    }

    private static Options? Take(Options options, string name, string value)
    {
        switch (name)
        {
            case "--scene" when value != "":
                return options with { Scene = value };
            case "--content" when value != "":
                return options with { Content = value };
            case "--server" when TrySplit(value, ':', out var host, out var port):
                return options with { ServerHost = host, ServerPort = port };
            case "--size" when TrySplit(value, 'x', out var width, out var height) && TryNumber(width, out var pixels):
                return options with { Width = pixels, Height = height };
            default:
                return null;
        }
    }

    private static bool TrySplit(string value, char between, out string first, out int second)
    {
        var place = value.LastIndexOf(between);
        first = place > 0 ? value[..place] : "";
        second = 0;
        return place > 0 && TryNumber(value[(place + 1)..], out second);
    }

    private static bool TryNumber(string text, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number > 0;
}
