using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>The shell of a scene around the server link: keeps the bus going. What its button does is still to be written.</summary>
public sealed class ConnectServerTest : Component
{
    public SceneObject? button { get; set; }

    protected override void OnStart() => UIEventListener.Get(button)!.onClick = onClick;

    protected override void OnFrame(float seconds) => GameFacade.instance.update();

    private void onClick(SceneObject clicked)
    {
    }
}
