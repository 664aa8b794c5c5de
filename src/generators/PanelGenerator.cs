/*
 * Reads text tables at compile time and writes one C# source for each, with a class for every
 * panel described. Initialize picks the tables out of the additional files, and Generate goes
 * through one table line by line, remembering the last folder heading. AddClass and AddField
 * append the code to a shared StringBuilder. Problems travel back through a callback that knows
 * the line, so a broken line or field is reported and left out while the rest is still generated.
 */
using System.Text;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Orveline.Generators;

/// <summary>
/// Turns the tables of panels into classes. A table holds groups of lines:
/// <code>
/// [LOGIN]
/// ServerItemBindle (standardised): btnServer "the button"; txtName ltext "the server's name"; marks node[] "…"
/// </code>
/// That is a member of DirectoryNames, and below it each class with its fields: name, kind of widget (none
/// for a plain node) and label. What can't be read is a compiler error.
/// </summary>
[Generator]
public sealed class PanelGenerator : IIncrementalGenerator
{
    /// <summary>
    /// Name of the folder directly above a table: "binders/login.txt" is taken,
    /// "binders/old/login.txt" is not.
    /// </summary>
    private const string TablesFolder = "binders";

    private static readonly DiagnosticDescriptor BrokenLine = new(
        "PANEL001", "Broken line in a table of panels", "{0}", "Panels", DiagnosticSeverity.Error, isEnabledByDefault: true);

    private static readonly Regex Folder = new(@"^\[(\w+)\]$");
    /// <summary>
    /// The spaces count: one before the flag, none before the colon, one after it. At least one
    /// character must follow, which is why a class without fields needs words of its own.
    /// </summary>
    private static readonly Regex Class = new(@"^(?<name>\w+)(?<flag> \(standardised\))?: (?<fields>.+)$");
    /// <summary>
    /// Kind and label can both be missing, but "[]" only follows a kind, so a list of plain nodes
    /// has to be written "node[]". A label can't contain a quotation mark.
    /// </summary>
    private static readonly Regex Field = new(@"^(?<name>\w+)(?: (?<kind>[a-z]+)(?<list>\[\])?)?(?: ""(?<label>[^""]*)"")?$");

    /// <summary>
    /// The empty key serves fields without a kind, as a group that did not match has an empty
    /// value.
    /// </summary>
    private static readonly Dictionary<string, string> Widgets = new()
    {
        [""] = "SceneObject",
        ["node"] = "SceneObject",
        ["xform"] = "Transform",
        ["rect"] = "RectTransform",
        ["text"] = "Text",
        ["ltext"] = "TextMulti",
        ["rich"] = "RichText",
        ["image"] = "Image",
        ["limage"] = "ImageMulti",
        ["rawimage"] = "RawImage",
        ["circle"] = "CircleImage",
        ["button"] = "Button",
        ["gbutton"] = "GameButton",
        ["toggle"] = "Toggle",
        ["dropdown"] = "Dropdown",
        ["input"] = "InputField",
        ["slider"] = "Slider",
        ["scrollbar"] = "Scrollbar",
        ["scroll"] = "ScrollView",
        ["looplist"] = "LoopList",
        ["fitter"] = "ContentSizeFitter",
        ["hlayout"] = "HorizontalLayoutGroup",
        ["vlayout"] = "VerticalLayoutGroup",
        ["outline"] = "Outline",
        ["gradient"] = "UIGradient",
        ["textanim"] = "TextAnim",
        ["lineanim"] = "LineAnim",
        ["effrank"] = "EffectsRank",
        ["drag"] = "UIDragBase",
        ["renderer"] = "Renderer",
        ["particles"] = "ParticleSystem",
    };

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // Path and text are strings in a tuple and compare by value, so a table is generated again
        // only when one of them has changed.
        var tables = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(Path.GetDirectoryName(file.Path)) == TablesFolder && file.Path.EndsWith(".txt"))
            .Select((file, cancel) => (file.Path, Text: file.GetText(cancel)?.ToString() ?? ""));
        context.RegisterSourceOutput(tables, (output, table) => Generate(output, table.Path, table.Text));
    }

    private static void Generate(SourceProductionContext context, string path, string table)
    {
        var classes = new StringBuilder();
        var folder = "";
        var lines = table.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            // Trimming also removes the carriage return that splitting leaves at the end of
            // Windows lines.
            var line = lines[i].Trim();
            if (line == "") continue;

            // A heading holds for all classes up to the next one. A class before the first heading
            // has no folder and ends up in the error below.
            if (Folder.Match(line) is { Success: true } heading)
                folder = heading.Groups[1].Value;
            else if (Class.Match(line) is { Success: true } parts && folder != "")
                AddClass(classes, folder, parts, problem => Report(i, problem));
            else
                Report(i, $"\"[FOLDER]\" or \"Class: fields\" expected, found \"{line}\"");
        }

        // Added even after errors, so that code using the intact classes still compiles. The name
        // comes from the file name alone and has to differ between tables, since a generator can't
        // add two sources under one name.
        context.AddSource($"{Path.GetFileNameWithoutExtension(path)}.g.cs", $$"""
            #nullable enable
            using Orveline.Engine;
            using Orveline.Engine.UI;

            namespace Orveline.Client;
            {{classes}}
            """);

        void Report(int line, string problem)
        {
            var at = new LinePosition(line, 0);
            context.ReportDiagnostic(Diagnostic.Create(BrokenLine, Location.Create(path, default, new LinePositionSpan(at, at)), problem));
        }
    }

    private static void AddClass(StringBuilder classes, string folder, Match parts, Action<string> report)
    {
        var name = parts.Groups["name"].Value;
        // Kept as text because it goes into C# source, where a formatted bool would read "True"
        // and not compile.
        var isStandard = parts.Groups["flag"].Success ? "true" : "false";
        // The folder is not checked here. If DirectoryNames lacks that member, the error appears
        // in the generated code.
        classes.Append($$"""

            [ScriptVisible]
            public sealed class {{name}}() : PanelBindle(typeof({{name}}), DirectoryNames.{{folder}}, {{isStandard}})
            {

            """);
        // These exact words stand for a class without fields.
        if (parts.Groups["fields"].Value != "no widget fields")
        {
            // Splits before looking at quotation marks, so a label must not contain a semicolon
            // followed by a space.
            foreach (var field in parts.Groups["fields"].Value.Split(["; "], StringSplitOptions.None)) AddField(classes, name, field, report);
        }

        classes.AppendLine("}");
    }

    private static void AddField(StringBuilder classes, string owner, string text, Action<string> report)
    {
        var field = Field.Match(text);
        if (!field.Success)
        {
            report($"{owner}: \"name kind \"label\"\" expected, found \"{text}\"");
            return;
        }

        // Kinds are matched exactly, and an unknown one costs only its own field.
        if (!Widgets.TryGetValue(field.Groups["kind"].Value, out var widget))
        {
            report($"{owner}, {field.Groups["name"].Value}: there is no widget kind \"{field.Groups["kind"].Value}\"");
            return;
        }

        // The template fills the fields in; a list that it leaves out is empty.
        var (type, empty) = field.Groups["list"].Success ? (widget + "[]", "[]") : (widget, "null!");
        // For example, txtName ltext "the server's name" becomes a public TextMulti txtName =
        // null! with the label in its attribute, and marks node[] a SceneObject[] that starts as
        // [].
        classes.AppendLine($"    [ExportLua(\"{field.Groups["label"].Value}\")] public {type} {field.Groups["name"].Value} = {empty};");
    }
}
