namespace Orveline.Engine.UI;

/// <summary>Toggles of which one at a time is on, like tabs.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether a click on the toggle that is on switches it off.</summary>
    public bool MayAllBeOff { get; set; }

    internal void Add(Toggle toggle)
    {
        _toggles.Add(toggle);
        if (toggle.IsOn) SwitchOffOthers(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void SwitchOffOthers(Toggle active)
    {
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle != active) toggle.IsOn = false;
        }
    }
}
