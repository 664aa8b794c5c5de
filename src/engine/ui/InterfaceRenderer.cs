using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Draws the interface over the scene. Its triangles are gathered anew only when something changed, and what has
/// rested for a while is there already, in a picture.
/// </summary>
internal static class InterfaceRenderer
{
    private static readonly InterfaceBatches Batches = new();
    private static readonly RestingInterface Resting = new();
    private static readonly Material Usual = new("interface");
    private static readonly Material Light = new("additive");
    private static readonly Material Small = new("interface-small");
    private static int s_session;
    private static int s_drawnVersion = -1;

    internal static void Draw()
    {
        var mayMoreRest = Resting.Review();
        if (mayMoreRest || s_drawnVersion != InterfaceTree.Version || s_session != GraphicsSession.Number)
        {
            (s_drawnVersion, s_session) = (InterfaceTree.Version, GraphicsSession.Number);
            Gather();
        }

        Batches.Draw();
    }

    /// <summary>Finds what is seen of all graphics, and divides it into what rests and what is drawn each time.</summary>
    private static void Gather()
    {
        Batches.Clear();
        Resting.Begin();
        var screen = new ScreenArea(Vector2.Zero, Window.Size);
        var effects = InterfaceTree.Effects;
        var nextEffect = 0;
        for (var i = 0; i < InterfaceTree.Graphics.Count; i++)
        {
            for (; nextEffect < effects.Count && effects[nextEffect].GraphicsBelow <= i; nextEffect++) Add(effects[nextEffect]);
            var graphic = InterfaceTree.Graphics[i];
            var place = graphic.Place;
            var alpha = place.Alpha * graphic.Tint.A;
            if (graphic.ShowsNothing || alpha <= 0 || place.Clip.IsEmpty) continue;

            var toScreen = graphic.SnapsToPixels ? Snap(place.ToScreen, place.Scale) : place.ToScreen;
            var covered = ScreenArea.Around(graphic.Bounds.Min, graphic.Bounds.Max, toScreen).Intersect(screen);
            var seen = covered.Intersect(place.Clip);
            if (seen.IsEmpty) continue;

            // What lies inside its mask anyway can share a batch with what has none.
            ScreenArea? clip = seen == covered ? null : place.Clip;
            var part = new InterfacePart(graphic, graphic.Material ?? (graphic.IsPictureSmall ? Small : Usual), toScreen, alpha, seen, clip);
            Add(part, mayRest: graphic.Material == null);
            // Once more, faintly, onto itself: each colour gets lighter by the same part.
            if (place.Light > 0 && graphic.Material == null) Add(part with { Material = Light, Alpha = alpha * place.Light * PointerLook.MostLight }, mayRest: false);
        }

        for (; nextEffect < effects.Count; nextEffect++) Add(effects[nextEffect]);
        Resting.End();
        Batches.Send();
    }

    private static void Add(in InterfacePart part, bool mayRest)
    {
        if (!Resting.Takes(part, mayRest)) Batches.Add(part);
        else if (Resting.Count == 1) Batches.Add(Resting);
    }

    private static void Add(in DrawnEffect effect)
    {
        Resting.Close();
        Batches.Add(effect);
    }

    /// <summary>Moves an upright graphic to whole pixels, which its mesh was made for.</summary>
    private static Matrix3x2 Snap(Matrix3x2 toScreen, float scale)
    {
        var isUpright = Math.Abs(toScreen.M12) < 1e-4f && Math.Abs(toScreen.M21) < 1e-4f;
        if (!isUpright || Math.Abs(toScreen.M11 - scale) > 1e-3f || Math.Abs(toScreen.M22 - scale) > 1e-3f) return toScreen;
        return toScreen with { M31 = MathF.Round(toScreen.M31), M32 = MathF.Round(toScreen.M32) };
    }
}
