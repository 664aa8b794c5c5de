using System.Numerics;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// Reads the JSON of a template into planned nodes. A mistake is logged with its file and place, and
/// costs only the value, component or node that it is in.
/// </summary>
internal sealed class TemplateReader
{
    private const int MostFilesWithinEachOther = 20;
    private const int MostNodes = 20_000;

    private static readonly JsonDocumentOptions Format = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private readonly string _file;
    private readonly TemplateReader? _outer;
    private readonly PlannedNode _top;
    private readonly ValueReader _values;
    private readonly List<(NodeReference Reference, PlannedNode From, string At)> _references = [];
    private int _nodes;

    /// <param name="outer">Who reads the template that includes this one.</param>
    private TemplateReader(string file, PlannedNode top, TemplateReader? outer)
    {
        (_file, _top, _outer) = (file, top, outer);
        _values = new ValueReader(Report);
    }

    public static Template Read(string file, ReadOnlyMemory<byte> text)
    {
        // A byte order mark is no JSON, but some editors write one.
        if (text.Span.StartsWith(System.Text.Encoding.UTF8.Preamble)) text = text[3..];
        var source = JsonDocument.Parse(text, Format).RootElement;
        var top = new PlannedNode(null);
        var reader = new TemplateReader(file, top, outer: null);
        var isScene = source.ValueKind == JsonValueKind.Array;
        if (isScene) reader.ReadChildren(source, top, "scene");
        else reader.ReadNode(source, top, "");
        reader.Link();
        return new Template(file, source, top, isScene);
    }

    private void ReadNode(JsonElement json, PlannedNode node, string at)
    {
        if (json.ValueKind != JsonValueKind.Object)
        {
            Report(at, "a node expected");
            return;
        }

        CountNodes(1);
        // First what is included, which the node's own keys change; last the children, which follow its place.
        ReadKey("include", Include);
        foreach (var key in json.EnumerateObject())
        {
            if (key.Name is "include" or "children" or "change") continue;
            var place = PlaceOf(key.Name);
            Try(place, () => ReadSetting(key, node, place));
        }

        ReadKey("children", ReadChildren);
        ReadKey("change", ReadChanges);

        string PlaceOf(string name) => at == "" ? name : $"{at}.{name}";

        void ReadKey(string name, Action<JsonElement, PlannedNode, string> read)
        {
            if (json.TryGetProperty(name, out var value)) Try(PlaceOf(name), () => read(value, node, PlaceOf(name)));
        }
    }

    private void ReadSetting(JsonProperty key, PlannedNode node, string at)
    {
        var value = key.Value;
        switch (key.Name)
        {
            case "name": node.Name = Plain<string>(value); break;
            case "tag": node.Tag = Plain<string>(value); break;
            case "layer": node.Layer = Plain<int>(value); break;
            case "active": node.IsActive = Plain<bool>(value); break;
            case "position": node.Position = ReadPosition(value); break;
            case "rotation": node.Rotation = Plain<Quaternion>(value); break;
            case "scale": node.Scale = value.ValueKind == JsonValueKind.Number ? new Vector3(Plain<float>(value)) : Plain<Vector3>(value); break;
            case "components": ReadComponents(value, node, at); break;
            default:
                if (PlaceReader.Read(key, node)) break;
                ReadComponent(FindType(key.Name), value, node, at, isNew: false);
                break;
        }
    }

    // "Image": { ... }: that component, added when the node has none yet.
    private void ReadComponent(Type type, JsonElement json, PlannedNode node, string at, bool isNew)
    {
        var component = isNew ? null : node.Components.Find(component => component.Type == type);
        if (component == null) node.Components.Add(component = new PlannedComponent(type));
        _values.ReadMembers(json, type, at, component.Members);

        foreach (var (reference, place) in _values.References) _references.Add((reference, node, place));
        _values.References.Clear();
    }

    // [ { "Image": { ... } }, { "Image": { ... } } ]: for several components of one type.
    private void ReadComponents(JsonElement json, PlannedNode node, string at)
    {
        foreach (var component in json.EnumerateArray().SelectMany(item => item.EnumerateObject()))
        {
            var place = $"{at}.{component.Name}";
            Try(place, () => ReadComponent(FindType(component.Name), component.Value, node, place, isNew: true));
        }
    }

    private void ReadChildren(JsonElement json, PlannedNode node, string at)
    {
        var index = 0;
        foreach (var item in json.EnumerateArray())
        {
            var child = new PlannedNode(node);
            node.Children.Add(child);
            ReadNode(item, child, $"{at}[{index++}]");
        }
    }

    // "change": { "label": { ... } }: more keys for nodes that came by an include.
    private void ReadChanges(JsonElement json, PlannedNode node, string at)
    {
        foreach (var change in json.EnumerateObject())
        {
            var place = $"{at}.{change.Name}";
            if (node.Find(change.Name, _top) is { } target) ReadNode(change.Value, target, place);
            else Report(place, "no such node");
        }
    }

    private void Include(JsonElement path, PlannedNode node, string at)
    {
        if (Plain<string>(path).EndsWith(ModelPlan.Ending, StringComparison.Ordinal))
        {
            node.Name = Assets.NameOf(Plain<string>(path));
            var model = Assets.Load<Model>(Plain<string>(path));
            CountNodes(model.Nodes.Count);
            ModelPlan.AddTo(node, model);
            return;
        }

        var included = Assets.Load<Template>(Plain<string>(path));
        // Then it was reported when it was loaded by itself.
        if (IsWithin(included.Path)) included = Template.Placeholder(included.Path);
        node.Name = included.Name;
        var reader = new TemplateReader(included.Path, node, outer: this);
        reader.ReadNode(included.Source, node, "");
        reader.Link();
    }

    /// <summary>Whether a file is read here, or includes the one that is.</summary>
    private bool IsWithin(string file)
    {
        var files = 1;
        for (var reader = this; reader != null; reader = reader._outer, files++)
        {
            if (reader._file == file) return true;
        }

        if (files > MostFilesWithinEachOther) throw new InvalidDataException($"more than {MostFilesWithinEachOther} files within each other");
        return false;
    }

    /// <summary>Files that include others twice, which do the same, would grow without end. That ends the reading of the whole.</summary>
    private void CountNodes(int count)
    {
        var outermost = this;
        while (outermost._outer != null) outermost = outermost._outer;
        outermost._nodes += count;
        if (outermost._nodes > MostNodes) throw new InvalidDataException($"more than {MostNodes} nodes with all that it includes");
    }

    private static Type FindType(string name) =>
        Templates.Find(name) ?? throw new FormatException($"no component and no key is called \"{name}\"{Suggestion.For(name, Templates.Names)}");

    private static T Plain<T>(JsonElement json) => (T)ValueReader.ReadPlain(json, typeof(T));

    private static Vector3 ReadPosition(JsonElement json) =>
        json.ValueKind == JsonValueKind.Array && json.GetArrayLength() == 2 ? new Vector3(Plain<Vector2>(json), 0) : Plain<Vector3>(json);

    private void Link()
    {
        foreach (var (reference, from, at) in _references)
        {
            if (reference.Link(from, _top) is { } problem) Report(at, problem);
        }
    }

    private void Try(string at, Action read)
    {
        try
        {
            read();
        }
        catch (Exception exception) when (exception is FormatException or InvalidOperationException)
        {
            Report(at, exception.Message);
        }
    }

    private void Report(string at, string problem)
    {
        // Mistakes of what is included were reported when that was loaded by itself.
        if (_outer == null) Log.Error($"{_file}, {at}: {problem}");
    }
}
