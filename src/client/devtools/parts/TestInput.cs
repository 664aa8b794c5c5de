using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Logs which of two objects was clicked.</summary>
public sealed class TestInput : Component
{
    public SceneObject? btn { get; set; }

    public SceneObject? btn8 { get; set; }

    protected override void OnStart()
    {
        foreach (var button in new[] { btn, btn8 }) UIEventListener.Get(button)!.onClick = clicked => Log.Info($"onclick:{clicked.Name}");
    }
}
