using System.Numerics;

namespace Orveline.Engine;

/// <summary>A half-line through the world. The direction has length 1.</summary>
public readonly record struct Ray
{
    public Ray(Vector3 origin, Vector3 direction) => (Origin, Direction) = (origin, Vector3.Normalize(direction));

    public Vector3 Origin { get; }

    public Vector3 Direction { get; }

    public Vector3 At(float distance) => Origin + Direction * distance;
}
