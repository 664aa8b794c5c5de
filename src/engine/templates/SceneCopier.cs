/*
 * Copies in two passes that share one map from originals to copies. Copy first lets CopyNode build
 * the whole tree below an inactive root, entering each node, transform and living component in the
 * map. Only then does CopyMembers set the components' members, passing each value through CopyOf,
 * which looks it up in the map. A member can therefore refer to a node that comes later in the
 * tree. The root gets its own active state last, when the members are set.
 */
using System.Collections;

namespace Orveline.Engine;

/// <summary>
/// Copies a node as it stands now, with all below it: the members that a template could set. Callbacks
/// aren't copied; references to nodes inside the copied tree lead to the copies, all others stay.
/// </summary>
internal sealed class SceneCopier
{
    /// <summary>
    /// Keyed by identity, so two originals that count as equal still keep separate copies.
    /// </summary>
    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    public static SceneObject Copy(SceneObject source, SceneObject? parent)
    {
        var copier = new SceneCopier();
        var copy = copier.CopyNode(source, parent, isActive: false);
        foreach (var (original, made) in copier._copies)
        {
            // Transforms are in the map for lookups only; CopyPlace has already set them.
            if (original is Component component and not Transform) copier.CopyMembers(component, (Component)made);
        }

        copy.Name = source.Name + "(Clone)";
        copy.SetActive(source.IsSelfActive);
        return copy;
    }

    private SceneObject CopyNode(SceneObject source, SceneObject? parent, bool isActive)
    {
        var copy = new SceneObject(source.Name, parent, isActive, isRect: source.Transform is RectTransform) { Tag = source.Tag, Layer = source.Layer };
        CopyPlace(source.Transform, copy.Transform);
        _copies.Add(source, copy);
        _copies.Add(source.Transform, copy.Transform);
        foreach (var component in source.Components)
        {
            // A component left out here has no entry in the map, so a reference to it keeps
            // leading to the original.
            if (component is not Transform && component.Exists()) _copies.Add(component, copy.Add(component.GetType()));
        }

        foreach (var child in source.Transform.Children) CopyNode(child, copy, child.IsSelfActive);
        return copy;
    }

    private static void CopyPlace(Transform source, Transform copy)
    {
        if (source is RectTransform from)
        {
            var to = (RectTransform)copy;
            (to.AnchorMin, to.AnchorMax, to.Pivot) = (from.AnchorMin, from.AnchorMax, from.Pivot);
            (to.SizeDelta, to.AnchoredPosition3D) = (from.SizeDelta, from.AnchoredPosition3D);
        }
        else
        {
            copy.LocalPosition = source.LocalPosition;
        }

        (copy.LocalRotation, copy.LocalScale) = (source.LocalRotation, source.LocalScale);
    }

    private void CopyMembers(Component source, Component copy)
    {
        foreach (var member in Member.Of(source.GetType()).Values)
        {
            // A member without a getter keeps what the new component gave it.
            if (member.IsReadable) member.Set(copy, CopyOf(member.Get(source)));
        }
    }

    private object? CopyOf(object? value)
    {
        if (value == null) return null;
        if (_copies.TryGetValue(value, out var copy)) return copy;
        // Whatever is neither an array nor a generic list is shared with the original, even a
        // non-generic class derived from List<T>.
        if (value is not IList list || value.GetType() is { IsArray: false, IsGenericType: false }) return value;

        // A list of its own, so that the copy can change it.
        var items = CopyItems(list);
        // Replaces the originals one by one, lists within lists too: [child, outsider] becomes
        // [copy of child, outsider].
        for (var i = 0; i < list.Count; i++) items[i] = CopyOf(list[i]);
        return items;
    }

    // A list stays a list; arrays and read-only lists become arrays.
    private static IList CopyItems(IList list)
    {
        var type = list.GetType();
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return (IList)Activator.CreateInstance(type, list)!;

        var items = Array.CreateInstance(type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0], list.Count);
        list.CopyTo(items, 0);
        return items;
    }
}
