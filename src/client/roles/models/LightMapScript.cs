using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Carries the baked light of scenery along with its template; no template of the game uses it.</summary>
public sealed class LightMapScript : Component
{
    public RendererInfo[] J_renderer { get; set; } = [];

    public Texture[] J_Lightmap { get; set; } = [];

    protected override void OnCreated()
    {
        if (J_renderer.Length > 0) BakedLight.Bring(J_Lightmap.Select(colour => new Lightmap(colour)), J_renderer);
    }
}
