/*
 * Stands a hero on the board and lets a HikeTextTest fly numbers from a point 3 above his feet.
 * The numbers belong to a canvas that faces the main camera at the hero's depth, so the stage with
 * its camera must be built before the texts. The controls write directly into the test, and Show
 * calls it with whatever is set at that moment.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>The numbers that fly from heroes when they are hit or gain something.</summary>
internal static class NumbersScene
{
    private const string Hero = "heroes/hero_orc_knight.json";

    public static TestScene Scene { get; } = new(
        "numbers", "Floating numbers", "Set how a number flies, and press Show as often as you like", Build);

    private static void Build(SceneFrame frame)
    {
        var stage = LabStage.Build(eye: new Vector3(2, 12, -24), aim: new Vector3(2, 2.2f, 0));
        var hero = Assets.Load<Template>(Hero).Create(stage);

        var test = new HikeTextTest { targetTransform = hero.Transform, transformDelta = new Vector3(0, 3, 0) };
        AddTexts(test, Camera.Main!);
        AddControls(frame.Controls, test, hero.Transform);
        stage.Add(test);
    }

    /// <summary>The texts stand upright through the place of the hero, so that they are where he is.</summary>
    private static void AddTexts(HikeTextTest test, Camera camera)
    {
        var canvas = new SceneObject("numbers", isRect: true);
        // The depth of the world's origin along the camera's view, not the straight distance to
        // it. With the eye at (2, 12, -24) and the aim at (2, 2.2, 0) it comes to about 26.8.
        // Measured once, it still holds when the hero moves along x, because this camera doesn't
        // look sideways.
        var distance = Vector3.Dot(-camera.Transform.Position, Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation));
        canvas.Add(new Canvas { Camera = camera, PlaneDistance = distance });
        canvas.Add<CanvasScaler>();
        test.hurtParent = canvas.Transform;

        var number = Plain(canvas, "", 38, Colour.Parse("FFF2A0"), 0, 0, 160, 60, TextAlignment.MiddleCenter).Object;
        number.Rect.Pivot = new Vector2(0.5f);
        number.Add(new Outline { Colour = Colour.Parse("2A120A"), Width = 3 });
        // Hidden, as it is handed over as hurtText and has no content of its own.
        number.SetActive(false);
        test.hurtText = number;
    }

    private static void AddControls(SceneControls controls, HikeTextTest test, Transform hero)
    {
        controls.Heading("How it flies");
        // The index of the choice is cast to EHikeType as it is, so the labels have to stay in the
        // order of that enum's values.
        controls.Choice(["Hit", "Up", "Anywhere", "Player"], 2, 0, type => test.hikeType = (EHikeType)type);
        controls.Number("Seconds", 0.2f, 3, test.transtionTime, seconds => test.transtionTime = seconds, step: 0.1f);
        controls.Number("Height of a jump", 0, 6, test.jumpPower, height => test.jumpPower = height, step: 0.5f);
        // Each of these two replaces one coordinate and keeps the others, so setting the way aside
        // doesn't undo the height.
        controls.Number("Ends so far aside", -4, 4, test.finalPosDelta.X, way => test.finalPosDelta = test.finalPosDelta with { X = way }, step: 0.5f);
        controls.Number("Ends so far above", 0, 6, 3, way => test.finalPosDelta = test.finalPosDelta with { Y = way }, step: 0.5f);
        controls.Number("Grows to", 0.5f, 3, 1.5f, size => test.transtionScale = new Vector3(size), step: 0.1f);
        // Moves the hero only along x; y and z stay 0, which keeps him in the plane of the canvas.
        controls.Number("The hero's place", -3, 3, 0, x => hero.Position = new Vector3(x, 0, 0));
        controls.Button("blue", "Show", test.onPlayerClick);
    }
}
