using System.Numerics;

namespace Orveline.Engine;

/// <summary>A node as a template describes it: read and checked once, built as often as needed.</summary>
internal sealed class PlannedNode(PlannedNode? parent)
{
    public PlannedNode? Parent { get; } = parent;

    public string Name { get; set; } = "";

    public string Tag { get; set; } = "";

    public int Layer { get; set; } = parent?.Layer ?? 0;

    public bool IsActive { get; set; } = true;

    /// <summary>Place of a node of the UI; null for a node in the world.</summary>
    public PlannedRect? Rect { get; set; } = parent?.Rect == null ? null : new PlannedRect();

    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public Vector3 Scale { get; set; } = Vector3.One;

    public List<PlannedComponent> Components { get; } = [];

    public List<PlannedNode> Children { get; } = [];

    /// <summary>A node by a path like that of a file: "label", "list/item", "..", "." for this one, "/list" from the top.</summary>
    public PlannedNode? Find(string path, PlannedNode top)
    {
        var at = path.StartsWith('/') ? top : this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            at = name switch
            {
                "." => at,
                ".." => at == top ? null : at.Parent,
                _ => at.Children.Find(child => child.Name == name),
            };
            if (at == null) return null;
        }

        return at;
    }
}

/// <summary>The place of a UI node, in the terms of <see cref="RectTransform"/>.</summary>
internal sealed class PlannedRect
{
    public Vector2 AnchorMin { get; set; } = new(0.5f);

    public Vector2 AnchorMax { get; set; } = new(0.5f);

    public Vector2 Pivot { get; set; } = new(0.5f);

    public Vector2 Size { get; set; } = new(100);
}

/// <summary>A component with the values of its members, in the order in which they are set.</summary>
internal sealed class PlannedComponent(Type type)
{
    public Type Type { get; } = type;

    public List<PlannedMember> Members { get; } = [];
}

/// <summary>A member and its value. <see cref="Place"/> says where in the file, for errors.</summary>
internal sealed record PlannedMember(Member Member, PlannedValue Value, string Place);
