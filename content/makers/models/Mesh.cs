using System.Numerics;
using Orveline.Content.Models.Heroes;

namespace Orveline.Content.Models;

/// <summary>A corner of a mesh. It follows exactly one joint; scenery has no joints and keeps the first.</summary>
public record struct Vertex(Vector3 Position, Vector3 Normal, Paint Paint, Joint Joint);

/// <summary>Triangles, counter-clockwise seen from outside: three indices into the vertices each.</summary>
public sealed record Mesh(Vertex[] Vertices, int[] Indices)
{
    public int TriangleCount => Indices.Length / 3;

    /// <summary>The same, looking the other way.</summary>
    public Mesh TurnedAround()
    {
        var turn = new Vector3(-1, 1, -1);
        return this with { Vertices = Array.ConvertAll(Vertices, v => v with { Position = v.Position * turn, Normal = v.Normal * turn }) };
    }
}
