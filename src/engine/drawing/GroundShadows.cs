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
        var position = figure.Position;
        position.Y = MathF.Min(position.Y, ground) + Lift;
        position += outline.Middle * scale;

        // Between two facings both are seen in part, so that a turning figure's shadow turns smoothly.
        var lower = MathF.Floor(turn);
        var part = turn - lower;
        AddQuad((int)lower, 1 - part);
        AddQuad((int)lower + 1, part);

        void AddQuad(int facing, float strength)
        {
            if (strength < 0.02f) return;
            var left = (facing + Facings) % Facings / (float)Facings;
            var right = left + 1f / Facings;
            var reach = outline.Reach * scale;
            var paint = new PackedColour(255, 255, 255, (byte)(255 * strength));
            _quads.Add(
                new QuadCorner(position + new Vector3(-reach, 0, -reach), new Vector2(left, 0), paint),
                new QuadCorner(position + new Vector3(-reach, 0, reach), new Vector2(left, 1), paint),
                new QuadCorner(position + new Vector3(reach, 0, reach), new Vector2(right, 1), paint),
                new QuadCorner(position + new Vector3(reach, 0, -reach), new Vector2(right, 0), paint));
        }
    }

    private Outline Bake(Painter painter, Mesh mesh, Vector3 sun)
    {
        // How far the shadow of a point one unit up lies from the point below it.
        var slant = new Vector3(-sun.X, 0, -sun.Z) / MathF.Max(sun.Y, 0.2f);
        var (height, width) = (mesh.Bounds.Max.Y, new Vector2(mesh.Bounds.Size.X, mesh.Bounds.Size.Z).Length() / 2);
        var middle = slant * height / 2;
        var reach = (width + slant.Length() * height / 2) * 1.15f;

        using var outlines = new RenderPicture(Facings * PointsAcross, PointsAcross);
        outlines.Begin();
        Painter.Clear(Colour.Black);
        // Straight down, with x to the right and z up in the picture.
        var flatten = new Matrix4x4(
            1 / reach, 0, 0, 0,
            slant.X / reach, slant.Z / reach, 0, 0,
            0, 1 / reach, 0, 0,
            -middle.X / reach, -middle.Z / reach, 0, 1);
        painter.Begin(new CameraView(flatten, Vector3.Zero, Quaternion.Identity));
        var still = new Matrix4x4[Math.Max(1, mesh.BindPoses.Count)];
        for (var facing = 0; facing < Facings; facing++)
        {
            Rlgl.Viewport(facing * PointsAcross, 0, PointsAcross, PointsAcross);
            Array.Fill(still, Matrix4x4.CreateRotationY(facing * MathF.Tau / Facings));
            painter.Draw(mesh, _white, still, mesh.BindPoses.Count > 0 ? DrawForm.Bends : DrawForm.Plain);
        }

        var shadow = new Texture($"shadow of {mesh.Name}", outlines.Width, outlines.Height, new byte[outlines.Width * outlines.Height * 4]);
        using var picture = RenderPicture.Onto(shadow);
        picture.Begin();
        Rlgl.DisableColorBlend();
        _soften.Apply(outlines.Texture, new Vector2(outlines.Width, outlines.Height));
        return new Outline(new Material("unlit") { MainTexture = shadow }, sun, middle, reach);
    }

    /// <summary>Eight soft shadows side by side, and where they lie about the figure's foot.</summary>
    private sealed record Outline(Material Material, Vector3 Sun, Vector3 Middle, float Reach)
    {
        private readonly int _session = Window.Session;

        internal bool IsFor(Vector3 sun) => _session == Window.Session && Vector3.DistanceSquared(sun, Sun) < 1e-4f;
    }
}
