using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>The models of a picture, posed, coloured and put in their places.</summary>
public sealed class Stage
{
    /// <summary>The colours of the own and the enemy side, and of one to three stars.</summary>
    public static readonly Vector3 OwnSide = Paint.FromHex(0x3A78DC);
    public static readonly Vector3 EnemySide = Paint.FromHex(0xDB3D34);
    public static readonly Vector3[] Stars = [Paint.FromHex(0xC07A48), Paint.FromHex(0xDDE6F2), Paint.FromHex(0xFFCB3C)];

    private readonly List<Vertex> _corners = [];

    /// <summary>Three for each triangle.</summary>
    internal IReadOnlyList<Vertex> Corners => _corners;

    /// <summary>Adds scenery, as it stands.</summary>
    public Stage Add(Mesh mesh) => Add(mesh, [], Matrix4x4.Identity, Vector3.One, Vector3.One);

    /// <param name="pose">A matrix for each joint; none for a model that doesn't move.</param>
    public Stage Add(Mesh mesh, Matrix4x4[] pose, Matrix4x4 place, Vector3 side, Vector3 star)
    {
        var matrices = pose.Length == 0 ? [place] : Array.ConvertAll(pose, joint => joint * place);
        var vertices = Array.ConvertAll(mesh.Vertices, vertex =>
        {
            var matrix = matrices[pose.Length == 0 ? 0 : (int)vertex.Joint];
            var tint = vertex.Paint.Surface switch { Surface.Team => side, Surface.Rim => star, _ => Vector3.One };
            return vertex with
            {
                Position = Vector3.Transform(vertex.Position, matrix),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix)),
                Paint = vertex.Paint with { Colour = vertex.Paint.Colour * tint },
            };
        });
        _corners.AddRange(mesh.Indices.Select(index => vertices[index]));
        return this;
    }
}
