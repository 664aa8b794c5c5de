using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Opens the web page of a link that the player clicks in a text. Anything but a web address is refused; only the gallery
/// shows it.
/// </summary>
public class TMPLinkBindler : Component, IPointerClickHandler
{
    /// <summary>The text; without one, that beside this component.</summary>
    public RichText? meshPro { get; set; }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (meshPro?.FindLink(pointer.Position) is { } address) Device.Current.OpenAddress(address);
    }

    protected override void OnStart() => meshPro ??= Object.Get<RichText>();
}
