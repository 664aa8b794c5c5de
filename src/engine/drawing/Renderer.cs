using System.Numerics;

namespace Orveline.Engine;

/// <summary>Something that cameras see: it has materials and a place in the order of transparent things.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> Running = [];

    private Material[] _materials = [];

    /// <summary>The materials as they are, possibly shared with others. One is drawn after the other.</summary>
    public IReadOnlyList<Material> SharedMaterials
    {
        get => _materials;
        set => _materials = value.ToArray();
    }

    /// <summary>
    /// This renderer's own copies, made when first asked for: changing one changes nothing elsewhere. To
    /// undo a change of look, keep the list and set it again as <see cref="SharedMaterials"/>.
    /// </summary>
    public IReadOnlyList<Material> Materials
    {
        get
        {
            if (Array.Exists(_materials, material => material.Owner != this))
                _materials = Array.ConvertAll(_materials, material => material.Owner == this ? material : material.CopyFor(this));
            return _materials;
        }
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material => Materials.Count > 0 ? Materials[0] : null;

    /// <summary>Among transparent things the higher one is drawn later, whatever the distance.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Which of the scene's <see cref="Lightmaps"/> lies on this renderer; −1 for none.</summary>
    public int LightmapIndex { get; set; } = -1;

    /// <summary>The part of the lightmap that belongs to this renderer: scale in x and y, offset in z and w.</summary>
    public Vector4 LightmapArea { get; set; } = new(1, 1, 0, 0);

    /// <summary>Set while the object hangs below a canvas: the interface draws it then, and no camera.</summary>
    internal bool IsOnCanvas { get; set; }

    protected override void OnEnabled()
    {
        Running.Add(this);
        InterfaceChanges.Add();
    }

    protected override void OnDisabled()
    {
        Running.Remove(this);
        InterfaceChanges.Add();
    }
}
