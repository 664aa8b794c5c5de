using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Orveline.Client.Tests;

/// <summary>
/// The client's folders are the rooms of a house, the ground floor first: a file names only types of its own room and of
/// those before it. So each room can be read, changed and tried without what stands on it.
/// </summary>
public sealed partial class RoomOrderTests
{
    private static readonly string[] _rooms =
    [
        "framework", "script", "assets", "ui", "net", "assets/update", "roles", "match/state", "board", "match", "tutorial", "devtools",
        "framework/shell",
    ];

    private const string Visible = "^(?:public|internal) [a-z ]*";
    private const string TypeName = @"\b(?:class|struct|record|interface|enum) (\w+)";

    // Which file reaches up to which room. The list may only become shorter.
    private static readonly string[] _known =
    [
        "assets/LuaCallCS.Assets.cs -> assets/update",
        "assets/loading/LoaderComponent.cs -> ui",
        "assets/loading/LoaderFullPanel.cs -> assets/update",
        "framework/game/EventDispatcher.cs -> script",
        "framework/game/GameCommon.cs -> assets",
        "framework/game/GameCommon.cs -> net",
        "framework/game/GameCommon.cs -> script",
        "framework/game/Mediator.cs -> assets",
        "net/services/UrlData.cs -> assets/update",
        "roles/TriggerProxy.cs -> match/state",
        "script/ScriptClasses.cs -> ui",
    ];

    [Fact]
    public void ARoomNamesOnlyWhatStandsBelowIt()
    {
        var files = Directory.GetFiles(Root(), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Root(), file).Replace('\\', '/'))
            .Where(file => !file.StartsWith("obj/") && !file.StartsWith("bin/"))
            .ToDictionary(file => file, file => NoCode().Replace(File.ReadAllText(Path.Combine(Root(), file)), ""));

        // A type that stands in several rooms belongs to none: the scripts' way into the program is one.
        var homes = files
            .SelectMany(file => NamesIn(file.Value, Type()).Select(type => (Name: type, Room: RoomOf(file.Key))))
            .Distinct().GroupBy(type => type.Name).Where(types => types.Count() == 1)
            .ToDictionary(types => types.Key, types => types.Single().Room);

        var upwards = files
            .SelectMany(file => NamesIn(file.Value, Name()).Except(NamesIn(file.Value, InnerType()))
                .Select(name => homes.GetValueOrDefault(name)).Distinct()
                .Where(room => Array.IndexOf(_rooms, room) > Array.IndexOf(_rooms, RoomOf(file.Key)))
                .Select(room => $"{file.Key} -> {room}"))
            .Order(StringComparer.Ordinal);

        Assert.Equal(string.Join('\n', _known), string.Join('\n', upwards));
    }

    private static IEnumerable<string> NamesIn(string code, Regex kind) => kind.Matches(code).Select(match => match.Groups[1].Value);

    private static string RoomOf(string file) => _rooms.Where(room => file.StartsWith(room + "/")).MaxBy(room => room.Length)!;

    private static string Root([CallerFilePath] string path = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(path)!, "../../src/client"));

    /// <summary>Comments and texts.</summary>
    [GeneratedRegex("//.*|\"(\\\\.|[^\"\\\\\n])*\"")]
    private static partial Regex NoCode();

    [GeneratedRegex(Visible + TypeName, RegexOptions.Multiline)]
    private static partial Regex Type();

    [GeneratedRegex(" +" + TypeName, RegexOptions.Multiline)]
    private static partial Regex InnerType();

    // What follows a point may be called like a type and be none.
    [GeneratedRegex(@"(?<![\w.])([A-Z]\w+)")]
    private static partial Regex Name();
}
