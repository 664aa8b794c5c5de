using System.Numerics;
using Orveline.Content.Models.Heroes;

namespace Orveline.Content.Models;

/// <summary>
/// Collects the triangles of a model. The place, paint and joint set last hold for all that is added after them;
/// <see cref="Shapes"/> has the shapes. Models face +z with y up, and one unit is one cell of the board.
/// </summary>
/// <param name="detail">How finely round shapes are divided: 1 for the board, more for pictures.</param>
public sealed class MeshBuilder(float detail = 1)
{
    private const int LeastSegments = 5;

    private readonly List<Vertex> _vertices = [];
    private readonly List<int> _indices = [];
    private Matrix4x4 _place = Matrix4x4.Identity;
    private Paint _paint;
    private Joint _joint;

    public Mesh Build() => new([.. _vertices], [.. _indices]);

    /// <summary>Where the next shapes stand. Angles are radians: bow leans forward, turn looks to +x, lean tips to −x.</summary>
    public MeshBuilder At(double x, double y, double z, double bow = 0, double turn = 0, double lean = 0)
    {
        _place = Matrix4x4.CreateRotationX((float)bow)
            * Matrix4x4.CreateRotationZ((float)lean)
            * Matrix4x4.CreateRotationY((float)turn)
            * Matrix4x4.CreateTranslation((float)x, (float)y, (float)z);
        return this;
    }

    public MeshBuilder Paint(Paint paint)
    {
        _paint = paint;
        return this;
    }

    /// <summary>The joint that the next shapes move with.</summary>
    public MeshBuilder On(Joint joint)
    {
        _joint = joint;
        return this;
    }

    /// <summary>Whether a player looks at the model from so near that each corner shows.</summary>
    internal bool IsFine => detail >= 2;

    /// <summary>Whether the next shape looks round although it has few corners.</summary>
    internal bool IsRound => IsFine && _paint.Surface != Surface.Metal;

    internal int Segments(int count) => Math.Max(LeastSegments, (int)MathF.Round(count * detail));

    /// <summary>Points between two given ones of a smooth outline.</summary>
    internal int Steps(int count) => count == 1 ? 1 : Math.Max(1, (int)MathF.Round(count * MathF.Max(1, detail)));

    /// <summary>Adds a net of rows and columns of squares over the points that <paramref name="pointAt"/> gives.</summary>
    internal void AddGrid(int rows, int columns, Func<int, int, (Vector3 Position, Vector3 Normal)> pointAt)
    {
        var first = _vertices.Count;
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var (position, normal) = pointAt(row, column);
                AddVertex(position, normal);
            }
        }

        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var corner = first + row * (columns + 1) + column;
                var above = corner + columns + 1;
                AddTriangle(corner, above, corner + 1);
                AddTriangle(corner + 1, above, above + 1);
            }
        }
    }

    internal int AddVertex(Vector3 position, Vector3 normal)
    {
        position = Vector3.Transform(position, _place);
        normal = Vector3.Normalize(Vector3.TransformNormal(normal, _place));
        _vertices.Add(new Vertex(position, normal, _paint, _joint));
        return _vertices.Count - 1;
    }

    /// <summary>Adds a triangle in any order of corners: its normals tell which side is outside. Empty ones are left out.</summary>
    internal void AddTriangle(int a, int b, int c)
    {
        var across = Vector3.Cross(
            _vertices[b].Position - _vertices[a].Position,
            _vertices[c].Position - _vertices[a].Position);
        if (across.Length() < 1e-7f) return;

        var outside = _vertices[a].Normal + _vertices[b].Normal + _vertices[c].Normal;
        _indices.AddRange(Vector3.Dot(across, outside) > 0 ? [a, b, c] : [a, c, b]);
    }
}
