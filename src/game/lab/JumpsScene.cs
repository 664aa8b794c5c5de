/*
 * Sets up a board on which a path of points is laid and a hero jumps along it, with controls for
 * height and speed. The cells come from GridsScene and get their index here; hero, first point and
 * line are made apart and handed to one JumpTest. AddControls then fills the remaining fields of
 * that test, and only afterwards is it added to the cells. Two sets of controls lie on the same
 * spot, one for each mode of the test.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Game.Lab;

/// <summary>How high and how fast heroes jump over each distance.</summary>
internal static class JumpsScene
{
    public static TestScene Scene { get; } = new(
        "jumps", "Jumps", "Click cells to lay a path; drag its points with Q held, take them away with the right button", Build);

    private const float CoinScale = 3;

    private static void Build(SceneFrame frame)
    {
        var cells = GridsScene.AddBoard();
        foreach (var cell in cells.Transform.Children)
        {
            // AddBoard creates the cells in the order of their index, so the place among the
            // siblings is the cell's number. Another child put in between would shift all that
            // follow.
            var index = cell.Transform.SiblingIndex;
            cell.Add(new GridBindler { index = index });
            cell.Add(new GridPoint { GridIndex = index });
        }

        var test = new JumpTest { roleBindler = AddHero(), point = AddPoint(), _LineRender = AddLine() };
        AddControls(frame.Controls, test);
        // Added last, when its views, fields and buttons are all set.
        cells.Add(test);
    }

    private static RoleBindler AddHero()
    {
        var hero = Assets.Load<Template>("heroes/hero_fox_rogue.json").Create();
        // By its name it is known as what can be dragged.
        var body = new SceneObject("low", hero);
        body.Add(new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(1.6f, 3, 1.6f) });
        return hero.Get<RoleBindler>()!;
    }

    /// <summary>The first lies beside the board, where the others come from.</summary>
    private static SceneObject AddPoint()
    {
        var point = Assets.Load<Model>("models/coin.glb").CreateObject("Sphere");
        point.Transform.Position = new Vector3(-12.5f, 0, -8.75f);
        point.Transform.LocalScale = new Vector3(CoinScale);
        // The scale of the coin enlarges the collider too: 0.6 / 3 = 0.2, times 3 is 0.6 again on
        // the board.
        point.Add(new SphereCollider { Radius = 0.6f / CoinScale });
        return point;
    }

    private static LineRenderer AddLine() => new SceneObject("path").Add(new LineRenderer
    {
        StartWidth = 0.16f, EndWidth = 0.16f,
        SharedMaterials = [new Material("additive")], Colours = new Gradient((0, Colour.Parse("FFE6A6")), (1, Colour.Parse("F0A040"))),
    });

    private static void AddControls(SceneControls controls, JumpTest test)
    {
        controls.Heading("The jump");
        // Remembers the height at which both sets begin. The same trick puts Stop on top of Jump
        // below, so of such a pair only one should be shown at a time.
        var top = controls.Y;
        test._PlayModeView = controls.Group(() => test._PlayerModeTips = controls.Line(14, lines: 2));
        var deeds = controls.Y;
        test.BtnJump = controls.Button("blue", "Jump", test.JumpStart).Object;
        controls.Y = deeds;
        test.BtnStop = controls.Button("red", "Stop", test.OnBtnStop).Object;

        // Back to the top for the second set. It is the taller one, so what follows it also clears
        // the first.
        controls.Y = top;
        test._SpeedView = controls.Group(() =>
        {
            test.Grid = controls.Line(16);
            test.Tips = controls.Line(13, lines: 2);
            test.KInputField = controls.Field("Height", "5");
            test.SInputField = controls.Field("Speed", "5");
        });
        test.BtnSave = controls.Button("ivory", "Keep them", test.SaveData).Object;

        controls.Heading("The path");
        var modes = controls.Y;
        test.BtnPlayMode = controls.Button("green", "Try it out", test.PlayMode).Object;
        // New path takes the very place of Try it out.
        controls.Y = modes;
        test.BtnSetMode = controls.Button("ivory", "New path", test.SetMode).Object;
        controls.Button("ivory", "Export", test.OutPutTxt);
    }
}
