namespace Orveline.Engine;

/// <summary>The loaded scenes: all objects without a parent, and the change from one scene to the next.</summary>
public static class Scenes
{
    private static readonly List<SceneObject> RootObjects = [];

    /// <summary>Builds the objects of a scene by its name. Set by the game, which knows its content.</summary>
    public static Action<string>? Builder { get; set; }

    /// <summary>Name of the scene that was loaded last.</summary>
    public static string Current { get; private set; } = "";

    public static IReadOnlyList<SceneObject> Roots => RootObjects;

    /// <summary>Replaces all but the kept objects by those of the named scene, inside the call.</summary>
    public static void Load(string name)
    {
        foreach (var root in RootObjects.ToArray())
        {
            if (!root.IsKept) root.DestroyNow();
        }

        Current = name;
        if (Builder == null) throw new InvalidOperationException($"scene {name}: nothing set {nameof(Scenes)}.{nameof(Builder)}");
        Builder(name);
    }

    /// <summary>The same at the start of the next frame: for a caller that is part of the old scene.</summary>
    public static Operation LoadLater(string name)
    {
        var operation = new Operation();
        MainThread.Post(() =>
        {
            try
            {
                Load(name);
            }
            finally
            {
                operation.Complete();
            }
        });
        return operation;
    }

    internal static void AddRoot(SceneObject root) => RootObjects.Add(root);

    internal static void RemoveRoot(SceneObject root) => RootObjects.Remove(root);

    internal static void DestroyEverything()
    {
        while (RootObjects.Count > 0) RootObjects[^1].DestroyNow();
        Current = "";
    }

    internal static SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash < 0) return FirstActive(RootObjects, sceneObject => sceneObject.Name == path);

        var first = path[..slash];
        var rest = path[(slash + 1)..];
        foreach (var root in RootObjects)
        {
            if (root.IsActive && root.Name == first && root.Child(rest) is { IsActive: true } found) return found;
        }

        return FirstActive(RootObjects, sceneObject => sceneObject.Name == first && sceneObject.Child(rest) is { IsActive: true })
            ?.Child(rest);
    }

    internal static SceneObject? FindByTag(string tag) => FirstActive(RootObjects, sceneObject => sceneObject.Tag == tag);

    private static SceneObject? FirstActive(IReadOnlyList<SceneObject> among, Func<SceneObject, bool> fits)
    {
        for (var i = 0; i < among.Count; i++)
        {
            if (!among[i].IsActive) continue;
            if (fits(among[i])) return among[i];
            if (FirstActive(among[i].Transform.Children, fits) is { } found) return found;
        }

        return null;
    }
}
