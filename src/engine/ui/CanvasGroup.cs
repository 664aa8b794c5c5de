namespace Orveline.Engine.UI;

/// <summary>Fades its object with all below it, and decides whether the pointer can use them.</summary>
public sealed class CanvasGroup : Component
{
    private float _alpha = 1;
    private bool _blocksRays = true;
    private bool _ignoresParents;
    private bool _isInteractable = true;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value) return;
            _alpha = value;
            InterfaceChanges.Add();
        }
    }

    /// <summary>Whether the buttons and fields below answer.</summary>
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            if (_isInteractable == value) return;
            _isInteractable = value;
            if (Object == null) return;
            foreach (var control in Object.GetAllInChildren<Selectable>()) control.ShowCurrentState();
        }
    }

    /// <summary>Whether the pointer meets the graphics below, or passes through to what lies under them.</summary>
    public bool BlocksRays
    {
        get => _blocksRays;
        set
        {
            _blocksRays = value;
            InterfaceChanges.Add();
        }
    }

    /// <summary>Whether this group goes by its own settings, whatever the groups above it say.</summary>
    public bool IgnoresParents
    {
        get => _ignoresParents;
        set
        {
            _ignoresParents = value;
            InterfaceChanges.Add();
        }
    }

    /// <summary>Whether all groups on and above an object let it answer.</summary>
    internal static bool LetsInteract(SceneObject at)
    {
        for (var node = at; node != null; node = node.Parent)
        {
            if (node.Get<CanvasGroup>() is not { IsActiveAndEnabled: true } group) continue;
            if (!group.IsInteractable) return false;
            if (group.IgnoresParents) return true;
        }

        return true;
    }

    protected override void OnEnabled() => InterfaceChanges.Add();

    protected override void OnDisabled() => InterfaceChanges.Add();
}
