namespace Orveline.Engine.UI;

/// <summary>
/// A component that changes the mesh of the graphic on its object, each time that the graphic builds it.
/// Several effects on one object come in the order of the components.
/// </summary>
public interface IMeshEffect
{
    /// <summary>
    /// Three vertices make a triangle. The graphics of the engine build quads: six vertices each, corners
    /// 0, 1, 2, 2, 3, 0, where 0 is top left, 1 top right, 2 bottom right and 3 bottom left.
    /// </summary>
    void ModifyMesh(List<UiVertex> vertices);
}
