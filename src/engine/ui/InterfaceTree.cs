using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Knows which graphics are visible, in the order in which they are drawn. The list is made anew only
/// when something changed, and serves the drawing and the pointer alike.
/// </summary>
internal static class InterfaceTree
{
    private static readonly List<SortedPart> Parts = [];
    private static readonly List<Graphic> DrawnGraphics = [];
    private static readonly List<DrawnEffect> DrawnEffects = [];
    private static Vector2 s_screen;
    private static int s_changesSeen = -1;

    /// <summary>Goes up with each change, so that the renderer knows when it can show the last picture again.</summary>
    internal static int Version => InterfaceChanges.Count + Atlas.Generation;

    /// <summary>All visible graphics, the lowest first.</summary>
    internal static IReadOnlyList<Graphic> Graphics => DrawnGraphics;

    /// <summary>Particles, models and lines among the graphics, in the same order.</summary>
    internal static IReadOnlyList<DrawnEffect> Effects => DrawnEffects;

    /// <summary>Once a frame, after all components: lays out what changed and builds the meshes.</summary>
    internal static void Step(float seconds)
    {
        Refresh();

        // A picture that finds no room in the atlas moves those of the meshes made before it: they are made again.
        const int mostPasses = 4;
        for (var (pass, atlas) = (0, -1); pass < mostPasses && atlas != Atlas.Generation; pass++)
        {
            atlas = Atlas.Generation;
            RebuildMeshes();
        }
    }

    private static void RebuildMeshes()
    {
        foreach (var graphic in DrawnGraphics)
        {
            try
            {
                graphic.RebuildIfNeeded();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, graphic.ToString());
            }
        }
    }

    /// <summary>Brings sizes, places and the list of graphics up to date; does nothing when they are.</summary>
    internal static void Refresh()
    {
        foreach (var canvas in Canvas.Running)
        {
            if (canvas.IsRoot) canvas.FitToScreen();
        }

        if (s_changesSeen == InterfaceChanges.Count) return;
        s_screen = Window.Size;
        LayoutQueue.Run();
        Collect();
        s_changesSeen = InterfaceChanges.Count;
    }

    private static void Collect()
    {
        Parts.Clear();
        DrawnGraphics.Clear();
        foreach (var effect in DrawnEffects) effect.Renderer.IsOnCanvas = false;
        DrawnEffects.Clear();
        foreach (var canvas in Canvas.Running)
        {
            if (!canvas.IsRoot) continue;
            var part = StartPart(canvas);
            var above = new Surroundings(canvas, canvas.ScreenMatrix, canvas.ScaleFactor, 1, new ScreenArea(Vector2.Zero, s_screen), true, 0);
            Visit(canvas.Object, above, part);
        }

        // Stable: canvases of the same order stay as they lie in the scene.
        foreach (var part in Parts.OrderBy(static part => part.Order))
        {
            foreach (var effect in part.Effects) DrawnEffects.Add(effect with { GraphicsBelow = DrawnGraphics.Count + effect.GraphicsBelow });
            DrawnGraphics.AddRange(part.Graphics);
        }
    }

    private static SortedPart StartPart(Canvas canvas)
    {
        var part = new SortedPart(canvas.SortingOrder, [], []);
        Parts.Add(part);
        return part;
    }

    private static void Visit(SceneObject node, in Surroundings above, SortedPart part)
    {
        if (!node.IsActive) return;

        var here = PointerLook.LightOf(node) is > 0 and var light ? above with { Light = light } : above;
        RectMask? mask = null;
        Graphic? graphic = null;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsActiveAndEnabled) continue;
            switch (components[i])
            {
                case Graphic found:
                    graphic = found;
                    break;
                case Renderer effect:
                    effect.IsOnCanvas = true;
                    part.Effects.Add(new DrawnEffect(effect, above.Canvas, part.Graphics.Count));
                    break;
                case RectMask found:
                    mask = found;
                    break;
                case CanvasGroup group:
                    here = group.IgnoresParents
                        ? here with { Alpha = group.Alpha, BlocksRays = group.BlocksRays }
                        : here with { Alpha = here.Alpha * group.Alpha, BlocksRays = here.BlocksRays && group.BlocksRays };
                    break;
                case Canvas { OverridesSorting: true } canvas when canvas != above.Canvas:
                    part = StartPart(canvas);
                    break;
            }
        }

        if ((graphic != null || mask != null) && node.Transform is RectTransform rect)
        {
            var toScreen = Flatten(rect.WorldMatrix * above.WorldToScreen);
            if (graphic != null)
            {
                graphic.Place = new GraphicPlace(here.Canvas, toScreen, here.Scale, here.Alpha, here.Clip, here.BlocksRays, here.Light);
                part.Graphics.Add(graphic);
            }

            if (mask != null)
            {
                var min = rect.LocalMin;
                here = here with { Clip = here.Clip.Intersect(ScreenArea.Around(min, min + rect.Size, toScreen)) };
            }
        }

        for (var i = 0; i < node.Transform.ChildCount; i++) Visit(node.Transform.GetChild(i).Object, here, part);
    }

    private static Matrix3x2 Flatten(in Matrix4x4 matrix) =>
        new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42);

    /// <summary>What the objects above a node decide for it.</summary>
    private readonly record struct Surroundings(
        Canvas Canvas, Matrix4x4 WorldToScreen, float Scale, float Alpha, ScreenArea Clip, bool BlocksRays, float Light);

    /// <summary>Graphics that lie at one height: those of a canvas with its own sorting order.</summary>
    private sealed record SortedPart(int Order, List<Graphic> Graphics, List<DrawnEffect> Effects);
}

/// <summary>Something of the scene that hangs below a canvas.</summary>
/// <param name="GraphicsBelow">How many graphics are drawn before it.</param>
internal readonly record struct DrawnEffect(Renderer Renderer, Canvas Canvas, int GraphicsBelow);
