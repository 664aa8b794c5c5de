using System.Globalization;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Game;
using Orveline.Game.Gallery;
using Orveline.Game.Heroes;
using Orveline.Game.Lab;

// Numbers are read and written alike on every machine, whatever its language.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

SystemMemory.ReturnFreed();

if (!Options.TryParse(args, out var options, out var mistake))
{
    Console.Error.WriteLine($"{mistake}. ./play --help tells what there is.");
    return 1;
}

if (options.SentTable != null) return TableSender.Send(options.SentTable, options.Content);
if (!options.IsVerbose) Log.LeastOnConsole = LogLevel.Warning;

using var folder = new PlayersFolder();

// Before the window, which takes its time to open: servers and scripts get ready meanwhile.
using var game = options.IsGame ? new ClientScene(options) : null;

if (!GameWindow.Open(options))
{
    Console.Error.WriteLine("No window could be opened: is there a display?");
    return 1;
}

Audio.Open();

Fonts.AddFolder("/usr/share/fonts/truetype");
Fonts.Use(
    new FontFile("AveriaSerifGWF-Bold.ttf"),
    // Its strokes are thinner than those of the Latin letters beside them.
    new FontFile("LXGWWenKai-Bold.ttf") { ExtraStroke = 0.5f, GrowsBelow = 16 });

var missing = MissingContent.Find(Path.Combine(options.Content, "packaged"));
foreach (var file in missing) Log.Error($"{file}: missing or cut short");

switch (options.Scene)
{
    case var _ when missing.Count > 0:
        MissingContent.Show(missing);
        break;
    case null or Options.MatchScene or Options.FightScene:
        game!.Show();
        break;
    case "gallery":
        Assets.AddFolder(options.Content);
        GalleryScene.Build();
        break;
    case "heroes":
        HeroesScene.Build(options.Content);
        break;
    case var name when TestScenes.Names.Contains(name):
        TestScenes.Show(name, options.Content);
        break;
    default:
        Console.Error.WriteLine($"There is no scene {options.Scene}. ./play --help tells what there is.");
        return 1;
}

// Ctrl+C in the terminal leaves the game in order, like the window's own button.
Console.CancelKeyPress += (_, signal) =>
{
    signal.Cancel = true;
    Window.IsClosing = true;
};

GameLoop.Run();
while (ContentWatch.isRepairing)
{
    game!.ShowAnew();
    GameLoop.Run();
}

GameLoop.Shutdown();
Audio.Close();
GameWindow.Close();
return missing.Count == 0 ? 0 : 1;
