namespace Orveline.Engine.UI;

/// <summary>
/// Base of the components that change a graphic's mesh. Call <see cref="MarkDirty"/> when a setting changed.
/// </summary>
public abstract class MeshEffect : Component, IMeshEffect
{
    public abstract void ModifyMesh(List<UiVertex> vertices);

    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => MarkDirty();

    /// <summary>Asks the graphic to build its mesh again.</summary>
    protected void MarkDirty()
    {
        if (Object != null) Object.Get<Graphic>()?.MarkDirty();
    }

    /// <summary>Stores a setting and shows it.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkDirty();
    }
}
