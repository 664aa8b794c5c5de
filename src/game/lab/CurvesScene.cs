using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Game.Gallery;
using Orveline.Game.Heroes;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>Lines, and ways along curves: on the board, and on the interface.</summary>
internal static class CurvesScene
{
    public static TestScene Scene { get; } = new("curves", "Curves", "Nuts fly along a curve, lines follow their ends; send a coin to the purse", Build);

    private const float Middle = 9;

    private static void Build(SceneFrame frame)
    {
        var stage = new SceneObject("stage");
        // The lines have their ends from 0 to the right.
        var table = new SceneObject("table", stage);
        table.Transform.Position = new Vector3(Middle, 0, 0);
        GalleryStage.AddTable(table, StageFight.Cell);
        var camera = new SceneObject("camera", stage) { Tag = "MainCamera" }.Add(new Camera { FieldOfView = 25, Near = 2, Far = 150 });
        camera.Transform.Position = new Vector3(Middle + 1.6f, 30, -40);
        camera.Transform.LookAt(new Vector3(Middle + 1.6f, 0, -0.5f));
        AddLines(stage);
        AddCurve(stage);
        AddFlight(frame);
    }

    private static void AddLines(SceneObject stage)
    {
        var line = new SceneObject("line", stage);
        line.Add(new LineRenderer { StartWidth = 0.25f, EndWidth = 0.25f, SharedMaterials = [new Material("additive")], Colours = new Gradient((0, Colour.Parse("FFE6A6"))) });
        var test = new LineRenderTest { origionObj = AddThing(stage, "coin", new Vector3(1, 0, -7), 2), c_Line = line };
        stage.Add(test);

        // Its other ends lie in a row; it wanders.
        Tweens.Move(test.origionObj.Transform, new Vector3(17, 0, -7), 6).SetEase(Ease.InOutQuad).SetLoops(-1, LoopType.Yoyo);
    }

    private static void AddCurve(SceneObject stage) => stage.Add(new TestBezier
    {
        start = AddThing(stage, "nut", new Vector3(1, 1, 6), 4),
        midden = AddThing(stage, "coin", new Vector3(Middle, 12, 6), 0.01f),
        end = AddThing(stage, "nut", new Vector3(17, 1, 6), 4),
    });

    private static SceneObject AddThing(SceneObject stage, string model, Vector3 place, float scale)
    {
        var thing = Assets.Load<Model>($"models/{model}.glb").CreateObject(model, stage);
        (thing.Transform.Position, thing.Transform.LocalScale) = (place, new Vector3(scale));
        return thing;
    }

    private static void AddFlight(SceneFrame frame)
    {
        var source = Picture(frame.Sheet, "coin-gold", 60, 560, 60, 60).Object;
        var purse = RoundButton(frame.Sheet, "green", "bag", 920, 110, 60).Object;
        purse.Rect.Pivot = new Vector2(0.5f);
        var coin = Picture(frame.Sheet, "coin-gold", 60, 560, 40, 40).Object;
        coin.SetActive(false);
        var test = new TestUIBezierAction { sourceObj = source, targetObj = purse, effect = coin, testImg = purse };
        frame.Sheet.Add(test);

        frame.Controls.Heading("A flight on the interface");
        var eases = Enum.GetValues<Ease>();
        frame.Controls.Choice([.. eases.Select(ease => $"{ease}")], 2, Array.IndexOf(eases, test.playmode), ease => test.playmode = eases[ease]);
        frame.Controls.Button("blue", "Send a coin", test.onClick);
    }
}
