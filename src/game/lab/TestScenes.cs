using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Game.Lab;

/// <summary>All test scenes in their order, and the way from one to the next.</summary>
public static class TestScenes
{
    private static readonly TestScene[] All =
    [
        JumpsScene.Scene,
        TargetsScene.Scene,
        SkillCellsScene.Scene,
        NavigationScene.Scene,
        GridsScene.Scene,
        AreaScene.Scene,
        NumbersScene.Scene,
        CurvesScene.Scene,
        WidgetsScene.Scene,
        FiguresScene.Scene,
        ChecksScene.Scene,
    ];

    /// <summary>By which "play --scene" opens them.</summary>
    public static IReadOnlyList<string> Names { get; } = Array.ConvertAll(All, scene => scene.Name);

    /// <param name="content">where the built content lies</param>
    public static void Show(string name, string content)
    {
        // Before anybody asks for a plain one.
        _ = GameFacade.instance;
        Device.Current.PackagedFolder = Path.Combine(Path.GetFullPath(content), "packaged");
        Assets.AddFolder(content);
        // Effects lie nowhere else.
        _ = Package.Open(Device.Current.PackagedFolder + "/ab/effect.ab");
        Templates.AddAssembly(typeof(GameFacade).Assembly);
        Scenes.Builder = Build;
        Scenes.Load(name);
    }

    private static void Build(string name)
    {
        var index = Array.FindIndex(All, scene => scene.Name == name);
        var frame = new SceneFrame(All[index], index + 1, All.Length, steps => Scenes.LoadLater(All[(index + steps + All.Length) % All.Length].Name));
        All[index].Build(frame);
        frame.Close();
    }
}
