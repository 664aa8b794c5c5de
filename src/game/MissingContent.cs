using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Game;

/// <summary>In place of a game whose files are gone: says which, until the player closes it.</summary>
internal sealed class MissingContent : Component
{
    private const int MostNamed = 8;

    /// <summary>The packaged files that aren't there as they were packed.</summary>
    public static List<string> Find(string packagedFolder)
    {
        var list = Path.Combine(packagedFolder, "assetsInfo.txt");
        return File.Exists(list) ? [.. File.ReadLines(list).Where(IsMissing).Select(PathOf)] : [list];

        bool IsMissing(string line)
        {
            var file = new FileInfo(PathOf(line));
            return !file.Exists || file.Length != long.Parse(line[(line.IndexOf('|') + 1)..], CultureInfo.InvariantCulture);
        }

        string PathOf(string line) => packagedFolder + line[..line.IndexOf('|')];
    }

    public static void Show(IReadOnlyList<string> files)
    {
        var screen = new SceneObject("missing content", isRect: true);
        screen.Add<Canvas>();
        screen.Add<CanvasScaler>();
        screen.Add<MissingContent>();

        var named = files.Take(MostNamed).Append(files.Count > MostNamed ? $"… ({files.Count})" : "");
        var text = new SceneObject("text", screen, isRect: true).Add(new Text
        {
            Content = $"Files of the game are missing. Please install or build it again.\n游戏文件缺失，请重新安装。\n\n{string.Join('\n', named)}",
            FontSize = 20, Colour = Colour.White, Alignment = TextAlignment.MiddleCenter, Wraps = true, ShrinksToFit = true,
        });
        (text.Rect.AnchorMin, text.Rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        text.Rect.SizeDelta = new Vector2(-80, -80);
    }

    protected override void OnFrame(float seconds)
    {
        if (Input.PointerWentDown || Input.WentDown(Key.Escape) || Input.WentDown(Key.Enter)) Window.IsClosing = true;
    }
}
