using System.Numerics;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>
/// Draws a stage to a picture without a window or a graphics card. Each pixel is the mean of a square of samples; each
/// sample finds its triangle with a depth buffer and is lit by itself. What no model covers stays clear.
/// </summary>
public sealed class Renderer(Stage stage, Camera camera, Light light)
{
    private const float Near = 0.1f;
    private const int RowsInBand = 8;

    private readonly (Vector3 Right, Vector3 Up, Vector3 Ahead) _axes = camera.Axes;
    private readonly float _halfHeight = camera.HalfHeight;
    private readonly Vertex[] _corners = [.. stage.Corners];
    private readonly SoftShadows? _shadows = light.ShadowSoftness > 0
        ? new([.. stage.Corners.Select(corner => corner.Position)], light.Sun, light.ShadowSoftness)
        : null;

    /// <param name="samples">Along each side of a pixel: 4 means 16 samples.</param>
    public Picture Draw(int width, int height, int samples = 4)
    {
        var picture = new Picture(width, height);
        var grid = new Grid(width * samples, height * samples, samples);
        var triangles = Project(grid);
        Parallel.For(0, (height + RowsInBand - 1) / RowsInBand, band =>
        {
            var top = band * RowsInBand;
            var rows = Math.Min(RowsInBand, height - top);
            var nearest = new NearestTriangles(grid.Width, top * samples, rows * samples);
            foreach (var triangle in triangles)
                nearest.Add(triangle.Index, triangle.A, triangle.B, triangle.C);

            for (var y = 0; y < rows; y++)
                for (var x = 0; x < width; x++)
                    picture[x, top + y] = ColourOf(x, top + y, grid, nearest.Triangles[(y * samples * grid.Width)..]);
        });
        return picture;
    }

    // The mean over the samples. Clear ones count for alpha, not for colour.
    private Vector4 ColourOf(int x, int y, Grid grid, ReadOnlySpan<int> triangles)
    {
        var sum = Vector3.Zero;
        var covered = 0;
        var samples = grid.Samples * grid.Samples;
        for (var i = 0; i < samples; i++)
        {
            var column = x * grid.Samples + i % grid.Samples;
            var row = i / grid.Samples;
            var triangle = triangles[row * grid.Width + column];
            if (triangle == NearestTriangles.None) continue;

            sum += Light(triangle, RayThrough(column, y * grid.Samples + row, grid), i, samples);
            covered++;
        }

        return covered == 0 ? Vector4.Zero : new Vector4(sum / covered, covered / (float)samples);
    }

    private Vector3 Light(int triangle, Vector3 ray, int sample, int ofSamples)
    {
        ref readonly var a = ref _corners[3 * triangle];
        ref readonly var b = ref _corners[3 * triangle + 1];
        ref readonly var c = ref _corners[3 * triangle + 2];
        var share = ShareOfCorners(ray, a.Position, b.Position, c.Position);

        var point = Mix(a.Position, b.Position, c.Position);
        var normal = Vector3.Normalize(Mix(a.Normal, b.Normal, c.Normal));
        var paint = a.Paint with { Colour = Mix(a.Paint.Colour, b.Paint.Colour, c.Paint.Colour) };
        if (paint.Surface.IsFigure()) return Shading.Figure(paint, normal, Vector3.Normalize(camera.Eye - point), light.Sun);

        var (sun, sky) = _shadows?.At(point, normal, sample, ofSamples) ?? (1, 1);
        return Shading.Scenery(paint, point, normal, Vector3.Normalize(camera.Eye - point), light, sun, sky);

        Vector3 Mix(Vector3 first, Vector3 second, Vector3 third) => first * share.X + second * share.Y + third * share.Z;
    }

    private Vector3 RayThrough(int column, int row, Grid grid) =>
        _axes.Ahead + _halfHeight / grid.Height * (_axes.Right * (2 * column + 1 - grid.Width) + _axes.Up * (grid.Height - 2 * row - 1));

    // How much each corner counts where the ray from the eye meets the triangle's plane.
    private Vector3 ShareOfCorners(Vector3 ray, Vector3 a, Vector3 b, Vector3 c)
    {
        var across = Vector3.Cross(ray, c - a);
        var determinant = Vector3.Dot(b - a, across);
        if (determinant == 0) return new Vector3(1, 0, 0);

        var second = Vector3.Dot(camera.Eye - a, across) / determinant;
        var third = Vector3.Dot(ray, Vector3.Cross(camera.Eye - a, b - a)) / determinant;

        // A sample at a slanting edge can lie a little outside.
        (second, third) = (Math.Clamp(second, 0, 1), Math.Clamp(third, 0, 1));
        return new Vector3(MathF.Max(0, 1 - second - third), second, third);
    }

    private List<Projected> Project(Grid grid)
    {
        var scale = grid.Height / (2 * _halfHeight);
        var triangles = new List<Projected>();
        var polygon = new List<Vector3>();
        for (var i = 0; i < _corners.Length / 3; i++)
        {
            CutBeforeEye(polygon, ToEye(3 * i), ToEye(3 * i + 1), ToEye(3 * i + 2));
            for (var corner = 2; corner < polygon.Count; corner++)
            {
                var triangle = new Projected(i, ToScreen(polygon[0]), ToScreen(polygon[corner - 1]), ToScreen(polygon[corner]));

                // Anticlockwise from outside: the others show their back.
                if (NearestTriangles.Area(triangle.A, triangle.B, triangle.C) < 0) triangles.Add(triangle);
            }
        }

        return triangles;

        Vector3 ToEye(int corner)
        {
            var offset = _corners[corner].Position - camera.Eye;
            return new Vector3(Vector3.Dot(offset, _axes.Right), Vector3.Dot(offset, _axes.Up), Vector3.Dot(offset, _axes.Ahead));
        }

        Vector3 ToScreen(Vector3 point) =>
            new(grid.Width / 2f + point.X / point.Z * scale, grid.Height / 2f - point.Y / point.Z * scale, 1 / point.Z);
    }

    // What lies beside or behind the eye can't be projected: keeps the part in front of it, with up to four corners.
    private static void CutBeforeEye(List<Vector3> polygon, Vector3 a, Vector3 b, Vector3 c)
    {
        polygon.Clear();
        foreach (var (from, to) in new[] { (a, b), (b, c), (c, a) })
        {
            if (from.Z >= Near) polygon.Add(from);
            if (from.Z >= Near != to.Z >= Near) polygon.Add(Vector3.Lerp(from, to, (Near - from.Z) / (to.Z - from.Z)));
        }
    }

    /// <summary>All samples of the picture, and how many stand along each side of a pixel.</summary>
    private readonly record struct Grid(int Width, int Height, int Samples);

    /// <summary>A triangle on the screen; z is the inverse of the distance, which changes evenly across it.</summary>
    private readonly record struct Projected(int Index, Vector3 A, Vector3 B, Vector3 C);
}
