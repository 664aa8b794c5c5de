using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A cell on which somebody walks, or can't. Shows how far it is from a cell that was asked about.</summary>
public sealed class NavigateGrid : TestGrid
{
    private static readonly Colour[] _colours =
        [Colour.White, new(0, 0, 1), new(1, 0, 0), new(0.3f, 0.3f, 0.3f), new(0.1f, 0.6f, 0.1f), Colour.Black];

    public enum GType
    {
        NONE = 0,
        SELF = 1,
        TARGET = 2,
        OBSTACLE = 3,

        /// <summary>Where the own cell is going.</summary>
        ATTACK = 4,
        HURT = 5,
    }

    public Text? xyDeltaText { get; set; }

    public Text? xyCountTest { get; set; }

    public GType type { get; private set; }

    public int x { get; private set; }

    public int y { get; private set; }

    public int dx { get; private set; }

    public int dy { get; private set; }

    public int distance { get; private set; }

    public bool isObstacle => type == GType.OBSTACLE;

    public void setPosition(int x, int y)
    {
        (this.x, this.y) = (x, y);
        showPosition(x, y);
    }

    public override void reset()
    {
        setType(GType.NONE);
        setDetal(0, 0);
    }

    /// <summary>Puts an obstacle here, or takes it away.</summary>
    public void setObstacle()
    {
        setType(isObstacle ? GType.NONE : GType.OBSTACLE);
        setDetal(0, 0);
    }

    /// <summary>So far from another cell.</summary>
    public void setDetal(int x, int y)
    {
        (dx, dy, distance) = (x, y, x + y);
        show(xyDeltaText, $"{dx},{dy}");
        show(xyCountTest, distance);
        xyDeltaText?.Object.SetActive(distance != 0);
        xyCountTest?.Object.SetActive(distance != 0);
    }

    public void setSelf() => setType(GType.SELF);

    public void setTarget() => setType(GType.TARGET);

    public void setAttack() => setType(GType.ATTACK);

    public void hurt() => setType(GType.HURT);

    private void setType(GType type)
    {
        this.type = type;
        setColor(_colours[(int)type]);
    }
}
