using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A cell that counts how often it was hit, and shows its place in the orders of client and server.</summary>
public sealed class SortGrid : MarkedGrid
{
    public Text? aTimes { get; set; }

    public Text? client { get; set; }

    public Text? server { get; set; }

    public int attackTimes { get; private set; }

    public override void reset()
    {
        base.reset();
        show(client, "c:");
        show(server, "s:");
        updateAttackTimes(-attackTimes);
    }

    /// <summary>A target is hit once more.</summary>
    public override void setTarget()
    {
        if (type == GType.TARGET) updateAttackTimes(1);
        base.setTarget();
    }

    /// <summary>A target was hit once less; without a hit left it is none any more.</summary>
    public override void usetTarget()
    {
        if (type != GType.TARGET) return;
        updateAttackTimes(-1);
        if (attackTimes == 0) reset();
    }

    public void updateAttackTimes(int change)
    {
        attackTimes = Math.Max(0, attackTimes + change);
        show(aTimes, attackTimes);
    }

    public void setClientIndex(int index) => show(client, $"c:{index}");

    public void setServerIndex(int index) => show(server, $"s:{index}");
}
