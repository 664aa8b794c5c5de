namespace Orveline.Engine;

/// <summary>A value of a template, ready to be given to a new component.</summary>
internal abstract class PlannedValue
{
    public abstract object? Make(TemplateBuild build);
}

/// <summary>Numbers, texts, colours and assets: every copy gets the same one.</summary>
internal sealed class FixedValue(object? value) : PlannedValue
{
    public override object? Make(TemplateBuild build) => value;
}

/// <summary>A node of the same template, its place, or a component on it.</summary>
internal sealed class NodeReference(Type type, string path) : PlannedValue
{
    private PlannedNode? _node;
    private PlannedComponent? _component;

    /// <summary>Looks for the target; says what is missing, or null.</summary>
    public string? Link(PlannedNode from, PlannedNode top)
    {
        _node = from.Find(path, top);
        if (_node == null) return $"no node \"{path}\" from here";
        if (type == typeof(SceneObject) || type == typeof(Transform)) return null;
        if (type == typeof(RectTransform)) return _node.Rect != null ? null : $"the node \"{path}\" isn't one of the UI";

        _component = _node.Components.Find(component => type.IsAssignableFrom(component.Type));
        return _component != null ? null : $"no {type.Name} on the node \"{path}\"";
    }

    public override object? Make(TemplateBuild build)
    {
        if (_component != null) return build.Components[_component];
        if (_node == null || !build.Objects.TryGetValue(_node, out var sceneObject)) return null;
        return type == typeof(SceneObject) ? sceneObject : sceneObject.Transform.GetType().IsAssignableTo(type) ? sceneObject.Transform : null;
    }
}

/// <summary>An array or a list; each copy gets its own.</summary>
internal sealed class ListValue(Type type, Type itemType, IReadOnlyList<PlannedValue> items) : PlannedValue
{
    private readonly Type? _listType = type.IsArray ? null : typeof(List<>).MakeGenericType(itemType);

    public override object Make(TemplateBuild build)
    {
        var array = Array.CreateInstance(itemType, items.Count);
        for (var i = 0; i < items.Count; i++) array.SetValue(items[i].Make(build), i);
        return _listType == null ? array : Activator.CreateInstance(_listType, array)!;
    }
}

/// <summary>A plain object with members of its own; each copy gets its own.</summary>
internal sealed class ObjectValue(Type type, IReadOnlyList<PlannedMember> members) : PlannedValue
{
    public override object Make(TemplateBuild build)
    {
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var member in members) member.Member.Set(made, member.Value.Make(build));
        return made;
    }
}
