namespace Orveline.Engine;

/// <summary>
/// One building of a template's nodes. First all nodes and components come to be, inactive; then their
/// members are set, since these may refer to any of them; the caller switches the whole on at the end.
/// </summary>
internal sealed class TemplateBuild(string file)
{
    public Dictionary<PlannedNode, SceneObject> Objects { get; } = new(ReferenceEqualityComparer.Instance);

    public Dictionary<PlannedComponent, Component> Components { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>Builds nodes with all below them. The given ones stay inactive, whatever the template says.</summary>
    public IReadOnlyList<SceneObject> Build(IReadOnlyList<PlannedNode> plans, SceneObject? parent)
    {
        var built = plans.Select(plan => BuildNode(plan, parent, isActive: false)).ToList();
        foreach (var (plan, component) in Components) SetMembers(plan, component);
        return built;
    }

    private SceneObject BuildNode(PlannedNode plan, SceneObject? parent, bool isActive)
    {
        var built = new SceneObject(plan.Name, parent, isActive, isRect: plan.Rect != null) { Tag = plan.Tag, Layer = plan.Layer };
        Objects.Add(plan, built);
        Place(plan, built.Transform);
        foreach (var component in plan.Components) Components.Add(component, built.Add(component.Type));
        foreach (var child in plan.Children) BuildNode(child, built, child.IsActive);
        return built;
    }

    private static void Place(PlannedNode plan, Transform transform)
    {
        if (plan.Rect != null)
        {
            var rect = (RectTransform)transform;
            (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (plan.Rect.AnchorMin, plan.Rect.AnchorMax, plan.Rect.Pivot);
            (rect.SizeDelta, rect.AnchoredPosition3D) = (plan.Rect.Size, plan.Position);
        }
        else
        {
            transform.LocalPosition = plan.Position;
        }

        (transform.LocalRotation, transform.LocalScale) = (plan.Rotation, plan.Scale);
    }

    private void SetMembers(PlannedComponent plan, Component component)
    {
        foreach (var member in plan.Members)
        {
            try
            {
                member.Member.Set(component, member.Value.Make(this));
            }
            catch (Exception exception)
            {
                Log.Error($"{file}, {member.Place}: {exception.GetBaseException().Message}");
            }
        }
    }
}
