using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine.UI;

/// <summary>
/// Base of everything that is drawn on a canvas. An heir builds its mesh in <see cref="BuildMesh"/>,
/// which is called before the next drawing after <see cref="MarkDirty"/>, and when the size of the
/// rectangle or the scale of the canvas changes; moving and fading need no new mesh.
/// </summary>
public abstract class Graphic : Component
{
    private readonly List<UiVertex> _vertices = [];
    private Colour _colour = Colour.White;
    private Colour _tint = Colour.White;
    private Material? _material;
    private (Vector2 Min, Vector2 Size) _builtRect;
    private float _builtScale;
    private int _builtAtlas;
    private bool _isDirty = true;
    private GraphicPlace _place;

    /// <summary>
    /// Raised when the mesh is built and not yet drawn, after all mesh effects. The vertices may be
    /// changed in place.
    /// </summary>
    public event Action<List<UiVertex>>? GeometryBuilt;

    public Colour Colour
    {
        get => _colour;
        set => Set(ref _colour, value);
    }

    /// <summary>Multiplies the colour without a new mesh: for fades, and for the states of buttons.</summary>
    public Colour Tint
    {
        get => _tint;
        set
        {
            if (_tint == value) return;
            _tint = value;
            NoteChange();
        }
    }

    /// <summary>Draws this graphic in another way than usual: with the shader "Custom/UI-Gray", for example.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            _material = value;
            NoteChange();
        }
    }

    /// <summary>Whether the pointer meets this graphic or passes through it.</summary>
    public bool IsRaycastTarget { get; set; } = true;

    public RectTransform Rect => Object.Rect;

    /// <summary>The canvas that draws this graphic.</summary>
    public Canvas? Canvas => Object.GetInParents<Canvas>();

    /// <summary>The picture that the mesh shows; none for plain colour.</summary>
    public virtual Texture? Texture => null;

    internal GraphicPlace Place
    {
        get => _place;
        set
        {
            if (_place == value) return;
            _place = value;
            LastChange = InterfaceTree.Version;
        }
    }

    /// <summary>When it last began to look different, as <see cref="InterfaceTree.Version"/> was then.</summary>
    internal int LastChange { get; set; }

    /// <summary>Whether it looks the same as long as nobody changes it here.</summary>
    internal virtual bool MayRest => true;

    /// <summary>Whether the picture is drawn at less than half its size. Found while the mesh is built.</summary>
    internal bool IsPictureSmall { get; private protected set; }

    /// <summary>Whether the mesh was made for whole pixels and must not lie between them.</summary>
    internal virtual bool SnapsToPixels => false;

    internal ReadOnlySpan<UiVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>Lower left and upper right corner of the mesh, in the graphic's own units.</summary>
    internal (Vector2 Min, Vector2 Max) Bounds { get; private set; }

    /// <summary>Whether it is clear all over, and only there for the pointer.</summary>
    internal bool ShowsNothing { get; private set; }

    /// <summary>Builds the mesh again before the next drawing.</summary>
    public void MarkDirty()
    {
        _isDirty = true;
        InterfaceChanges.Add();
    }

    /// <summary>The same, when the content may have another size now: the layout around it follows.</summary>
    protected void MarkContentDirty()
    {
        MarkDirty();
        if (Object != null) LayoutQueue.Add(Rect);
    }

    /// <summary>Whether the pointer meets the graphic at a point in its own units.</summary>
    public virtual bool Contains(Vector2 localPoint) => Rect.ContainsLocal(localPoint);

    /// <summary>Adds the vertices of the mesh; see <see cref="IMeshEffect"/> for their order.</summary>
    protected abstract void BuildMesh(List<UiVertex> vertices);

    protected override void OnEnabled() => InterfaceChanges.Add();

    protected override void OnDisabled() => InterfaceChanges.Add();

    /// <summary>Stores a setting that the mesh depends on.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDirty();
    }

    internal void RebuildIfNeeded()
    {
        var rect = (Rect.LocalMin, Rect.Size);
        var scale = Place.Scale;
        if (!_isDirty && rect == _builtRect && scale == _builtScale && Atlas.Generation == _builtAtlas) return;
        (_isDirty, _builtRect, _builtScale, _builtAtlas) = (false, rect, scale, Atlas.Generation);

        LastChange = InterfaceTree.Version;
        _vertices.Clear();
        BuildMesh(_vertices);
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is IMeshEffect effect && Object.Components[i].IsActiveAndEnabled) effect.ModifyMesh(_vertices);
        }

        GeometryBuilt?.Invoke(_vertices);
        Bounds = Measure(Vertices);
        ShowsNothing = !_vertices.Exists(static vertex => vertex.Colour.A > 0);
    }

    private void NoteChange()
    {
        InterfaceChanges.Add();
        LastChange = InterfaceTree.Version;
    }

    private static (Vector2 Min, Vector2 Max) Measure(ReadOnlySpan<UiVertex> vertices)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly var vertex in vertices)
        {
            var at = new Vector2(vertex.Position.X, vertex.Position.Y);
            min = Vector2.Min(min, at);
            max = Vector2.Max(max, at);
        }

        return (min, max);
    }
}
