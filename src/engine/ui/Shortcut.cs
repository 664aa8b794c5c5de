namespace Orveline.Engine.UI;

/// <summary>Keys that press their control as a click does, as long as the control can be reached and nobody is writing.</summary>
public sealed class Shortcut : Component
{
    public IReadOnlyList<Key> Keys { get; set; } = [];

    protected override void OnFrame(float seconds)
    {
        if (WentDown() && EventSystem.Selected?.Get<InputField>() == null && KeyControl.CanBePointedAt(Object)) KeyControl.Submit(Object);
    }

    private bool WentDown()
    {
        for (var i = 0; i < Keys.Count; i++)
        {
            if (Input.WentDown(Keys[i])) return true;
        }

        return false;
    }
}
