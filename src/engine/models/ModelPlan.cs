/*
 * Turns a model's flat node list into a tree of planned nodes below a given top node, then adds
 * the components that draw and play it. Nodes come first and renderers second, because a skinned
 * renderer refers to its joints by their path in the finished tree. A model without clips gets no
 * player.
 */
namespace Orveline.Engine;

/// <summary>Writes a model into a template, so that it is built, changed and copied like any other nodes.</summary>
internal static class ModelPlan
{
    /// <summary>By which a path is known as that of a model.</summary>
    internal const string Ending = ".glb";

    /// <summary>Hangs the model's nodes below this one, which also plays its clips.</summary>
    internal static void AddTo(PlannedNode top, Model model)
    {
        // Runs parallel to model.Nodes: a parent comes earlier in the model, so its planned node
        // is already here when a child looks it up.
        var nodes = new List<PlannedNode>();
        foreach (var node in model.Nodes)
        {
            var parent = node.Parent < 0 ? top : nodes[node.Parent];
            var planned = new PlannedNode(parent) { Name = node.Name, Position = node.Position, Rotation = node.Rotation, Scale = node.Scale };
            parent.Children.Add(planned);
            nodes.Add(planned);
        }

        // All nodes hang below top by now, so a joint listed after its mesh is in the tree when
        // its reference is linked.
        for (var i = 0; i < nodes.Count; i++)
        {
            if (model.Nodes[i].Mesh != null) nodes[i].Components.Add(PlanRenderer(model, model.Nodes[i], top));
        }

        if (model.Clips.Count > 0) top.Components.Add(Plan(typeof(ClipPlayer), (nameof(ClipPlayer.Clips), new FixedValue(model.Clips))));
    }

    private static PlannedComponent PlanRenderer(Model model, ModelNode node, PlannedNode top)
    {
        var mesh = (nameof(ModelRenderer.Mesh), new FixedValue(node.Mesh));
        var materials = (nameof(Renderer.SharedMaterials), new FixedValue(node.Material == null ? [] : new[] { node.Material }));
        if (node.Joints.Count == 0) return Plan(typeof(ModelRenderer), mesh, materials);

        var joints = new List<PlannedValue>();
        foreach (var joint in node.Joints)
        {
            // The path starts below top, without top's own name, so it is linked with top as the
            // root.
            var reference = new NodeReference(typeof(Transform), model.PathOf(joint));
            reference.Link(top, top);
            joints.Add(reference);
        }

        var list = new ListValue(typeof(List<Transform>), typeof(Transform), joints);
        return Plan(typeof(SkinnedRenderer), mesh, materials, (nameof(SkinnedRenderer.Joints), list));
    }

    private static PlannedComponent Plan(Type type, params (string Member, PlannedValue Value)[] values)
    {
        var planned = new PlannedComponent(type);
        foreach (var (name, value) in values) planned.Members.Add(new PlannedMember(Member.Of(type)[name], value, $"{type.Name}.{name}"));
        return planned;
    }
}
