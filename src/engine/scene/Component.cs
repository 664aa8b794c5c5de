using System.Collections;

namespace Orveline.Engine;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Override only the steps you need; each comes
/// in this order: created, enabled, start, frame steps, disabled, destroyed. Don't do work in the
/// constructor: the object isn't known there, and the fields from the template aren't set yet.
/// </summary>
public abstract class Component
{
    private bool _isEnabled = true;

    internal bool IsCreated { get; private set; }
    internal bool IsStarted { get; set; }
    internal bool IsRunning { get; private set; }
    internal bool IsDestroyed { get; private set; }

    /// <summary>The object that this component belongs to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>The component's own switch. It runs only while its object is active too.</summary>
    public bool Enabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value) return;
            _isEnabled = value;
            FollowSwitches();
        }
    }

    /// <summary>Whether the component runs now: enabled, on an active object.</summary>
    public bool IsActiveAndEnabled => IsRunning;

    /// <summary>Once, inside the call that first activates the object; before any other step.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Each time the component begins to run.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first frame step; all objects of the scene are created by then.</summary>
    protected virtual void OnStart() { }

    /// <summary>Each frame before tweens, clips and all other components. For the game's shell alone.</summary>
    protected virtual void OnShellFrame(float seconds) { }

    /// <summary>Each frame.</summary>
    protected virtual void OnFrame(float seconds) { }

    /// <summary>Each frame, after every frame step and routine.</summary>
    protected virtual void OnLateFrame(float seconds) { }

    /// <summary>Every <see cref="Time.FixedSeconds"/> of game time: none, one or more a frame.</summary>
    protected virtual void OnFixedFrame(float seconds) { }

    /// <summary>The window gained or lost the focus.</summary>
    protected virtual void OnFocus(bool hasFocus) { }

    /// <summary>Each time the component stops running.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Once, at the end. Take away here what was added at the start.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>Runs a routine that ends with this object: when it is deactivated or destroyed.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(steps, this);

    /// <summary>Stops all routines that this component started.</summary>
    public void StopRoutines() => Routines.StopAllOf(this);

    /// <summary>Takes this one component off its object, at the end of the frame.</summary>
    public void Destroy() => Lifecycle.DestroyLater(this);

    public override string ToString() => $"{GetType().Name} on {(Object.Exists() ? Object.Path : "a destroyed object")}";

    internal void CallStart() => OnStart();
    internal void CallShellFrame(float seconds) => OnShellFrame(seconds);
    internal void CallFrame(float seconds) => OnFrame(seconds);
    internal void CallLateFrame(float seconds) => OnLateFrame(seconds);
    internal void CallFixedFrame(float seconds) => OnFixedFrame(seconds);
    internal void CallFocus(bool hasFocus) => OnFocus(hasFocus);

    internal void Create()
    {
        if (IsCreated || IsDestroyed) return;
        IsCreated = true;
        Lifecycle.Call(this, static c => c.OnCreated());
    }

    /// <summary>Brings the running state in line with the switches; harmless when nothing changed.</summary>
    internal void FollowSwitches()
    {
        var shouldRun = _isEnabled && IsCreated && !IsDestroyed && Object.IsActive;
        if (shouldRun == IsRunning) return;

        IsRunning = shouldRun;
        if (shouldRun)
        {
            Lifecycle.Register(this);
            Lifecycle.Call(this, static c => c.OnEnabled());
        }
        else
        {
            Lifecycle.Unregister(this);
            Lifecycle.Call(this, static c => c.OnDisabled());
        }
    }

    internal void DestroyNow()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        FollowSwitches();
        Routines.StopAllOf(this);
        if (IsCreated) Lifecycle.Call(this, static c => c.OnDestroyed());
        ScriptCallbacks.Forget(this);
    }
}

/// <summary>A reference to a destroyed object or component counts as missing: ask these.</summary>
public static class Existence
{
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? sceneObject) =>
        sceneObject is { IsDestroyed: false };

    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsDestroyed: false };

    /// <summary>The reference itself, or null when its target is gone.</summary>
    public static T? OrNull<T>(this T? component) where T : Component => component.Exists() ? component : null;
}
