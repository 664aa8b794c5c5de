using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One of the hall's buttons: it tells the scripts which panel the player wants.</summary>
public sealed class HallButton : GameButton
{
    [Stored]
    private uint _panelId { get; set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIEventListener.Get(Object)!.onClick = onClick;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UIEventListener.RemoveEventListener(Object);
    }

    private void onClick(SceneObject go)
    {
        GameFacade.instance.dispatch(UIManagerEvent.MAIN_PANEL_BUTTON_CLICK, _panelId, toLua: true);
    }
}
