using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Tells how far the ball around its object reaches, and where the object hangs; no template of the game uses it.</summary>
public sealed class ColliderInput : Component
{
    public string path { get; set; } = "";

    public float radius => Object.Get<SphereCollider>()?.Radius ?? 0;

    /// <summary>All names from the top down, each after a "/".</summary>
    public string getPath() => "/" + Object.Path;

    public void removeComponent() => Object.Get<ModelRenderer>()?.Destroy();

    protected override void OnDestroyed() => Object.Get<SphereCollider>()?.Destroy();
}
