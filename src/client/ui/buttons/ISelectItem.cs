using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One of several things of which the player chooses one.</summary>
public interface ISelectItem
{
    bool select { get; set; }

    /// <summary>Whatever belongs to the item.</summary>
    object? data { get; set; }

    SceneObject rootObject { get; }
}
