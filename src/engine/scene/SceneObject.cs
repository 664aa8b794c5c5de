namespace Orveline.Engine;

/// <summary>
/// A node of the scene: a name, a place, children and components. Creating one makes it active at
/// once; a template builds it inactive first, so that every field is set before the first step.
/// </summary>
public sealed class SceneObject
{
    private readonly List<Component> _components = [];
    private bool _isSelfActive;

    public SceneObject(string name, SceneObject? parent = null, bool isActive = true, bool isRect = false)
    {
        Name = name;
        _isSelfActive = isActive;
        Transform = isRect ? new RectTransform() : new Transform();
        Transform.Object = this;
        _components.Add(Transform);

        if (parent == null) Scenes.AddRoot(this);
        else Transform.SetParent(parent.Transform, keepsWorldPose: false);

        IsActive = isActive && parent is not { IsActive: false };
        if (IsActive) Transform.Create();
        if (IsActive) Transform.FollowSwitches();
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31: which cameras and which ray casts see the object.</summary>
    public int Layer { get; set; }

    public Transform Transform { get; }

    /// <summary>The place as a rectangle. Only objects of the UI have one.</summary>
    public RectTransform Rect => (RectTransform)Transform;

    public SceneObject? Parent => Transform.Parent?.Object;

    /// <summary>The object's own switch.</summary>
    public bool IsSelfActive => _isSelfActive;

    /// <summary>Whether the object and all above it are switched on.</summary>
    public bool IsActive { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Whether the object stays when another scene is loaded.</summary>
    public bool IsKept { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    /// <summary>Names from the root down to this object, with slashes between.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>An active object by its name, or by a path of names with slashes, in all loaded scenes.</summary>
    public static SceneObject? Find(string path) => Scenes.Find(path);

    /// <summary>The first active object with this tag.</summary>
    public static SceneObject? FindByTag(string tag) => Scenes.FindByTag(tag);

    /// <summary>Switches the object on or off; its components are enabled or disabled inside the call.</summary>
    public void SetActive(bool isActive)
    {
        if (IsDestroyed || _isSelfActive == isActive) return;
        _isSelfActive = isActive;
        RefreshActive();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Adds a component whose settings were made before, so that its first step finds them.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed) throw new InvalidOperationException($"{typeof(T).Name} added to the destroyed object {Name}");
        component.Object = this;
        _components.Add(component);
        if (IsActive)
        {
            component.Create();
            component.FollowSwitches();
        }

        return component;
    }

    /// <summary>The first component of this type or a type below it.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found && !component.IsDestroyed) return found;
        }

        return null;
    }

    /// <summary>The same for a type that is only known at run time, as in a script.</summary>
    public Component? Get(Type type) =>
        _components.Find(component => type.IsInstanceOfType(component) && !component.IsDestroyed);

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class
    {
        for (var i = 0; i < _components.Count; i++)
        {
            if (_components[i] is T found) yield return found;
        }
    }

    /// <summary>Whether another object is this one or lies anywhere below it.</summary>
    public bool Holds(SceneObject? other)
    {
        for (var at = other; at.Exists(); at = at.Parent)
        {
            if (at == this) return true;
        }

        return false;
    }

    /// <summary>The first component of a type on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includesInactive = false) where T : class =>
        GetAllInChildren<T>(includesInactive).FirstOrDefault();

    /// <summary>All components of a type on this object and below it, depth first.</summary>
    public IEnumerable<T> GetAllInChildren<T>(bool includesInactive = false) where T : class
    {
        if (!includesInactive && !IsActive) yield break;
        foreach (var found in GetAll<T>()) yield return found;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            foreach (var found in Transform.GetChild(i).Object.GetAllInChildren<T>(includesInactive)) yield return found;
        }
    }

    /// <summary>The nearest component of a type on this object or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
        {
            if (at.Get<T>() is { } found) return found;
        }

        return null;
    }

    /// <summary>A child by its name, or by a path of names with slashes; inactive ones too.</summary>
    public SceneObject? Child(string path) => Transform.Find(path)?.Object;

    /// <summary>Makes another object like this one, as it stands now, with all below it. Its callbacks aren't copied.</summary>
    public SceneObject Copy(SceneObject? parent = null) => SceneCopier.Copy(this, parent);

    /// <summary>Keeps the object's whole tree when another scene is loaded.</summary>
    public void KeepAcrossScenes()
    {
        if (Parent != null) Parent.KeepAcrossScenes();
        else IsKept = true;
    }

    /// <summary>Destroys the object and all below it at the end of the frame.</summary>
    public void Destroy() => Lifecycle.DestroyLater(this);

    /// <summary>Destroys the object and all below it inside the call.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        DestroyTree();
        if (Transform.Parent == null) Scenes.RemoveRoot(this);
        Transform.LeaveParent();
        CutLinks();
    }

    public override string ToString() => Name;

    internal void RemoveComponent(Component component)
    {
        component.DestroyNow();
        _components.Remove(component);
    }

    /// <summary>Brings this tree in line with the switches above and on it.</summary>
    internal void RefreshActive()
    {
        var changed = new List<SceneObject>();
        Collect(_isSelfActive && Parent is not { IsActive: false }, changed);

        // First everything is created, then everything begins to run: an enabled step may use any
        // object of the tree. A step may switch objects itself, so each asks for the present state.
        foreach (var sceneObject in changed)
        {
            for (var i = 0; i < sceneObject._components.Count && sceneObject.IsActive; i++)
                sceneObject._components[i].Create();
        }

        foreach (var sceneObject in changed)
        {
            for (var i = 0; i < sceneObject._components.Count; i++) sceneObject._components[i].FollowSwitches();
            if (!sceneObject.IsActive) Routines.StopAllOn(sceneObject);
        }
    }

    private void Collect(bool isActive, List<SceneObject> changed)
    {
        if (IsActive == isActive) return;
        IsActive = isActive;
        changed.Add(this);
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.GetChild(i).Object;
            child.Collect(isActive && child._isSelfActive, changed);
        }
    }

    /// <summary>Whoever still holds one of the destroyed objects doesn't hold the others with it.</summary>
    private void CutLinks()
    {
        // A child that is just ending, and took its parent along, still needs its own: it cuts them itself.
        if (Transform.Exists()) return;
        for (var i = 0; i < Transform.ChildCount; i++) Transform.GetChild(i).Object.CutLinks();
        Transform.ForgetFamily();
        _components.Clear();
    }

    private void DestroyTree()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        IsActive = false;
        // What ends may take its neighbours along, or move them elsewhere: then there are fewer children left.
        for (var i = Transform.ChildCount - 1; i >= 0; i = Math.Min(i, Transform.ChildCount) - 1)
            Transform.GetChild(i).Object.DestroyTree();
        // Backwards, the transform last: a component may still ask for its place while it ends.
        for (var i = _components.Count - 1; i >= 0; i--) _components[i].DestroyNow();
        Routines.StopAllOn(this);
    }
}
