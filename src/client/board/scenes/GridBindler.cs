using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One cell of a board, of its bench, or of the bid stage.</summary>
public sealed class GridBindler : Component
{
    // The second child, where there is one.
    private const int EffectChild = 1;

    /// <summary>Counts from 1 on boards, from 0 on the bid stage.</summary>
    public int index { get; set; }

    public Material? material { get; set; }

    /// <summary>Server id of the role that stands here; 0 for none.</summary>
    public uint roleId { get; set; }

    public bool hasRole => roleId != 0;

    /// <summary>Column, as the board is seen now.</summary>
    public int posX { get; set; }

    /// <summary>Row, as the board is seen now.</summary>
    public int posY { get; set; }

    public void reset()
    {
        roleId = 0;
    }

    public void resetColor() => material?.SetColour("_Color", new Colour(0, 0, 0, 0));

    internal void cancelEffect()
    {
        if (Transform.ChildCount > EffectChild) Transform.GetChild(EffectChild).Object.SetActive(false);
    }
}
