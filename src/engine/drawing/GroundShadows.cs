using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Soft shadows of figures on the ground. Each mesh is drawn once, flattened along the light, for eight
/// facings; from then on a figure's shadow costs one quad.
/// </summary>
internal sealed class GroundShadows
{
    private const int Facings = 8;
    private const int PointsAcross = 96;

    // Part of the shadow's size on each side.
    private const float SoftEdge = 0.06f;

    // Just above the ground, where the scenery has drawn depth.
    private const float Lift = 0.004f;

    private readonly ConditionalWeakTable<Mesh, Outline> _outlines = [];
    private readonly Material _white = new("silhouette");
    private readonly PictureFilter _soften = new("shadow");
    private readonly QuadBuffer _quads = new();
    private readonly List<(Outline Outline, int First, int Count)> _runs = [];

    /// <summary>Draws outlines that are still missing. It leaves the picture being drawn into.</summary>
    internal void Prepare(Painter painter, IEnumerable<SkinnedRenderer> figures)
    {
        var sun = Sunlight.Current.TowardsSun;
        foreach (var figure in figures)
        {
            if (_outlines.TryGetValue(figure.Mesh!, out var known) && known.IsFor(sun)) continue;
            _outlines.AddOrUpdate(figure.Mesh!, Bake(painter, figure.Mesh!, sun));
        }
    }

    internal void Draw(Painter painter, IEnumerable<SkinnedRenderer> figures)
    {
        _quads.Clear();
        _runs.Clear();
        var ground = Sunlight.Current.GroundHeight;
        foreach (var figure in figures)
        {
            if (!_outlines.TryGetValue(figure.Mesh!, out var outline)) continue;
            var first = _quads.Count;
            AddQuads(outline, figure.Transform, ground);
            _runs.Add((outline, first, _quads.Count - first));
        }

        _quads.Send();
        Rlgl.DisableDepthTest();
        foreach (var (outline, first, count) in _runs) painter.Draw(_quads, first, count, outline.Material);

        Rlgl.EnableDepthTest();
    }

    private void AddQuads(Outline outline, Transform figure, float ground)
    {
        var scale = MathF.Abs(figure.WorldScale.X);
        var forward = figure.Forward;
        var turn = MathF.Atan2(forward.X, forward.Z) / MathF.Tau * Facings;
        var foot = figure.Position;
        foot.Y = MathF.Min(foot.Y, ground) + Lift;

        // Between two facings both are seen in part, so that a turning figure's shadow turns smoothly.
        var lower = MathF.Floor(turn);
        var part = turn - lower;
        AddQuad((int)lower, 1 - part);
        AddQuad((int)lower + 1, part);

        void AddQuad(int facing, float strength)
        {
            if (strength < 0.02f) return;
            facing = (facing + Facings) % Facings;
            var (left, right) = (facing / (float)Facings, (facing + 1f) / Facings);
            var (min, max) = (outline.Areas[facing].Min * scale, outline.Areas[facing].Max * scale);
            var paint = new PackedColour(255, 255, 255, (byte)(255 * strength));
            _quads.Add(
                new QuadCorner(foot + new Vector3(min.X, 0, min.Z), new Vector2(left, 0), paint),
                new QuadCorner(foot + new Vector3(min.X, 0, max.Z), new Vector2(left, 1), paint),
                new QuadCorner(foot + new Vector3(max.X, 0, max.Z), new Vector2(right, 1), paint),
                new QuadCorner(foot + new Vector3(max.X, 0, min.Z), new Vector2(right, 0), paint));
        }
    }

    private Outline Bake(Painter painter, Mesh mesh, Vector3 sun)
    {
        // How far the shadow of a point one unit up lies from the point below it.
        var slant = new Vector3(-sun.X, 0, -sun.Z) / MathF.Max(sun.Y, 0.2f);
        var areas = new Bounds[Facings];

        using var outlines = new RenderPicture(Facings * PointsAcross, PointsAcross);
        outlines.Begin();
        Painter.Clear(Colour.Black);
        var still = new Matrix4x4[Math.Max(1, mesh.BindPoses.Count)];
        for (var facing = 0; facing < Facings; facing++)
        {
            var turned = Matrix4x4.CreateRotationY(facing * MathF.Tau / Facings);
            areas[facing] = ShadowArea(mesh, turned, slant);
            painter.Begin(new CameraView(Flatten(areas[facing], slant), Vector3.Zero, Quaternion.Identity));
            Rlgl.Viewport(facing * PointsAcross, 0, PointsAcross, PointsAcross);
            Array.Fill(still, turned);
            painter.Draw(mesh, _white, still, mesh.BindPoses.Count > 0 ? mesh.BentForm : DrawForm.Plain);
        }

        var shadow = new Texture($"shadow of {mesh.Name}", outlines.Width, outlines.Height, new byte[outlines.Width * outlines.Height * 4]);
        using var picture = RenderPicture.Onto(shadow.OnCard.Id, shadow.Width, shadow.Height);
        picture.Begin();
        Rlgl.DisableColorBlend();
        _soften.Apply(outlines.Texture, new Vector2(outlines.Width, outlines.Height));
        return new Outline(new Material("unlit") { MainTexture = shadow }, sun, areas);
    }

    /// <summary>The part of the ground that a turned mesh darkens, with room for the soft edge.</summary>
    private static Bounds ShadowArea(Mesh mesh, Matrix4x4 turned, Vector3 slant)
    {
        var area = Bounds.Around(mesh.Vertices.Select(vertex =>
        {
            var point = Vector3.Transform(vertex.Position, turned);
            return point + slant * point.Y;
        }));
        var edge = area.Size * SoftEdge;
        return new Bounds(area.Min - edge, area.Max + edge);
    }

    /// <summary>Straight down onto an area of the ground, with x to the right and z up in the picture.</summary>
    private static Matrix4x4 Flatten(Bounds area, Vector3 slant)
    {
        var (width, height) = (area.Size.X / 2, area.Size.Z / 2);
        return new Matrix4x4(
            1 / width, 0, 0, 0,
            slant.X / width, slant.Z / height, 0, 0,
            0, 1 / height, 0, 0,
            -area.Center.X / width, -area.Center.Z / height, 0, 1);
    }

    /// <summary>Eight soft shadows side by side, and where they lie about the figure's foot.</summary>
    private sealed record Outline(Material Material, Vector3 Sun, Bounds[] Areas)
    {
        private readonly int _session = Window.Session;

        internal bool IsFor(Vector3 sun) => _session == Window.Session && Vector3.DistanceSquared(sun, Sun) < 1e-4f;
    }
}
