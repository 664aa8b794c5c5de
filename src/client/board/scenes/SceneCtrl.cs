using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Keeps the scenes of a match, and shows one of them.</summary>
public sealed class SceneCtrl
{
    private readonly Dictionary<ESceneType, IScene> _scenes = [];
    private SceneObject? _boardBefore;

    /// <summary>None before one was shown.</summary>
    public IScene? currentScene { get; private set; }

    public IScene? getCurrentScene() => currentScene;

    /// <summary>Shows a bare board until the first scene takes its place.</summary>
    public void showBefore(SceneObject? board)
    {
        if (currentScene != null) return;
        _boardBefore = board;
        board?.SetActive(true);
    }

    /// <summary>Takes the place of a scene of the same kind, but not on screen.</summary>
    public void addScene(ESceneType type, IScene scene)
    {
        _scenes[type] = scene;
    }

    public bool hasScene(ESceneType type) => _scenes.ContainsKey(type);

    public IScene? getSceneByType(ESceneType type) => _scenes.GetValueOrDefault(type);

    public IScene? getSceneBy(ESceneType type)
    {
        var scene = getSceneByType(type);
        if (scene == null) Log.Error($"需要获取的场景不存在，ESceneType：{type}");
        return scene;
    }

    public void switchScene(ESceneType type, object? value, Action? complete = null)
    {
        if (currentScene?.sceneType == type)
        {
            currentScene.update(value, complete);
            return;
        }

        if (getSceneBy(type) is not { } scene)
        {
            Log.Error($"需要切换的场景：{type}不存在，请检查前后逻辑，保持当前场景不变");
            return;
        }

        if (currentScene == null) _boardBefore?.SetActive(false);
        currentScene?.exit();
        currentScene = scene;
        scene.enter(value, complete);
    }

    public void removeScene(ESceneType type)
    {
        if (!_scenes.Remove(type)) Log.Error($"场景控制器需要移除的场景类型不存在，ESceneType:{type}");
    }

    public void clear()
    {
        currentScene?.exit();
        currentScene = null;
        _scenes.Clear();
    }
}
