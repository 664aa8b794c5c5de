using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Where an object stands, relative to its parent. The world is left-handed: x right, y up, z away
/// from the player; yaw 0 looks along +z. Angles are degrees, turned about z, then x, then y.
/// </summary>
public class Transform : Component
{
    // Trees are walked by methods that call themselves: one without end would take the whole program with it.
    private const int DeepestTree = 1000;

    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _worldMatrix = Matrix4x4.Identity;
    private bool _isWorldStale = true;

    public Transform? Parent { get; private set; }

    public int ChildCount => _children.Count;

    public IReadOnlyList<SceneObject> Children => new ChildObjects(_children);

    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 LocalEulerAngles
    {
        get => Angles.ToEuler(LocalRotation);
        set => LocalRotation = Angles.FromEuler(value);
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? _localRotation : Quaternion.Normalize(Parent.Rotation * _localRotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 EulerAngles
    {
        get => Angles.ToEuler(Rotation);
        set => Rotation = Angles.FromEuler(value);
    }

    /// <summary>Scale in the world; exact as long as no parent is both turned and unevenly scaled.</summary>
    public Vector3 WorldScale => Parent == null ? _localScale : Parent.WorldScale * _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From local to world, for row vectors: point * matrix.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (!_isWorldStale) return _worldMatrix;
            var local = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
            local.Translation = LocalPosition;
            _worldMatrix = Parent == null ? local : local * Parent.WorldMatrix;
            _isWorldStale = false;
            return _worldMatrix;
        }
    }

    /// <summary>Of the tree that begins here.</summary>
    private int Height => _children.Count == 0 ? 1 : 1 + _children.Max(child => child.Height);

    public Transform GetChild(int index) => _children[index];

    /// <summary>A transform below this one by a path of names with slashes; inactive ones too.</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            at = at._children.Find(child => child.Object.Name == name);
            if (at == null) return null;
        }

        return at;
    }

    /// <summary>Hangs this object below another, or makes it a root. Harmless when nothing changes, and when the object is gone.</summary>
    public void SetParent(Transform? parent, bool keepsWorldPose = true)
    {
        if (Object.IsDestroyed) return;
        if (parent == Parent && (parent != null || Scenes.Roots.Contains(Object))) return;
        var depth = Height;
        for (var at = parent; at != null; at = at.Parent)
        {
            if (at == this) throw new ArgumentException($"{Object.Path} can't hang below itself");
            depth++;
        }

        if (depth > DeepestTree) throw new ArgumentException($"{Object.Name} would hang below more than {DeepestTree} others");

        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        var wasRoot = Parent == null;
        LeaveParent();
        if (parent == null) Scenes.AddRoot(Object);
        else if (wasRoot) Scenes.RemoveRoot(Object);

        Parent = parent;
        parent?._children.Add(this);
        parent?.OnChildrenChanged();
        MarkMoved();
        if (keepsWorldPose)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = parent == null ? scale : Divide(scale, parent.WorldScale);
        }

        Object.RefreshActive();
    }

    /// <summary>Place among the parent's children; the last is drawn on top in the UI.</summary>
    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? -1;
        set
        {
            if (Parent == null) return;
            Parent._children.Remove(this);
            Parent._children.Insert(Math.Clamp(value, 0, Parent._children.Count), this);
            Parent.OnChildrenChanged();
        }
    }

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Turns the forward axis towards a point of the world.</summary>
    public void LookAt(Vector3 point)
    {
        var direction = point - Position;
        if (direction.LengthSquared() > 1e-12f) Rotation = Angles.LookAlong(direction);
    }

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, WorldMatrix);

    public Vector3 ToLocalPoint(Vector3 world) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>Something in the place changed: the world matrix of this tree is made anew when asked for.</summary>
    protected internal void MarkMoved()
    {
        OnMoved();
        // What hangs below a stale transform is stale already.
        if (_isWorldStale && !IsAlwaysTold) return;
        _isWorldStale = true;
        foreach (var child in _children) child.MarkMoved();
    }

    /// <summary>Whether the children hear of every change, not only of the first since they were last asked.</summary>
    protected virtual bool IsAlwaysTold => false;

    protected virtual void OnMoved() { }

    protected internal virtual void OnChildrenChanged() { }

    internal void LeaveParent()
    {
        if (Parent == null) return;
        Parent._children.Remove(this);
        Parent.OnChildrenChanged();
        Parent = null;
    }

    /// <summary>For a destroyed one: nobody is told.</summary>
    internal void ForgetFamily()
    {
        _children.Clear();
        Parent = null;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private sealed class ChildObjects(List<Transform> transforms) : IReadOnlyList<SceneObject>
    {
        public int Count => transforms.Count;

        public SceneObject this[int index] => transforms[index].Object;

        public IEnumerator<SceneObject> GetEnumerator()
        {
            for (var i = 0; i < transforms.Count; i++) yield return transforms[i].Object;
        }

        System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
