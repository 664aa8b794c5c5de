/*
 * Decides which components get which frame step. A component that begins or stops running comes
 * through Register or Unregister, which look up the step lists for its type and enter it there or
 * take it out. Stepping a list then calls its members in order. Starts and destructions wait in
 * queues of their own until RunStarts and DestroyWaiting work them off. An exception from a
 * component's step is logged, so the others still get their turn.
 */
using System.Reflection;

namespace Orveline.Engine;

/// <summary>
/// Keeps which components take part in which step of the frame. Only those that override a step are
/// listed for it, so an object that merely stands there costs nothing.
/// </summary>
internal static class Lifecycle
{
    private static readonly Dictionary<Type, StepList[]> StepsOfType = [];
    private static readonly List<Component> WaitingForStart = [];
    private static readonly List<object> WaitingForDestruction = [];

    internal static readonly StepList Shell = new(static (c, seconds) => c.CallShellFrame(seconds));
    internal static readonly StepList Frame = new(static (c, seconds) => c.CallFrame(seconds));
    internal static readonly StepList Late = new(static (c, seconds) => c.CallLateFrame(seconds));
    internal static readonly StepList Fixed = new(static (c, seconds) => c.CallFixedFrame(seconds));
    private static readonly StepList Focus = new(static (c, hasFocus) => c.CallFocus(hasFocus > 0));

    /// <summary>
    /// Must stay below the lists it names: static fields are set in textual order, so further up it
    /// would hold nulls. Each name must match a method of Component, or the lookup in Overrides
    /// fails.
    /// </summary>
    private static readonly (string Method, StepList List)[] Steps =
    [
        ("OnShellFrame", Shell),
        ("OnFrame", Frame),
        ("OnLateFrame", Late),
        ("OnFixedFrame", Fixed),
        ("OnFocus", Focus),
    ];

    internal static void Call(Component component, Action<Component> step)
    {
        try
        {
            step(component);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, component.ToString());
        }
    }

    internal static void Register(Component component)
    {
        // Switched off and on again before its start, a component waits here twice; RunStarts
        // skips the second entry by IsStarted.
        if (!component.IsStarted) WaitingForStart.Add(component);
        foreach (var list in StepsOf(component.GetType())) list.Add(component);
    }

    internal static void Unregister(Component component)
    {
        foreach (var list in StepsOf(component.GetType())) list.Remove(component);
    }

    internal static void RunStarts()
    {
        // A start may add components: they get their start in the same pass.
        for (var i = 0; i < WaitingForStart.Count; i++)
        {
            var component = WaitingForStart[i];
            // One that stopped running loses its place here, but Register queues it again when it
            // next runs.
            if (component.IsStarted || !component.IsRunning) continue;
            // Set before the call, so a start that throws isn't tried again.
            component.IsStarted = true;
            Call(component, static c => c.CallStart());
        }

        WaitingForStart.Clear();
    }

    internal static void TellFocus(bool hasFocus) => Focus.Step(hasFocus ? 1 : 0);

    /// <summary>
    /// Takes a SceneObject or a Component; DestroyWaiting casts whatever isn't the first to the
    /// second.
    /// </summary>
    internal static void DestroyLater(object target) => WaitingForDestruction.Add(target);

    internal static void DestroyWaiting()
    {
        // By index, because a destruction may queue more, which then go in the same pass; foreach
        // would throw.
        for (var i = 0; i < WaitingForDestruction.Count; i++)
        {
            if (WaitingForDestruction[i] is SceneObject sceneObject) sceneObject.DestroyNow();
            else ((Component)WaitingForDestruction[i]).Object.RemoveComponent((Component)WaitingForDestruction[i]);
        }

        WaitingForDestruction.Clear();
    }

    internal static void Reset()
    {
        WaitingForStart.Clear();
        WaitingForDestruction.Clear();
        // StepsOfType can stay: it depends on types alone and points to these same lists, which
        // are emptied, not replaced.
        foreach (var (_, list) in Steps) list.Clear();
    }

    private static StepList[] StepsOf(Type type)
    {
        if (StepsOfType.TryGetValue(type, out var steps)) return steps;
        return StepsOfType[type] = [.. Steps.Where(step => Overrides(type, step.Method)).Select(static step => step.List)];
    }

    /// <summary>
    /// An override in a class between Component and this type counts too.
    /// </summary>
    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
}

/// <summary>
/// Components that take part in one step, in the order in which they joined. Who joins during a pass
/// is called from the next pass on; who leaves during a pass isn't called any more.
/// </summary>
internal sealed class StepList(Action<Component, float> call)
{
    private readonly List<Component?> _components = [];
    private readonly Dictionary<Component, int> _places = new(ReferenceEqualityComparer.Instance);
    private bool _hasGaps;
    private bool _isStepping;

    internal void Add(Component component)
    {
        _places[component] = _components.Count;
        _components.Add(component);
    }

    internal void Remove(Component component)
    {
        if (!_places.Remove(component, out var place)) return;
        // Leaves a gap, since moving the rest up would make a running pass skip one. From A, B, C
        // without B comes A, null, C; CloseGaps later makes it A, C and gives C place 1.
        _components[place] = null;
        _hasGaps = true;
    }

    internal void Step(float value)
    {
        // Not in a pass within a pass: the outer one's index would point to the wrong component.
        if (_hasGaps && !_isStepping) CloseGaps();

        var isOuterPass = !_isStepping;
        _isStepping = true;
        var count = _components.Count;
        // The count from the beginning keeps out newcomers, who join at the end; the second check
        // ends the pass if Clear emptied the list meanwhile.
        for (var i = 0; i < count && i < _components.Count; i++)
        {
            var component = _components[i];
            if (component == null) continue;
            try
            {
                call(component, value);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, component.ToString());
            }
        }

        if (isOuterPass) _isStepping = false;
    }

    internal void Clear()
    {
        _components.Clear();
        _places.Clear();
        _hasGaps = false;
    }

    private void CloseGaps()
    {
        _components.RemoveAll(static component => component == null);
        for (var i = 0; i < _components.Count; i++) _places[_components[i]!] = i;
        _hasGaps = false;
    }
}
