using System.Runtime.CompilerServices;
using Orveline.Content.Build;
using Orveline.Engine;

namespace Orveline.Content.Tests.Build;

/// <summary>The content of this repository, built as for playing; only what changed takes time.</summary>
internal static class BuiltContent
{
    private static readonly Lazy<string> Built = new(() =>
    {
        var output = Path.Combine(Source, ".built");
        AllContent.Build(Source, output);
        return output;
    });

    public static string Source => Path.GetFullPath(Path.Combine(FolderOfThisFile(), "../../../content"));

    public static string PackagedFolder => Path.Combine(Built.Value, "packaged");

    private static string FolderOfThisFile([CallerFilePath] string path = "") => Path.GetDirectoryName(path)!;
}
