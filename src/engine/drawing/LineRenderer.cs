using System.Numerics;

namespace Orveline.Engine;

/// <summary>A ribbon through any number of points, always turned to the camera.</summary>
public sealed class LineRenderer : Renderer
{
    /// <summary>Change it freely: the line is built anew each frame.</summary>
    public List<Vector3> Points { get; } = [];

    /// <summary>Whether the points lie in the object's space and move along with it.</summary>
    public bool IsLocal { get; set; }

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    /// <summary>From the first point to the last.</summary>
    public Gradient? Colours { get; set; }

    /// <summary>Length of line that one picture of the texture covers; 0 stretches one over the whole line.</summary>
    public float TextureLength { get; set; }
}
