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
    private const int Nothing = -1;

    private readonly Vertex[] _corners = [.. stage.Corners];
    private readonly TriangleTree? _shadows = light.ShadowSoftness > 0 ? new([.. stage.Corners.Select(corner => corner.Position)]) : null;

    /// <param name="samples">Along each side of a pixel: 4 means 16 samples.</param>
    public Picture Draw(int width, int height, int samples = 4)
    {
        var picture = new Picture(width, height);
        var triangles = Project(width * samples, height * samples);
        Parallel.For(0, (height + RowsInBand - 1) / RowsInBand, band =>
        {
            var top = band * RowsInBand;
            var rows = Math.Min(RowsInBand, height - top);
            var seen = FindSeen(triangles, width * samples, top * samples, rows * samples);
            for (var y = 0; y < rows; y++)
                for (var x = 0; x < width; x++)
                    picture[x, top + y] = ColourOf(seen, x, y, top, picture, samples);
        });
        return picture;
    }

    // Mean over the samples. Clear ones count for alpha, not for colour.
    private Vector4 ColourOf(int[] seen, int x, int y, int top, Picture picture, int samples)
    {
        var sum = Vector3.Zero;
        var covered = 0;
        for (var i = 0; i < samples * samples; i++)
        {
            var sampleX = x * samples + i % samples;
            var sampleY = y * samples + i / samples;
            var triangle = seen[sampleY * picture.Width * samples + sampleX];
            if (triangle == Nothing) continue;

            sum += Light(triangle, sampleX, top * samples + sampleY, picture.Width * samples, picture.Height * samples);
            covered++;
        }

        return covered == 0 ? Vector4.Zero : new Vector4(sum / covered, covered / (float)(samples * samples));
    }

    private Vector3 Light(int triangle, int x, int y, int width, int height)
    {
        var (a, b, c) = (_corners[3 * triangle], _corners[3 * triangle + 1], _corners[3 * triangle + 2]);
        var ray = RayThrough(x + 0.5f, y + 0.5f, width, height);
        var share = ShareOfCorners(ray, a.Position, b.Position, c.Position);

        var point = Mix(a.Position, b.Position, c.Position);
        var normal = Vector3.Normalize(Mix(a.Normal, b.Normal, c.Normal));
        var paint = a.Paint with { Colour = Mix(a.Paint.Colour, b.Paint.Colour, c.Paint.Colour) };
        var sun = _shadows == null || IsInSun(point, normal, x, y) ? 1 : 0;
        return Shading.Colour(paint, point, normal, camera.Eye, light, sun);

        Vector3 Mix(Vector3 first, Vector3 second, Vector3 third) => first * share.X + second * share.Y + third * share.Z;
    }

    // One ray a sample, each towards another point of the sun: the mean of a pixel's samples is a soft shadow.
    private bool IsInSun(Vector3 point, Vector3 normal, int x, int y)
    {
        var (sin, cos) = MathF.SinCos(Noise.Grain(x, y, 1) * MathF.Tau);
        var distance = MathF.Sqrt(Noise.Grain(x, y, 2)) * light.ShadowSoftness;
        var side = Vector3.Normalize(Vector3.Cross(light.Sun, Vector3.UnitZ));
        var direction = Vector3.Normalize(light.Sun + distance * (cos * side + sin * Vector3.Cross(light.Sun, side)));
        return !_shadows!.IsBlocked(point + normal * 0.01f, direction, float.MaxValue);
    }

    private Vector3 RayThrough(float x, float y, int width, int height)
    {
        var (right, up, ahead) = camera.Axes;
        return ahead + camera.HalfHeight * (right * (2 * x - width) + up * (height - 2 * y)) / height;
    }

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

    private int[] FindSeen(List<Projected> triangles, int width, int top, int rows)
    {
        var seen = new int[width * rows];
        var depths = new float[width * rows];
        Array.Fill(seen, Nothing);
        foreach (var triangle in triangles)
        {
            var (a, b, c) = (triangle.A, triangle.B, triangle.C);
            var low = Vector3.Min(a, Vector3.Min(b, c));
            var high = Vector3.Max(a, Vector3.Max(b, c));
            var (firstRow, lastRow) = (Math.Max(top, (int)low.Y), Math.Min(top + rows - 1, (int)high.Y));
            var (firstColumn, lastColumn) = (Math.Max(0, (int)low.X), Math.Min(width - 1, (int)high.X));
            if (firstRow > lastRow || firstColumn > lastColumn) continue;

            var area = Area(a, b, c);
            for (var y = firstRow; y <= lastRow; y++)
            {
                for (var x = firstColumn; x <= lastColumn; x++)
                {
                    var sample = new Vector3(x + 0.5f, y + 0.5f, 0);
                    var (shareA, shareB) = (Area(b, c, sample) / area, Area(c, a, sample) / area);
                    var shareC = 1 - shareA - shareB;
                    if (shareA < 0 || shareB < 0 || shareC < 0) continue;

                    var place = (y - top) * width + x;
                    var nearness = a.Z * shareA + b.Z * shareB + c.Z * shareC;
                    if (nearness <= depths[place]) continue;
                    depths[place] = nearness;
                    seen[place] = triangle.Index;
                }
            }
        }

        return seen;
    }

    private List<Projected> Project(int width, int height)
    {
        var (right, up, ahead) = camera.Axes;
        var scale = height / (2 * camera.HalfHeight);
        var triangles = new List<Projected>();
        var polygon = new List<Vector3>();
        for (var i = 0; i < _corners.Length / 3; i++)
        {
            CutBeforeEye(polygon, ToEye(3 * i), ToEye(3 * i + 1), ToEye(3 * i + 2));
            for (var corner = 2; corner < polygon.Count; corner++)
            {
                var triangle = new Projected(i, ToScreen(polygon[0]), ToScreen(polygon[corner - 1]), ToScreen(polygon[corner]));

                // Screen rows run down, so what faces the eye turns clockwise here.
                if (Area(triangle.A, triangle.B, triangle.C) < 0) triangles.Add(triangle);
            }
        }

        return triangles;

        Vector3 ToEye(int corner)
        {
            var offset = _corners[corner].Position - camera.Eye;
            return new Vector3(Vector3.Dot(offset, right), Vector3.Dot(offset, up), Vector3.Dot(offset, ahead));
        }

        Vector3 ToScreen(Vector3 point) =>
            new(width / 2f + point.X / point.Z * scale, height / 2f - point.Y / point.Z * scale, 1 / point.Z);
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

    private static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    /// <summary>A triangle on the screen; z is the inverse of the distance, which changes evenly across it.</summary>
    private readonly record struct Projected(int Index, Vector3 A, Vector3 B, Vector3 C);
}
