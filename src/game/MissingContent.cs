using System.Globalization;
using Orveline.Client;

namespace Orveline.Game;

/// <summary>In place of a game whose files are gone: says which, until the player closes it.</summary>
internal static class MissingContent
{
    private const int MostNamed = 5;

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
        AssetsUpdateLanguage.instance.init();
        var named = files.Take(MostNamed).Append(files.Count > MostNamed ? $"… ({files.Count})" : "");
        PlainQuestion.open(AssetsUpdateLanguage.programBroken?.Replace("{0}", string.Join('\n', named)));
    }
}
