using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Carries the baked light of a model along with its template; no template of the game uses it.</summary>
public sealed class ModelLightmapData : Component
{
    public RendererInfo[] m_RendererInfo { get; set; } = [];

    public Texture[] m_LightmapsColor { get; set; } = [];

    /// <summary>Where the light comes from: one for each of the colours.</summary>
    public Texture[] _lightmapsDir { get; set; } = [];

    protected override void OnCreated()
    {
        if (m_RendererInfo.Length > 0)
            BakedLight.Bring(m_LightmapsColor.Select((colour, i) => new Lightmap(colour, _lightmapsDir.ElementAtOrDefault(i))), m_RendererInfo);

        // Materials may have come with a package whose shaders are older.
        foreach (var root in Scenes.Roots) FixShader.setShaders(root);
    }
}
