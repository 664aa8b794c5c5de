using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// A tree of nodes with components and their settings, read from a JSON file: a panel, a model with its
/// effects, a scene. README.md in this folder describes the format.
/// </summary>
public sealed class Template
{
    // Nodes of a scene hang below this one, which is never built.
    private readonly PlannedNode _top;
    private readonly bool _isScene;

    internal Template(string path, JsonElement source, PlannedNode top, bool isScene) =>
        (Path, Source, _top, _isScene) = (path, source, top, isScene);

    public string Path { get; }

    public string Name => Assets.NameOf(Path);

    /// <summary>The text as read, for templates that include this one.</summary>
    internal JsonElement Source { get; }

    /// <summary>The template of this path. What is wrong in it is logged, with file and place; the rest is there.</summary>
    public static Template Load(string path) => Assets.Load<Template>(path);

    /// <summary>Reads a template from text; the path is what errors name.</summary>
    public static Template Parse(string path, string json) => TemplateReader.Read(path, System.Text.Encoding.UTF8.GetBytes(json));

    /// <summary>Builds the nodes below a parent and switches them on. Without a name, it is the template's with "(Clone)".</summary>
    public SceneObject Create(SceneObject? parent = null, string? name = null)
    {
        if (_isScene) throw new InvalidOperationException($"{Path}: is a scene, one node expected");
        var built = new TemplateBuild(Path).Build([_top], parent)[0];
        built.Name = name ?? Name + "(Clone)";
        built.SetActive(_top.IsActive);
        return built;
    }

    /// <summary>Builds all nodes of a scene, then switches them on one after the other.</summary>
    public IReadOnlyList<SceneObject> CreateScene()
    {
        var roots = _isScene ? _top.Children : [_top];
        var built = new TemplateBuild(Path).Build(roots, parent: null);
        for (var i = 0; i < built.Count; i++) built[i].SetActive(roots[i].IsActive);
        return built;
    }

    internal static Template Read(AssetFile file) => TemplateReader.Read(file.Path, file.Bytes);

    /// <summary>Stands in for a template that can't be read.</summary>
    internal static Template Placeholder(string path) => Parse(path, $$"""{ "{{nameof(PlaceholderMark)}}": {} }""");
}
