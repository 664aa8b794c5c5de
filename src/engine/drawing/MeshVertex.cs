using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>One corner of a mesh, as it lies in the graphics card's memory.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>Colour as seen on a screen; alpha says how glossy the surface is.</summary>
    public PackedColour Paint;

    /// <summary>Up to four joints that move this corner, and how much each does: 255 in all.</summary>
    public FourBytes Joints;
    public FourBytes Weights;

    public Vector2 TexturePoint;
}

public readonly record struct FourBytes(byte A, byte B, byte C, byte D);
