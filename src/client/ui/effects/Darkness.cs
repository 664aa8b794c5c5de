using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Covers its rectangle with its colour, but for lights with soft edges: each child that is active is one, as large as
/// its own rectangle. The pointer passes through all of it.
/// </summary>
[ScriptVisible]
public sealed class Darkness : Graphic
{
    /// <summary>The middle of a light is as clear as its core; from there on it fades out.</summary>
    private const float Core = 0.62f;

    // Small enough for the soft edges; where nothing fades, a whole row is one rectangle.
    private const float Step = 8;

    private readonly List<(Vector2 Middle, Vector2 Radius)> _lights = [];
    private readonly List<(Vector2 Middle, Vector2 Radius)> _lightsNow = [];

    protected override void OnCreated() => IsRaycastTarget = false;

    /// <summary>Late, because lights follow what moves.</summary>
    protected override void OnLateFrame(float seconds)
    {
        _lightsNow.Clear();
        foreach (var child in Transform.Children)
        {
            if (!child.IsActive) continue;
            var light = child.Rect;
            var radius = light.Size / 2 * new Vector2(light.LocalScale.X, light.LocalScale.Y);
            _lightsNow.Add((new Vector2(light.LocalPosition.X, light.LocalPosition.Y), radius));
        }

        if (_lightsNow.SequenceEqual(_lights)) return;
        _lights.Clear();
        _lights.AddRange(_lightsNow);
        MarkDirty();
    }

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        var (min, size) = (Rect.LocalMin, Rect.Size);
        var (columns, rows) = ((int)MathF.Ceiling(size.X / Step), (int)MathF.Ceiling(size.Y / Step));
        var (below, above) = (new float[columns + 1], new float[columns + 1]);
        fill(above, row: 0);
        for (var row = 1; row <= rows; row++)
        {
            (below, above) = (above, below);
            fill(above, row);
            for (int from = 0, to = 1; from < columns; from = to++)
            {
                while (to < columns && isEven(from, to) && isEven(to, to + 1)) to++;
                if (below[from] + above[from] + below[to] + above[to] == 0) continue;

                var (topLeft, topRight) = (corner(from, row, above), corner(to, row, above));
                var (bottomLeft, bottomRight) = (corner(from, row - 1, below), corner(to, row - 1, below));
                vertices.AddRange([topLeft, topRight, bottomRight, bottomRight, bottomLeft, topLeft]);
            }
        }

        Vector2 placeOf(int column, int row) => min + Vector2.Min(new Vector2(column, row) * Step, size);

        void fill(float[] line, int row)
        {
            for (var column = 0; column <= columns; column++) line[column] = darkAt(placeOf(column, row));
        }

        bool isEven(int from, int to) => below[from] == below[to] && above[from] == above[to] && below[from] == above[from];

        UiVertex corner(int column, int row, float[] line) =>
            new(new Vector3(placeOf(column, row), 0), Colour.WithAlpha(Colour.A * line[column]), Vector2.Zero);
    }

    /// <summary>1 where no light falls.</summary>
    private float darkAt(Vector2 point)
    {
        var dark = 1f;
        foreach (var (middle, radius) in _lights)
        {
            var distance = ((point - middle) / Vector2.Max(radius, Vector2.One)).Length();
            var faded = Math.Clamp((distance - Core) / (1 - Core), 0, 1);
            dark *= faded * faded * (3 - 2 * faded);
        }

        return dark;
    }
}
