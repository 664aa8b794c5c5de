using System.Numerics;

namespace Orveline.Engine;

/// <summary>Something that cameras see: it has materials and a place in the order of transparent things.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> Running = [];

    private Material[] _materials = [];
    private bool _areOwn;

    /// <summary>The materials as they are, possibly shared with others. One is drawn after the other.</summary>
    public IReadOnlyList<Material> SharedMaterials
    {
        get => _materials;
        set => (_materials, _areOwn) = (value.ToArray(), false);
    }

    /// <summary>
    /// This renderer's own copies, made when first asked for: changing one changes nothing elsewhere.
    /// Keep the list and set it again to undo a change of look.
    /// </summary>
    public IReadOnlyList<Material> Materials
    {
        get
        {
            if (_areOwn) return _materials;
            _areOwn = true;
            return _materials = Array.ConvertAll(_materials, static material => material.CopyForOneRenderer());
        }

        set => (_materials, _areOwn) = (value.ToArray(), true);
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get => Materials.Count > 0 ? Materials[0] : null;
        set => Materials = value == null ? [] : [value];
    }

    /// <summary>Among transparent things the higher one is drawn later, whatever the distance.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Which of the scene's <see cref="Lightmaps"/> lies on this renderer; −1 for none.</summary>
    public int LightmapIndex { get; set; } = -1;

    /// <summary>The part of the lightmap that belongs to this renderer: scale in x and y, offset in z and w.</summary>
    public Vector4 LightmapArea { get; set; } = new(1, 1, 0, 0);

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);
}
