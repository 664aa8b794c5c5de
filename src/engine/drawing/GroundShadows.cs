using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Soft shadows of figures on the ground. Each mesh is drawn once, flattened along the light, for eight
/// facings; from then on a figure's shadow costs a quad or two, which follow its height and tilt.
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

    /// <summary>The shadows drawn last.</summary>
    internal QuadBuffer Quads => _quads;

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
            AddQuads(outline, WorldOf(figure), ground);
            _runs.Add((outline, first, _quads.Count - first));
        }

        _quads.Send();
        Rlgl.DisableDepthTest();
        foreach (var (outline, first, count) in _runs) painter.Draw(_quads, first, count, outline.Material);

        Rlgl.EnableDepthTest();
    }

    /// <summary>Where the figure's stand has it now: clips lift and tilt that.</summary>
    private static Matrix4x4 WorldOf(SkinnedRenderer figure) =>
        figure.Joints.Count == 0 || figure.Mesh!.BindPoses.Count == 0 ? figure.Transform.WorldMatrix
        : figure.Mesh.BindPoses[0] * figure.Joints[0].WorldMatrix;

    private void AddQuads(Outline outline, Matrix4x4 figure, float ground)
    {
        var up = new Vector3(figure.M21, figure.M22, figure.M23);
        if (up.LengthSquared() < 1e-6f) return;

        var forward = Vector3.Transform(new Vector3(figure.M31, figure.M32, figure.M33), ToUpright(Vector3.Normalize(up)));
        var yaw = MathF.Atan2(forward.X, forward.Z);
        var height = MathF.Max(0, figure.M42 - ground);
        var foot = new Vector3(figure.M41, figure.M42 - height + Lift, figure.M43) + outline.Slant * height;

        // The drawn shadow is that of an upright figure. Two of its directions tell where all others go: that in which
        // the figure's height is seen, and the one across.
        var along = Vector3.Normalize(outline.Slant);
        var across = new Vector3(-along.Z, 0, along.X);
        var (alongNow, acrossNow) = (Shadow(up) / outline.Slant.Length(), Shadow(Turned(across)));
        // Tipped towards the light, a figure still darkens the ground with its stand.
        var length = Math.Clamp(alongNow.Length(), acrossNow.Length() / 2, acrossNow.Length() * 2);
        alongNow = length * Vector3.Normalize(alongNow + along * 1e-4f);

        // Halfway between two facings both are seen in part, so that a turning figure's shadow turns smoothly.
        var turn = yaw / MathF.Tau * Facings;
        var lower = MathF.Floor(turn);
        var part = Math.Clamp((turn - lower - 0.25f) * 2, 0, 1);
        AddQuad((int)lower, 1 - part);
        AddQuad((int)lower + 1, part);

        Vector3 Shadow(Vector3 point) => new Vector3(point.X, 0, point.Z) + outline.Slant * point.Y;

        // From an upright figure of the same facing to the present one.
        Vector3 Turned(Vector3 direction) => Vector3.TransformNormal(Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, -yaw)), figure);

        void AddQuad(int facing, float strength)
        {
            if (strength < 0.02f) return;
            facing = (facing + Facings) % Facings;
            var (left, right) = (facing / (float)Facings, (facing + 1f) / Facings);
            var (min, size) = (outline.Areas[facing].Min, outline.Areas[facing].Size);
            var paint = new PackedColour(255, 255, 255, (byte)(255 * strength));
            var places = outline.Dark[facing].Close;
            for (var i = 0; i < places.Length; i += 4)
                _quads.Add(CornerAt(places[i]), CornerAt(places[i + 1]), CornerAt(places[i + 2]), CornerAt(places[i + 3]));

            QuadCorner CornerAt(Vector2 place) =>
                new(At(min.X + size.X * place.X, min.Z + size.Z * place.Y), new Vector2(left + (right - left) * place.X, place.Y), paint);
        }

        Vector3 At(float x, float z) => foot + alongNow * (x * along.X + z * along.Z) + acrossNow * (x * across.X + z * across.Z);
    }

    /// <summary>The shortest turn that sets a tilted figure upright.</summary>
    private static Quaternion ToUpright(Vector3 up)
    {
        var axis = Vector3.Cross(up, Vector3.UnitY);
        var isUpsideDown = up.Y < -0.999f;
        return Quaternion.Normalize(isUpsideDown ? new Quaternion(1, 0, 0, 0) : new Quaternion(axis, 1 + up.Y));
    }

    private Outline Bake(Painter painter, Mesh mesh, Vector3 sun)
    {
        // A little even with the sun straight above, so that the shadow has a direction.
        var slant = new Vector3(-sun.X, 0, -sun.Z) / MathF.Max(sun.Y, 0.2f) + new Vector3(0, 0, 1e-3f);
        var (areas, dark) = (new Bounds[Facings], new PictureOutline[Facings]);

        using var outlines = new RenderPicture(Facings * PointsAcross, PointsAcross);
        outlines.Begin();
        Painter.Clear(Colour.Black);
        var still = new Matrix4x4[Math.Max(1, mesh.BindPoses.Count)];
        for (var facing = 0; facing < Facings; facing++)
        {
            var turned = Matrix4x4.CreateRotationY(facing * MathF.Tau / Facings);
            (areas[facing], dark[facing]) = ShadowArea(mesh, turned, slant);
            painter.Begin(new CameraView(Flatten(areas[facing], slant), Vector3.Zero, Quaternion.Identity));
            Rlgl.Viewport(facing * PointsAcross, 0, PointsAcross, PointsAcross);
            Array.Fill(still, turned);
            painter.Draw(mesh, _white, still, mesh.BindPoses.Count > 0 ? mesh.BentForm : DrawForm.Plain);
        }

        var shadow = Texture.Blank($"shadow of {mesh.Name}", outlines.Width, outlines.Height);
        using var picture = RenderPicture.Onto(shadow.OnCard.Id, shadow.Width, shadow.Height);
        picture.Begin();
        Rlgl.DisableColorBlend();
        _soften.Apply(outlines.Texture, new Vector2(outlines.Width, outlines.Height));
        return new Outline(new Material("unlit") { MainTexture = shadow }, sun, slant, areas, dark);
    }

    /// <summary>The part of the ground that a turned mesh darkens, with room for the soft edge, and where in it there is any shadow.</summary>
    private static (Bounds Area, PictureOutline Dark) ShadowArea(Mesh mesh, Matrix4x4 turned, Vector3 slant)
    {
        var points = mesh.Vertices.Select(vertex =>
        {
            var point = Vector3.Transform(vertex.Position, turned);
            return point + slant * point.Y;
        }).ToList();
        var tight = Bounds.Around(points);
        var edge = tight.Size * SoftEdge;
        var area = new Bounds(tight.Min - edge, tight.Max + edge);

        var reach = new PictureOutline.OutlineReach();
        foreach (var point in points)
        {
            var place = (point - area.Min) / area.Size;
            reach.Add(new Vector2(place.X, place.Z), new Vector2(SoftEdge));
        }

        return (area, reach.ToOutline());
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
    /// <param name="Slant">How far the shadow of a point one unit up lies from the ground below it.</param>
    /// <param name="Dark">The part of each area that isn't clear.</param>
    private sealed record Outline(Material Material, Vector3 Sun, Vector3 Slant, Bounds[] Areas, PictureOutline[] Dark)
    {
        private readonly int _session = GraphicsSession.Number;

        internal bool IsFor(Vector3 sun) => _session == GraphicsSession.Number && Vector3.DistanceSquared(sun, Sun) < 1e-4f;
    }
}
