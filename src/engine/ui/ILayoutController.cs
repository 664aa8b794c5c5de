namespace Orveline.Engine.UI;

/// <summary>Sets sizes and places of its own rectangle or of its children.</summary>
internal interface ILayoutController
{
    /// <summary>Widths come first for the whole tree: the height of a text depends on them.</summary>
    void Arrange(LayoutAxis axis);
}

internal enum LayoutAxis
{
    Horizontal,
    Vertical,
}
