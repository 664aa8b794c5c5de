/*
 * Shows three things side by side: a line that follows a wandering coin, a curve between two nuts,
 * and a coin sent over the interface. The first two stand on a board shifted to the right, since
 * their points run from x = 1 to x = 17. The flight lives on the sheet and is steered from the
 * controls.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>Lines, and ways along curves: on the board, and on the interface.</summary>
internal static class CurvesScene
{
    public static TestScene Scene { get; } = new("curves", "Curves", "Nuts fly along a curve, lines follow their ends; send a coin to the purse", Build);

    // The lines have their ends from 0 to the right.
    private const float Middle = 9;

    private static void Build(SceneFrame frame)
    {
        // Eye and aim share their x of 10.6, so the camera looks straight ahead and the board,
        // with its middle at 9, appears a little left of the centre.
        var (eye, aim) = (new Vector3(Middle + 1.6f, 30, -40), new Vector3(Middle + 1.6f, 0, -0.5f));
        var stage = LabStage.Build(eye, aim, middle: new Vector3(Middle, 0, 0));
        AddLines(stage);
        AddCurve(stage);
        AddFlight(frame);
    }

    private static void AddLines(SceneObject stage)
    {
        var line = new SceneObject("line", stage);
        line.Add(new LineRenderer { StartWidth = 0.25f, EndWidth = 0.25f, SharedMaterials = [new Material("additive")], Colours = new Gradient((0, Colour.Parse("FFE6A6"))) });
        var test = new LineRenderTest { origionObj = LabStage.AddModel(stage, "coin", new Vector3(1, 0, -7), new Vector3(2)), c_Line = line };
        stage.Add(test);

        // Its other ends lie in a row; it wanders.
        Tweens.Move(test.origionObj.Transform, new Vector3(17, 0, -7), 6).SetEase(Ease.InOutQuad).SetLoops(-1, LoopType.Yoyo);
    }

    /// <summary>
    /// The coin gives the middle point at height 12, far above the nuts at 1. Scaled to a hundredth
    /// it is as good as unseen, but its place still counts.
    /// </summary>
    private static void AddCurve(SceneObject stage) => stage.Add(new TestBezier
    {
        start = LabStage.AddModel(stage, "nut", new Vector3(1, 1, 6), new Vector3(4)),
        midden = LabStage.AddModel(stage, "coin", new Vector3(Middle, 12, 6), new Vector3(0.01f)),
        end = LabStage.AddModel(stage, "nut", new Vector3(17, 1, 6), new Vector3(4)),
    });

    private static void AddFlight(SceneFrame frame)
    {
        var source = Picture(frame.Sheet, "coin-gold", 60, 560, 60, 60).Object;
        var purse = RoundButton(frame.Sheet, "green", "bag", 920, 110, 60).Object;
        purse.Rect.Pivot = new Vector2(0.5f);
        var coin = Picture(frame.Sheet, "coin-gold", 60, 560, 40, 40).Object;
        // The flying coin stays hidden here; the gold coin of 60 that remains in view is the
        // source.
        coin.SetActive(false);
        var test = new TestUIBezierAction { sourceObj = source, targetObj = purse, effect = coin, testImg = purse };
        frame.Sheet.Add(test);

        frame.Controls.Heading("A flight on the interface");
        var eases = Enum.GetValues<Ease>();
        // The choice hands back an index, not an ease. Labels, starting index and lookup all use
        // the one array, so the third button gives 2 and sets eases[2].
        frame.Controls.Choice([.. eases.Select(ease => $"{ease}")], 2, Array.IndexOf(eases, test.playmode), ease => test.playmode = eases[ease]);
        frame.Controls.Button("blue", "Send a coin", test.onClick);
    }
}
