/*
 * Gives each check a button that puts a fresh component on the stage, under a child object named
 * after the component's type. That name is also how Start finds the run before and clears it away.
 * The pool and the server test don't wait for such a button: they sit on the stage from the
 * beginning, and Counters reads the pool's figures anew in each frame.
 */
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Game.Lab;

/// <summary>What needs no picture: each button starts a check, and the paper tells what comes out.</summary>
internal static class ChecksScene
{
    public static TestScene Scene { get; } = new("checks", "Checks", "Each button starts a check; the paper tells what comes out", Build);

    private static void Build(SceneFrame frame)
    {
        FlatBoard.AddTable();
        var stage = new SceneObject("checks");
        var controls = frame.Controls;
        controls.Report = new RectArea(140, 84, 720, 560);

        controls.Heading("The server's messages");
        var messages = controls.Button("ivory", "Out of order", () => Start(stage, new DisconnectTest()));
        // The button has two users: its click starts a DisconnectTest, and this component holds
        // its object from the moment the scene is built.
        stage.Add(new ConnectServerTest { button = messages.Object });

        controls.Heading("Texts and files");
        controls.Button("ivory", "Mask words", () => Start(stage, new FilterStringTest { tx = "bandit,rascal,scoundrel" }));
        controls.Button("ivory", "Pack 10 MB", () => Start(stage, new ZipTest()));
        controls.Button("ivory", "Fetch scripts", () => Start(stage, new Updater { url = TestServer.Address }));
        // A static call, so it needs no component and leaves no child on the stage.
        controls.Button("ivory", "List them", () => Updater.CheckDir(Updater.DataPath + "luaaa"));

        controls.Heading("Objects used again: press A");
        var pool = stage.Add(new StringTest { url = TestServer.Address });
        var counters = controls.Line(14, lines: 3);
        stage.Add(new Counters { Pool = pool, Label = counters });
    }

    private static void Start<T>(SceneObject stage, T check) where T : Component
    {
        // DestroyNow comes before the new object is made, so a second press finds one child of
        // this name at most, and two runs of the same check don't overlap.
        if (stage.Child(typeof(T).Name) is { } before) before.DestroyNow();
        new SceneObject(typeof(T).Name, stage).Add(check);
    }

    private sealed class Counters : Component
    {
        public required StringTest Pool { get; init; }

        public required Text Label { get; init; }

        protected override void OnFrame(float seconds) => Label.Content =
            $"free {Pool.UnusedReferenceCount}, in use {Pool.UsingReferenceCount}\ntaken {Pool.AcquireReferenceCount}, returned {Pool.ReleaseReferenceCount}\nmade {Pool.AddReferenceCount}, dropped {Pool.RemoveReferenceCount}";
    }
}
