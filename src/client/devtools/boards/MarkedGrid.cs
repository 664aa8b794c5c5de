/*
 * Marks go through setType, which stores the type and sets its colour together so that both stay
 * in step, while setting the number or position also refreshes what the cell shows.
 */
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A cell that the developer marks as the own one or as a target, and that a server may answer with.</summary>
public abstract class MarkedGrid : TestGrid
{
    /// <summary>
    /// Indexed by the value of GType, so the order must match: TARGET is 2 and takes the third
    /// colour. A new type needs an entry here.
    /// </summary>
    private static readonly Colour[] _colours = [Colour.White, new(0.6f, 0.9f, 1), new(0.96f, 0.77f, 1), new(1, 0, 0)];

    private uint _id;

    public enum GType
    {
        NONE = 0,
        SELF = 1,
        TARGET = 2,
        HURT = 3,
    }

    public Text? idText { get; set; }

    public GType type { get; private set; }

    public int col { get; private set; }

    public int row { get; private set; }

    /// <summary>1 to 64.</summary>
    public uint id
    {
        get => _id;
        set
        {
            _id = value;
            show(idText, value);
        }
    }

    public void setPosition(int x, int y)
    {
        (col, row) = (x, y);
        showPosition(x, y);
    }

    public override void reset() => setType(GType.NONE);

    public void setSelf() => setType(GType.SELF);

    public virtual void setTarget() => setType(GType.TARGET);

    public virtual void usetTarget()
    {
        // A cell marked SELF or HURT keeps its mark.
        if (type == GType.TARGET) reset();
    }

    public void hurt() => setType(GType.HURT);

    private void setType(GType type)
    {
        this.type = type;
        setColor(_colours[(int)type]);
    }
}
