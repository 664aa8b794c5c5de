namespace Orveline.Engine.UI;

/// <summary>
/// Shows what the pointer can do where it is: what can be pressed gets a little lighter, and the cursor
/// becomes a hand, or a bar over text fields.
/// </summary>
internal static class PointerLook
{
    /// <summary>How much lighter than usual a thing gets.</summary>
    internal const float MostLight = 0.09f;

    private const float LightenSeconds = 0.08f;
    private const float DarkenSeconds = 0.12f;

    // From 0 to 1; what isn't here has none.
    private static readonly Dictionary<SceneObject, float> Lights = [];

    internal static float LightOf(SceneObject target) => Lights.Count == 0 ? 0 : Lights.GetValueOrDefault(target);

    internal static void Show(PointerEvent pointer, float seconds)
    {
        var target = FindPressable(pointer.Pointed);
        var isField = target?.Get<InputField>() != null;
        var scene = EventSystem.SceneGrip;
        var holds = pointer.IsDragging || scene == SceneGrip.Holds;
        var canTake = target != null || scene == SceneGrip.CanTake && !pointer.Pointed.Exists();
        Cursor.Show(isField ? CursorShape.Bar : holds ? CursorShape.Fist : canTake ? CursorShape.Hand : CursorShape.Arrow);

        if (target != null && !isField) Lights.TryAdd(target, 0);
        foreach (var (lit, light) in Lights)
        {
            var next = lit == target ? Math.Min(light + seconds / LightenSeconds, 1) : light - seconds / DarkenSeconds;
            if (next == light) continue;
            if (next > 0) Lights[lit] = next;
            else Lights.Remove(lit);
            InterfaceChanges.Add();
        }
    }

    internal static void Reset() => Lights.Clear();

    private static SceneObject? FindPressable(SceneObject? from)
    {
        for (var at = from; at.Exists(); at = at.Parent)
        {
            // A press beside a window closes it: there is nothing to see there.
            if (at.Get<Dialog>() != null) return null;
            if (at.Get<Selectable>() is { IsActiveAndEnabled: true } control) return control.IsInteractable ? at : null;
            if (at.Get<IPointerClickHandler>() != null) return at;
        }

        return null;
    }
}
