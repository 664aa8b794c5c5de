/*
 * Opens each test scene in a game of its own, lets it run for 60 frames and clicks "right", which
 * must open the next scene by name.
 */
using Orveline.Game.Lab;
using Orveline.Testing;

namespace Orveline.Content.Tests.Lab;

public sealed class LabTests
{
    public static TheoryData<string> Names => [.. TestScenes.Names];

    /// <summary>An error in the log fails it.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void EachSceneOpensAndLeadsToTheNext(string name)
    {
        using var lab = new LabGame(name);
        lab.Play(60);

        FakeInput.Click(Engine.SceneObject.Find("canvas/frame/right")!);
        lab.Play(3);

        // The remainder leads from the last scene back to the first.
        var next = (TestScenes.Names.ToList().IndexOf(name) + 1) % TestScenes.Names.Count;
        Assert.Equal(TestScenes.Names[next], Engine.Scenes.Current);
    }
}
