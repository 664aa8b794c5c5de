using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Something that the pointer meets: a graphic of the interface or an object of the scene behind it.</summary>
/// <param name="Canvas">None for an object of the scene.</param>
/// <param name="Point">Where it was met, in the world.</param>
/// <param name="Distance">From the camera; 0 for the interface.</param>
public readonly record struct PointerHit(SceneObject Object, Canvas? Canvas, Vector3 Point, float Distance);
