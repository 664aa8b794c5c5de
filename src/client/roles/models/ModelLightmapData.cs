using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Brings the baked light of a template into the scene: its lightmaps, and which part of them lies on which renderer.</summary>
public sealed class ModelLightmapData : Component
{
    public RendererInfo[] m_RendererInfo { get; set; } = [];

    public Texture[] m_LightmapsColor { get; set; } = [];

    /// <summary>Where the light comes from: one for each of the colours.</summary>
    public Texture[] _lightmapsDir { get; set; } = [];

    protected override void OnCreated()
    {
        if (m_RendererInfo.Length > 0) addLightmaps();
        findShadersAgain();
    }

    private void addLightmaps()
    {
        var before = Lightmaps.All.Count;
        var added = m_LightmapsColor.Select((colour, i) => new Lightmap(colour, _lightmapsDir.ElementAtOrDefault(i)));
        Lightmaps.All = [.. Lightmaps.All, .. added];

        foreach (var info in m_RendererInfo)
        {
            if (!info.renderer.Exists()) continue;
            info.renderer.LightmapIndex = before + info.lightmapIndex;
            info.renderer.LightmapArea = info.lightmapOffsetScale;
        }
    }

    /// <summary>Materials may have come with a package whose shaders have been replaced since.</summary>
    private static void findShadersAgain()
    {
        foreach (var renderer in Scenes.Roots.SelectMany(root => root.GetAllInChildren<Renderer>()))
        {
            if (renderer is not (ModelRenderer or SkinnedRenderer)) continue;
            foreach (var material in renderer.SharedMaterials) material.Shader = Shader.Find(material.Shader.Name);
        }
    }

    public sealed class RendererInfo
    {
        public Renderer? renderer { get; set; }

        /// <summary>Among the lightmaps of this template.</summary>
        public int lightmapIndex { get; set; }

        public Vector4 lightmapOffsetScale { get; set; } = new(1, 1, 0, 0);
    }
}
