using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace Orveline.Engine;

/// <summary>How what is drawn mixes with what lies behind it.</summary>
internal enum Blending
{
    None,
    Alpha,
    Additive,
}

/// <summary>Which sides of the triangles are drawn.</summary>
internal enum Sides
{
    Front,
    Back,
    Both,
}

/// <summary>A value that materials can set, with the shader's own.</summary>
internal sealed record ShaderProperty(string Name, string Type, Vector4 Default)
{
    internal bool IsTexture => Type == "sampler2D";
}

/// <summary>
/// The text of a shader: GLSL in up to three sections, and what it asks of the engine in #pragma lines.
/// <code>
/// #include "lighting"                     -- another text of the folder "shaders"
/// #pragma blend alpha                     -- or additive; transparent things come last, sorted
/// #pragma sides both                      -- or back
/// #pragma also hull                       -- draw the mesh with this shader too
/// uniform vec4 _MainColor = vec4(1);      -- a property: the name begins with "_"
/// #pragma vertex
/// void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint) { ... }
/// #pragma fragment
/// vec4 fragment() { return _MainColor; }
/// </code>
/// What both sections can use besides is in "frame.glsl", "vertex.glsl" and "fragment.glsl".
/// </summary>
internal sealed partial class ShaderText
{
    private const string NoVertexStep = "void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint) { }\n";

    private readonly StringBuilder _shared = new();
    private readonly StringBuilder _vertex = new();
    private readonly StringBuilder _fragment = new();
    private readonly string _name;

    private ShaderText(string name) => _name = name;

    internal Blending Blending { get; private set; }

    internal Sides Sides { get; private set; }

    /// <summary>Name of a shader that draws the same mesh once more.</summary>
    internal string? Also { get; private set; }

    internal IReadOnlyList<ShaderProperty> Properties { get; private set; } = [];

    internal static ShaderText Parse(string name, string text)
    {
        var parsed = new ShaderText(name);
        parsed.Read(text);
        if (!parsed._fragment.ToString().Contains("vec4 fragment()")) throw new InvalidDataException($"shader \"{name}\": no \"vec4 fragment()\" after \"#pragma fragment\"");
        if (!parsed._vertex.ToString().Contains("void vertex(")) parsed._vertex.Append(NoVertexStep);

        var declarations = PropertyPattern().Matches($"{parsed._shared}{parsed._vertex}{parsed._fragment}");
        parsed.Properties = [.. declarations.Select(parsed.ReadProperty)];
        return parsed;
    }

    /// <summary>A text that comes with the engine.</summary>
    internal static string? OwnText(string name)
    {
        using var stream = typeof(ShaderText).Assembly.GetManifestResourceStream($"shaders/{name}.glsl");
        if (stream == null) return null;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    /// <summary>An own text that is no shader but GLSL as it is, with what it includes.</summary>
    internal static string OwnCode(string name) =>
        IncludePattern().Replace(OwnText(name)!, included => OwnCode(included.Groups["name"].Value));

    internal string VertexCode(string switches) => Head(switches) + OwnCode("frame") + OwnCode("vertex") + _shared + _vertex + "void main() { run(); }\n";

    internal string FragmentCode(string switches) => Head(switches) + OwnCode("frame") + OwnCode("fragment") + _shared + _fragment + "void main() { run(); }\n";

    private static string Head(string switches)
    {
        var head = new StringBuilder("#version 330\n");
        foreach (var name in switches.Split(' ', StringSplitOptions.RemoveEmptyEntries)) head.Append($"#define {name} 1\n");
        return head.ToString();
    }

    private void Read(string text)
    {
        var section = _shared;
        foreach (var line in text.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words is ["#include", var included]) Read(OwnText(included.Trim('"')) ?? throw Wrong(line));
            else if (words is not ["#pragma", var subject, ..]) section.Append(line).Append('\n');
            else if (subject == "vertex") section = _vertex;
            else if (subject == "fragment") section = _fragment;
            else if (words.Length == 3) Note(subject, words[2], line);
            else throw Wrong(line);
        }
    }

    private void Note(string subject, string value, string line)
    {
        if (subject == "blend" && Enum.TryParse<Blending>(value, ignoreCase: true, out var blending)) Blending = blending;
        else if (subject == "sides" && Enum.TryParse<Sides>(value, ignoreCase: true, out var sides)) Sides = sides;
        else if (subject == "also") Also = value;
        else throw Wrong(line);
    }

    private ShaderProperty ReadProperty(Match declaration)
    {
        var type = declaration.Groups["type"].Value;
        var numbers = NumberPattern().Matches(declaration.Groups["value"].Value.Replace(type, ""))
            .Select(number => float.Parse(number.Value, CultureInfo.InvariantCulture)).ToArray();
        var value = numbers.Length switch
        {
            0 => Vector4.Zero,
            1 => new Vector4(numbers[0]),
            2 => new Vector4(numbers[0], numbers[1], 0, 0),
            3 => new Vector4(numbers[0], numbers[1], numbers[2], 0),
            4 => new Vector4(numbers[0], numbers[1], numbers[2], numbers[3]),
            _ => throw Wrong(declaration.Value),
        };
        return new ShaderProperty(declaration.Groups["name"].Value, type, value);
    }

    private InvalidDataException Wrong(string line) => new($"shader \"{_name}\": not understood: {line.Trim()}");

    [GeneratedRegex(@"^\s*uniform\s+(?<type>float|vec2|vec3|vec4|sampler2D)\s+(?<name>_\w+)\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex PropertyPattern();

    [GeneratedRegex("""^#include "(?<name>[\w-]+)"$""", RegexOptions.Multiline)]
    private static partial Regex IncludePattern();

    [GeneratedRegex(@"-?\d*\.?\d+")]
    private static partial Regex NumberPattern();
}
