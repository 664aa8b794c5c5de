namespace Orveline.Engine.UI;

/// <summary>Shows what lies below its object only inside its own rectangle.</summary>
public sealed class RectMask : Component
{
    protected override void OnEnabled() => InterfaceTree.MarkChanged();

    protected override void OnDisabled() => InterfaceTree.MarkChanged();
}
