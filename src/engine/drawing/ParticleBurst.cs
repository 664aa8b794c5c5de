namespace Orveline.Engine;

/// <summary>So many particles at once, so many seconds after the start of each round.</summary>
public readonly record struct ParticleBurst(float Seconds, int Count);
