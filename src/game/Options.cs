using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Net;

namespace Orveline.Game;

/// <summary>What the player asked for on the command line: the script "play" explains it.</summary>
internal sealed record Options
{
    /// <summary>The game, with a match that plays itself.</summary>
    public const string MatchScene = "match";

    /// <summary>The game, with a fight that shows all that fights have.</summary>
    public const string FightScene = "fight";

    public string? Scene { get; private init; }

    /// <summary>Not one of the developers' own stages.</summary>
    public bool IsGame => Scene is null or MatchScene or FightScene;

    public string? ServerHost { get; private init; }

    public int ServerPort { get; private init; }

    /// <summary>The window's size; 0 for the one that it had last.</summary>
    public int Width { get; private init; }

    public int Height { get; private init; }

    /// <summary>Whether the terminal gets the whole log, not only what went wrong.</summary>
    public bool IsVerbose { get; private init; }

    /// <summary>Pixels at the left edge that something covers.</summary>
    public int Notch { get; private init; }

    /// <summary>The file of a table for the game that is running already.</summary>
    public string? SentTable { get; private init; }

    /// <summary>Where the built content lies.</summary>
    public string Content { get; private init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Reads the command line; false with the reason when it makes no sense.</summary>
    public static bool TryParse(string[] arguments, out Options options, [NotNullWhen(false)] out string? mistake)
    {
        options = new Options();
        mistake = null;
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            if (name == "--verbose")
            {
                options = options with { IsVerbose = true };
                continue;
            }

            var value = ++i < arguments.Length ? arguments[i] : "";
            var next = Take(options, name, value);
            if (next == null)
            {
                mistake = $"{name} {value}".TrimEnd() + ": not understood";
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
            case "--send" when value != "":
                return options with { SentTable = value };
            case "--content" when value != "":
                return options with { Content = value };
            case "--server" when TrySplit(value, ':', out var host, out var port) && port <= IPEndPoint.MaxPort:
                return options with { ServerHost = host, ServerPort = port };
            case "--size" when TrySplit(value, 'x', out var width, out var height) && TryNumber(width, out var pixels):
                return options with { Width = pixels, Height = height };
            case "--notch" when TryNumber(value, out var covered):
                return options with { Notch = covered };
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
