namespace Orveline.Engine.UI;

/// <summary>What the pointer does to the scene behind the interface; the cursor shows it.</summary>
public enum SceneGrip
{
    None,

    /// <summary>Something that can be taken lies under the pointer.</summary>
    CanTake,

    /// <summary>The pointer carries something.</summary>
    Holds,
}
