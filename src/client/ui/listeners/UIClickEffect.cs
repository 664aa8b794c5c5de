namespace Orveline.Client;

/// <summary>Shows a small effect wherever the player presses.</summary>
public class UIClickEffect
{
    public void removeEvent()
    {
    }
}
