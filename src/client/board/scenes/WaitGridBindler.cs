using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A place that knows who waits on it; the benches of the boards have a <see cref="GridBindler"/> instead.</summary>
public sealed class WaitGridBindler : Component
{
    public uint index { get; set; }

    /// <summary>Column.</summary>
    public int gx { get; set; }

    /// <summary>Row.</summary>
    public int gy { get; set; }

    public Vector2 Pos { get; set; }

    public float x => Pos.X;

    public float y => Pos.Y;

    /// <summary>Who waits here; 0 for nobody.</summary>
    public long roleId { get; set; }

    public bool isIn => roleId != 0;

    public void reset()
    {
        roleId = 0;
    }
}
