namespace Orveline.Engine.UI;

/// <summary>Shows what lies below its object only inside its own rectangle.</summary>
public sealed class RectMask : Component
{
    protected override void OnEnabled() => InterfaceChanges.Add();

    protected override void OnDisabled() => InterfaceChanges.Add();
}
