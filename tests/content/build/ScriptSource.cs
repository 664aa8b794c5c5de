using System.Text.RegularExpressions;

namespace Orveline.Content.Tests.Build;

/// <summary>The text of one of the game's scripts, and what stands in it.</summary>
internal sealed partial class ScriptSource
{
    private readonly string _path;

    private ScriptSource(string path)
    {
        (_path, Text) = (path, File.ReadAllText(path));
        Texts = [.. CommentOrText().Matches(Text).Where(match => match.Groups["text"].Success).Select(match => Read(match, match.Groups["text"].Value))];
        // All stays in its place, so that the lines are right.
        Code = CommentOrText().Replace(Text, match => Regex.Replace(match.Value, "[^\n]", " "));
    }

    public static IReadOnlyList<ScriptSource> All { get; } =
        [.. Directory.GetFiles(Path.Combine(BuiltContent.Source, "scripts"), "*.lua", SearchOption.AllDirectories).Order().Select(path => new ScriptSource(path))];

    public string Name => Path.GetFileName(_path);

    public string Text { get; }

    /// <summary>Without comments and quoted texts.</summary>
    public string Code { get; }

    public IReadOnlyList<QuotedText> Texts { get; }

    public string PlaceOf(int index) => $"{Name}:{Text.AsSpan(0, index).Count('\n') + 1}";

    private QuotedText Read(Capture found, string text)
    {
        var before = Text[..found.Index].TrimEnd();
        return new QuotedText(
            text, Callee().Match(before).Groups[1].Value, EndsOther: before.EndsWith(".."),
            IsBeginning: Text[(found.Index + found.Length)..].TrimStart().StartsWith(".."), PlaceOf(found.Index));
    }

    [GeneratedRegex("""--[^\n]*|"(?<text>(?:\\.|[^"\\\n])*)"|'(?<text>(?:\\.|[^'\\\n])*)'""")]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"([\w.:]+)\($")]
    private static partial Regex Callee();
}

/// <summary>A text in quotes.</summary>
/// <param name="Callee">The function whose first argument it is; "" for none.</param>
/// <param name="EndsOther">Another text stands before it, to which it is joined.</param>
/// <param name="IsBeginning">Only known while the game runs: what follows.</param>
internal sealed record QuotedText(string Text, string Callee, bool EndsOther, bool IsBeginning, string Place);
