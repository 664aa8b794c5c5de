using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>What one far light reaches: how near to it the models come, in a square around the middle of the board.</summary>
internal sealed class ShadowMap
{
    /// <summary>The side of the square, in cells. What lies beyond it is lit.</summary>
    private const float Width = 18;

    private readonly int _side;
    private readonly Matrix4x4 _view;
    private readonly float[] _nearness;

    public ShadowMap(ReadOnlySpan<Vector3> corners, Vector3 towardsLight, int side)
    {
        _side = side;
        _view = Matrix4x4.CreateLookAt(towardsLight * Width, Vector3.Zero, Vector3.UnitX)
            * Matrix4x4.CreateScale(side / Width, -side / Width, 1)
            * Matrix4x4.CreateTranslation(side / 2f, side / 2f, 2 * Width);

        var nearest = new NearestTriangles(side, 0, side);
        for (var i = 0; i < corners.Length; i += 3)
            nearest.Add(i, ToLight(corners[i]), ToLight(corners[i + 1]), ToLight(corners[i + 2]));
        _nearness = nearest.Nearness;
    }

    public bool Reaches(Vector3 point, Vector3 normal)
    {
        // Lifted by the width of a few points of the map: otherwise a surface would lie in its own shadow.
        var place = ToLight(point + normal * (1.5f * Width / _side));
        var (x, y) = ((int)place.X, (int)place.Y);
        return x < 0 || y < 0 || x >= _side || y >= _side || place.Z >= _nearness[y * _side + x];
    }

    private Vector3 ToLight(Vector3 point) => Vector3.Transform(point, _view);
}
