/*
 * Draws the running renderers that a camera sees into a picture. Draw sorts them into four lists,
 * prepares shadow outlines and scenery, then begins the picture and lays down background, shadows,
 * solid and transparent things in that order. Lists, quads and joint matrices are reused, so each
 * drawing overwrites what the last one left. The changed squares are carried over instead, and
 * tell the next Draw where the old picture shows more than scenery. DrawOver shares the sorting by
 * distance and the last two steps, for things handed to it.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>Draws one camera's picture: scenery, the figures' shadows, solid things, then transparent ones.</summary>
internal sealed class CameraPicture : IDisposable
{
    // Enough work for the driver's threads, and soon enough.
    private const int MeshesAtOnce = 10;

    /// <summary>
    /// Shared by all camera pictures, so an outline baked for one serves the others. Its quads are
    /// those drawn last, so Draw must read them before another picture is drawn.
    /// </summary>
    private static readonly GroundShadows Shadows = new();

    private readonly List<ModelRenderer> _scenery = [];
    private readonly List<SkinnedRenderer> _shadowed = [];
    private readonly List<SeenRenderer> _solid = [];
    private readonly List<SeenRenderer> _transparent = [];
    private readonly QuadBuffer _quads = new();
    /// <summary>
    /// Overwritten by each call of FindJoints, so the span that gives must be used up before the
    /// next call.
    /// </summary>
    private readonly Matrix4x4[] _joints = new Matrix4x4[Mesh.MostJoints];
    private SceneryPicture? _sceneryPicture;

    // Where the picture drawn last shows more than the scenery.
    private readonly PictureSquares _changed = new();

    /// <summary>Where the picture drawn last has edges to soften.</summary>
    internal PictureSquares Smoothed { get; } = new();

    internal void Draw(Painter painter, Camera camera, RenderPicture picture, bool isMirrored)
    {
        var size = new Vector2(picture.Width, picture.Height);
        var view = camera.ViewOf(size);
        if (isMirrored) view = view with { ViewProjection = view.ViewProjection * Matrix4x4.CreateScale(1, -1, 1) };
        Sort(camera, view);

        // Baking outlines leaves the picture being drawn into, so this must come before
        // picture.Begin.
        Shadows.Prepare(painter, _shadowed);
        if (_scenery.Count > 0)
        {
            _sceneryPicture ??= new SceneryPicture();
            _sceneryPicture.Prepare(painter, view, size, camera.Background, _scenery);
        }

        // Taken now because the end of this method overwrites it.
        var shownBefore = picture.Background;
        picture.Begin();
        painter.Begin(view, isMirrored: isMirrored);
        var background = Clear(painter, camera, shownBefore);
        painter.Begin(view, isMirrored: isMirrored);
        Shadows.Draw(painter, _shadowed);
        DriverQueue.Start();
        DrawSolid(painter);
        DrawTransparent(painter);

        // Emptied only now: until Clear has run, the squares still describe the picture before
        // this one, and DrawFinished needs them. From here they gather this picture's edges,
        // shadows, particles and lines.
        _changed.Clear();
        _changed.Add(Smoothed);
        _changed.Add(view.ViewProjection, Shadows.Quads);
        _changed.Add(view.ViewProjection, _quads);
        picture.Background = background;
    }

    public void Dispose()
    {
        _sceneryPicture?.Dispose();
        _quads.Unload();
    }

    /// <summary>Wipes what was there, and puts the scenery behind all that follows. Gives the finished picture of it, if there is one.</summary>
    private SceneryShot? Clear(Painter painter, Camera camera, SceneryShot? shownBefore)
    {
        // Draw makes the scenery picture whenever this list isn't empty, and the uses below rely
        // on that.
        var hasScenery = _scenery.Count > 0;
        // A finished picture of the scenery covers everything, which only the lowest camera may do. A clear background covers nothing.
        var isCovered = hasScenery && _sceneryPicture!.IsFinished && camera.ClearFlags == ClearFlags.Colour && camera.Background.A == 1;
        // Colour is wiped only where no finished scenery will cover it. If it will, or if the
        // flags ask for something other than colour, depth alone is wiped. ClearFlags.Nothing
        // leaves both.
        if (camera.ClearFlags == ClearFlags.Colour && !isCovered) Painter.Clear(camera.Background);
        else if (camera.ClearFlags != ClearFlags.Nothing) Painter.ClearDepth();

        if (isCovered) return _sceneryPicture!.DrawFinished(shownBefore, _changed);
        if (hasScenery) _sceneryPicture!.DrawLive(painter, _scenery);
        if (hasScenery && _sceneryPicture!.IsLit) Smoothed.AddAll();
        return null;
    }

    /// <summary>Draws a few things over the present picture, whatever lies there already.</summary>
    internal void DrawOver(Painter painter, in CameraView view, IEnumerable<Renderer> renderers)
    {
        // Nothing is tested against the view here, and the scenery, the shadowed figures and the
        // squares stay as Draw left them.
        _solid.Clear();
        _transparent.Clear();
        foreach (var renderer in renderers) AddByKind(renderer, view);
        SortByDistance();

        painter.Begin(view);
        // With the old depth in place, nearer things already in the picture would hide these.
        Painter.ClearDepth();
        DrawSolid(painter);
        DrawTransparent(painter);
    }

    /// <summary>Puts what the camera sees into the lists.</summary>
    private void Sort(Camera camera, in CameraView view)
    {
        _scenery.Clear();
        _shadowed.Clear();
        _solid.Clear();
        _transparent.Clear();
        Smoothed.Clear();
        foreach (var renderer in Renderer.Running)
        {
            if (!camera.Sees(renderer.Object.Layer) || renderer.IsOnCanvas) continue;
            // Kept without a look at the view, because a single visible part keeps the whole
            // scenery; AnyInView settles that after the loop. A scenery part without a mesh falls
            // through and draws nothing.
            if (renderer is ModelRenderer { IsScenery: true, Mesh: not null } part)
            {
                _scenery.Add(part);
                continue;
            }

            if (MeshOf(renderer) is { } mesh)
            {
                // Clips reach beyond the mesh at rest, and shadows beyond both.
                if (!IsInView(view, renderer.Transform, mesh, reach: 2)) continue;
                AddSquares(view, renderer, mesh);
                // Only figures with a mesh get here, which GroundShadows counts on. The figure
                // itself still goes into one of the lists below.
                if (renderer is SkinnedRenderer { CastsShadow: true } figure) _shadowed.Add(figure);
            }

            AddByKind(renderer, view);
        }

        // A figure's portrait, far from the scenery, stays clear around the figure.
        if (!AnyInView(_scenery, view)) _scenery.Clear();
        SortByDistance();
    }

    private static bool AnyInView(List<ModelRenderer> scenery, in CameraView view)
    {
        foreach (var part in scenery)
        {
            if (IsInView(view, part.Transform, part.Mesh!, reach: 1)) return true;
        }

        return false;
    }

    private void AddByKind(Renderer renderer, in CameraView view)
    {
        // The square keeps the same order as the distance and saves a root.
        var seen = new SeenRenderer(renderer, Vector3.DistanceSquared(renderer.Transform.Position, view.Eye));
        if (IsTransparent(renderer)) _transparent.Add(seen);
        else _solid.Add(seen);
    }

    private void SortByDistance()
    {
        // The nearest first: what it hides needs no paint.
        _solid.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        // Lower sorting orders come first, and within one order the farthest, so that nearer
        // things blend over it. Orders 0, 0, 1 with squared distances 4, 9, 25 are drawn as 9, 4,
        // 25.
        _transparent.Sort(static (a, b) => a.Renderer.SortingOrder != b.Renderer.SortingOrder
            ? a.Renderer.SortingOrder.CompareTo(b.Renderer.SortingOrder)
            : b.Distance.CompareTo(a.Distance));
    }

    private static Mesh? MeshOf(Renderer renderer) => (renderer as ModelRenderer)?.Mesh ?? (renderer as SkinnedRenderer)?.Mesh;

    private static bool IsTransparent(Renderer renderer)
    {
        // Without a mesh it is drawn as quads, if at all. With one, a single material that doesn't
        // blend makes the whole renderer solid, since a renderer goes into one list only.
        if (MeshOf(renderer) == null) return true;
        foreach (var material in renderer.SharedMaterials)
        {
            if (material.Shader.Text.Blending == Blending.None) return false;
        }

        return true;
    }

    /// <param name="reach">How far the mesh may show, in its own radius.</param>
    private static bool IsInView(in CameraView view, Transform place, Mesh mesh, float reach)
    {
        var scale = place.WorldScale;
        // A negative scale mirrors but doesn't shrink, so signs are dropped. Scale (1, -3, 2),
        // radius 0.5 and reach 2 give a ball of 0.5 * 3 * 2 = 3.
        var largest = MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
        return view.Sees(place.ToWorldPoint(mesh.Bounds.Center), mesh.Bounds.Radius * largest * reach);
    }

    private void DrawSolid(Painter painter)
    {
        for (var i = 0; i < _solid.Count; i++)
        {
            DrawMesh(painter, _solid[i].Renderer);
            // True after the tenth, twentieth and so on: i = 9, 19.
            if (i % MeshesAtOnce == MeshesAtOnce - 1) DriverQueue.Start();
        }
    }

    private void DrawMesh(Painter painter, Renderer renderer)
    {
        if (MeshOf(renderer) is not { } mesh) return;

        var joints = FindJoints(renderer, mesh, out var form);
        foreach (var material in renderer.SharedMaterials) painter.Draw(mesh, material, joints, form);
    }

    /// <summary>Where the joints take the mesh, or its object if it has none.</summary>
    private ReadOnlySpan<Matrix4x4> FindJoints(Renderer renderer, Mesh mesh, out DrawForm form)
    {
        var joints = (renderer as SkinnedRenderer)?.Joints ?? [];
        // Joints and bind poses are paired by index, and a surplus on either side is ignored: 20
        // joints with 18 poses give 18 matrices. Each takes a corner from the mesh at rest into
        // its joint's space, then into the world. Without pairs the object's own matrix fills the
        // first place, so the span is never empty.
        var count = Math.Min(joints.Count, mesh.BindPoses.Count);
        for (var i = 0; i < count; i++) _joints[i] = mesh.BindPoses[i] * joints[i].WorldMatrix;
        if (count == 0) _joints[0] = renderer.Transform.WorldMatrix;

        form = count > 0 ? mesh.BentForm : DrawForm.Plain;
        return _joints.AsSpan(0, Math.Max(1, count));
    }

    private void AddSquares(in CameraView view, Renderer renderer, Mesh mesh)
    {
        var joints = FindJoints(renderer, mesh, out var form);
        if (form == DrawForm.Plain)
        {
            Smoothed.Add(joints[0] * view.ViewProjection, mesh.Bounds.Grow(Mesh.OutlineReach));
            return;
        }

        // One box for each joint follows the pose, where the box of the mesh at rest would not.
        // Joints without a box add nothing.
        for (var i = 0; i < joints.Length; i++)
        {
            if (mesh.PartBounds[i] is { } part) Smoothed.Add(joints[i] * view.ViewProjection, part);
        }
    }

    private void DrawTransparent(Painter painter)
    {
        _quads.Clear();
        for (var i = 0; i < _transparent.Count; i++)
        {
            // All quads are gathered before the one Send, so each item remembers its stretch. Five
            // particle quads and then three line quads give (0, 5) and (5, 3).
            var first = _quads.Count;
            if (_transparent[i].Renderer is ParticleSystem particles) ParticleQuads.Add(particles, painter.View, _quads);
            else if (_transparent[i].Renderer is LineRenderer line) LineQuads.Add(line, painter.View, _quads);
            _transparent[i] = _transparent[i] with { FirstQuad = first, QuadCount = _quads.Count - first };
        }

        _quads.Send();
        foreach (var item in _transparent)
        {
            // Either a mesh, or particles or a line with nothing to show, for which DrawMesh
            // returns at once.
            if (item.QuadCount == 0)
            {
                DrawMesh(painter, item.Renderer);
                continue;
            }

            foreach (var material in MaterialsOf(item.Renderer)) painter.Draw(_quads, item.FirstQuad, item.QuadCount, material);
        }
    }

    private static IReadOnlyList<Material> MaterialsOf(Renderer renderer)
    {
        if (renderer.SharedMaterials.Count > 0) return renderer.SharedMaterials;
        return renderer is ParticleSystem ? ParticleQuads.UsualMaterials : LineQuads.UsualMaterials;
    }

    private readonly record struct SeenRenderer(Renderer Renderer, float Distance, int FirstQuad = 0, int QuadCount = 0);
}
