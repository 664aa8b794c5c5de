/*
 * Compiles the route table into C# source during the build. Initialize picks the additional files
 * named routes.txt and hands the text of each to Generate, which walks it once and fills two
 * builders side by side, so constants and list entries keep the table's order. Nothing is kept
 * between runs.
 */
using System.Text;
using Microsoft.CodeAnalysis;

namespace Orveline.Generators;

/// <summary>
/// Turns the table "routes.txt" into the constants of MessageType and the list Routes.All. A message that
/// has no schema is a compiler error in the generated list; a line that can't be read is one here.
/// </summary>
[Generator]
public sealed class RouteGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor BrokenLine = new(
        "ROUTE001", "Broken route", "routes.txt, line {0}: \"NAME Module/method Message > Reply\" expected, found \"{1}\"",
        "Routes", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // Handing on a plain string lets the pipeline compare by value: while the text stays the
        // same, Generate isn't run again.
        var tables = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(file.Path) == "routes.txt")
            .Select((file, cancel) => file.GetText(cancel)?.ToString() ?? "");
        context.RegisterSourceOutput(tables, Generate);
    }

    private static void Generate(SourceProductionContext context, string table)
    {
        var constants = new StringBuilder();
        var routes = new StringBuilder();
        var lines = table.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            // Splitting at '\r' too keeps a Windows line end off the last word. Without empty
            // entries, several spaces may align the columns, and words[0][0] exists.
            var words = lines[i].Split([' ', '\r'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0][0] == '#') continue;

            // Three words, or five with the reply behind ">".
            if (words.Length != 3 && (words.Length != 5 || words[3] != ">"))
            {
                context.ReportDiagnostic(Diagnostic.Create(BrokenLine, Location.None, i + 1, lines[i].Trim()));
                continue;
            }

            var reply = words.Length == 5 ? words[4] : "-";
            // "A b/c M > R" gives the constant A = "b/c" and an entry with the descriptors of M
            // and R; without "> R" the last one is null.
            constants.AppendLine($"    public const string {words[0]} = \"{words[1]}\";");
            routes.AppendLine($"        new(\"{words[0]}\", MessageType.{words[0]}, {Descriptor(words[2])}, {Descriptor(reply)}),");
        }

        context.AddSource("Routes.g.cs", $$"""
            #nullable enable
            namespace Orveline.Protocol;

            /// <summary>The topic of every route: CS_ from client to server, SC_ from server to client.</summary>
            public class MessageType
            {
            {{constants}}}

            public static class Routes
            {
                /// <summary>The whole table, in its own order.</summary>
                public static global::System.Collections.Generic.IReadOnlyList<Route> All { get; } =
                [
            {{routes}}    ];
            }
            """);
    }

    /// <summary>
    /// A dash may stand in the message column as well, for a route without a body.
    /// </summary>
    private static string Descriptor(string message) =>
        message == "-" ? "null" : $"global::Protobuf.{message}.Descriptor";
}
