using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Puts models beside widgets into a row whose middle is this object; hidden ones take no room; no template of the game uses
/// it.
/// </summary>
public sealed class Object3DLayout : Component
{
    public Transform[] Childs { get; set; } = [];

    public List<Transform> actChilds { get; private set; } = [];

    /// <summary>From one to the next.</summary>
    public float XOffSize { get; set; }

    public void selectChilds() => actChilds = [.. Childs.Where(child => child.Object.IsSelfActive)];

    public void layout()
    {
        var first = -(actChilds.Count - 1) * XOffSize / 2;
        for (var i = 0; i < actChilds.Count; i++)
            actChilds[i].LocalPosition = actChilds[i].LocalPosition with { X = first + i * XOffSize };
    }

    protected override void OnEnabled()
    {
        selectChilds();
        layout();
    }
}
