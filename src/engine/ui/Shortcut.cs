namespace Orveline.Engine.UI;

/// <summary>A key that presses its control as a click does, as long as the control can be reached and nobody is writing.</summary>
public sealed class Shortcut : Component
{
    public Key Key { get; set; }

    protected override void OnFrame(float seconds)
    {
        if (Input.WentDown(Key) && EventSystem.Selected?.Get<InputField>() == null && KeyControl.CanBePointedAt(Object)) KeyControl.Submit(Object);
    }
}
