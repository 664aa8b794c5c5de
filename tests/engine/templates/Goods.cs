/*
 * Supplies the component and the nested data object that the template tests fill from JSON and
 * copy; they keep what they are given, so that a test can read it back.
 */
using System.Numerics;

namespace Orveline.Engine.Tests.Templates;

public enum Quality
{
    Plain,
    Rare,
}

/// <summary>A component with a member of each kind that a template can set.</summary>
public sealed class Goods : Component
{
    public float price;
    /// <summary>
    /// Private, and open to templates through its attribute; tests read it by StoredValue.
    /// </summary>
    [Stored] private int _stored = 1;

    public int Number { get; set; }

    public byte Small { get; set; }

    public string Label { get; set; } = "";

    public bool IsOpen { get; set; }

    public Quality Quality { get; set; }

    public Colour Tint { get; set; }

    public Vector3 Place { get; set; }

    public int[] Counts { get; set; } = [];

    public Template? Bag { get; set; }

    public SceneObject? Item { get; set; }

    public Goods? Other { get; set; }

    public List<SceneObject>? All { get; set; }

    public Offer? Offer { get; set; }

    public Action? Pressed { get; set; }

    /// <summary>
    /// Caught in the created step, it shows whether members were set before that step ran.
    /// </summary>
    public string LabelWhenCreated { get; private set; } = "";

    public int StoredValue => _stored;

    protected override void OnCreated() => LabelWhenCreated = Label;
}

public sealed class Offer
{
    public string Name { get; set; } = "";

    /// <summary>
    /// A node reference inside a plain object, one level below the component.
    /// </summary>
    public SceneObject? Node { get; set; }
}
