using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Which part of a template's baked light lies on one of its renderers.</summary>
public sealed class RendererInfo
{
    public Renderer? renderer { get; set; }

    /// <summary>Among the lightmaps of this template.</summary>
    public int lightmapIndex { get; set; }

    /// <summary>Scale in x and y, offset in z and w.</summary>
    public Vector4 lightmapOffsetScale { get; set; } = new(1, 1, 0, 0);
}

/// <summary>Brings the baked light of a template into the scene that it is put into.</summary>
internal static class BakedLight
{
    public static void Bring(IEnumerable<Lightmap> lightmaps, IEnumerable<RendererInfo> places)
    {
        var before = Lightmaps.All.Count;
        Lightmaps.All = [.. Lightmaps.All, .. lightmaps];
        foreach (var place in places)
        {
            if (!place.renderer.Exists()) continue;
            place.renderer.LightmapIndex = before + place.lightmapIndex;
            place.renderer.LightmapArea = place.lightmapOffsetScale;
        }
    }
}
