/*
 * Lays out a grid of small fields, each with a heading and one part of the interface to try. Build
 * walks through a table of names and fill methods, and each fill method gets its empty field,
 * builds the widgets in it and connects them to a test component. Most buttons come from Press,
 * which places them in two columns, so the fill methods only number their places.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>Small parts of the interface, each in a field of its own.</summary>
internal static class WidgetsScene
{
    private const float Left = 70;
    private const float Top = 76;
    private const float Width = 224;
    private const float Height = 184;
    private const int InRow = 4;

    public static TestScene Scene { get; } = new("widgets", "Small parts", "Press whatever you see; the paper tells what was heard. Q lays out the balls", Build);

    /// <summary>
    /// Adds nothing to the frame's controls, so Close draws no panel and the report moves up to the
    /// top right.
    /// </summary>
    private static void Build(SceneFrame frame)
    {
        FlatBoard.AddTable();
        (string Name, Action<SceneObject> Fill)[] fields =
        [
            ("Tabs", AddTabs), ("Clicks", AddClicks), ("A panel", AddPanel), ("Sounds", AddSounds),
            ("A factor", AddFactor), ("A glow", AddGlow), ("Comes and goes", AddBlinking), ("The device", AddDevice),
            ("A link", AddLink), ("Balls", AddBalls),
        ];
        for (var i = 0; i < fields.Length; i++)
        {
            var (name, fill) = fields[i];
            // Index 5 is column 1 of row 1 and lies at 302, 268. Four columns end at 990, before
            // the report at 1006, and three rows end at 644, above the round buttons at 662. A
            // fourth row would run into those.
            var field = Frame(frame.Sheet, "frame-thin", "fill-felt-dark", Left + i % InRow * (Width + 8), Top + i / InRow * (Height + 8), Width, Height);
            Label(field, name, 14, Look.Heading, 16, 12, Width - 32, 20);
            fill(field);
        }
    }

    private static SceneObject Press(SceneObject field, string label, int place, Action? clicked = null, string kind = "ivory")
    {
        // Place 3 is column 1 of row 1, at 114, 88 within the field.
        var button = Button(field, kind, label, 16 + place % 2 * 98, 42 + place / 2 * 46, 92, 40, 15);
        button.Clicked = clicked;
        return button.Object;
    }

    private static void AddTabs(SceneObject field)
    {
        var tabs = new[] { "Heroes", "Bonds", "Items" }.Select((name, place) => AddTab(field, name, place)).ToList();
        // The tabs take places 0 to 2, which leaves 3 for this button.
        var any = Press(field, "Any", 3, kind: "blue").Add<GameButton>();
        field.Add(new TabGroupTest { buttons = tabs, bt = any });
    }

    private static GameButton AddTab(SceneObject field, string name, int place)
    {
        var tab = Node(field, name, 16 + place % 2 * 98, 42 + place / 2 * 46, 92, 40);
        tab.Add(new Image { Colour = Colour.Clear });
        // The two faces must be the first children, in this order, because they are renamed by
        // index below: ivory becomes "background", green "selectBackground".
        Caption(Picture(tab, "btn-ivory", 0, 0, 92, 40).Object, Look.Ink);
        Caption(Picture(tab, "btn-green", 0, 0, 92, 40).Object, Look.Cream);
        (tab.Transform.GetChild(0).Object.Name, tab.Transform.GetChild(1).Object.Name) = ("background", "selectBackground");
        return tab.Add<GameButton>();

        void Caption(SceneObject face, Colour colour) => Plain(face, name, 15, colour, 8, -2, 76, 40, TextAlignment.MiddleCenter);
    }

    private static void AddClicks(SceneObject field) => field.Add(new TestInput { btn = Press(field, "One", 0), btn8 = Press(field, "Eight", 1) });

    /// <summary>Clicks are heard as long as it is there.</summary>
    private static void AddPanel(SceneObject field)
    {
        var panel = Picture(field, "sheet", 16, 92, 190, 80).Object;
        Plain(panel, "Here I am", 18, Look.Ink, 0, 0, 190, 76, TextAlignment.MiddleCenter);
        // Switched off before the binder is added, so the panel starts out hidden.
        panel.SetActive(false);
        var test = field.Add(new UISoundTest { canvas = field, panelBindleBase = panel.Add<DanLevelPanelBindle>() });
        Press(field, "Open", 0, test.onOpen);
        Press(field, "Close", 1, test.onClose);
    }

    private static void AddSounds(SceneObject field)
    {
        string[] names = ["coin", "level_up", "star_up", "win"];
        // The clips keep the order of the names, so that a button's index is also that of its
        // clip.
        var test = field.Add(new TestSoundPlay { audioClips = [.. names.Select(name => Assets.Load<AudioClip>($"sound/{name}.ogg"))] });
        for (var i = 0; i < names.Length; i++)
        {
            // The loop has one variable for all its rounds. Without this copy every button would
            // pass 4, the value after the last round.
            var index = i;
            Press(field, names[i].Replace('_', ' '), i, () => test.playSound(index));
        }
    }

    private static void AddFactor(SceneObject field)
    {
        // The cast needs Label to return a RichText, and fails at once if it does not.
        var text = (RichText)Label(field, "", 19, Look.Value, 32, 70, 160, 50, TextAlignment.MiddleCenter);
        // With the pivot in the middle, a change of scale keeps the text in place. The position
        // then counts from the pivot, so it is set anew to the middle of the field: 112 across and
        // 92 down, negative because y points up here.
        text.Rect.Pivot = new Vector2(0.5f);
        text.Rect.AnchoredPosition = new Vector2(Width / 2, -Height / 2);
        field.Add(new TestTweenPulse { text = text });
    }

    private static void AddGlow(SceneObject field)
    {
        var text = Plain(field, "Orveline", 42, Colour.White, 16, 96, 190, 60, TextAlignment.MiddleCenter).Object;
        var test = field.Add(new TestGradient { iGradient = text.Add(new UIGradient { GradientType = UIGradient.Type.Horizontal }) });
        Press(field, "Glow", 0, test.onButtonClick);
    }

    /// <summary>
    /// The component sits on the coin but its button on the field, so the button does not vanish
    /// with the coin.
    /// </summary>
    private static void AddBlinking(SceneObject field) =>
        Picture(field, "coin-gold", 76, 96, 72, 72).Object.Add(new TestPlayerPref { button = Press(field, "Stay", 0) });

    private static void AddDevice(SceneObject field)
    {
        var text = Label(field, "", 15, Look.Cream, 16, 100, 190, 40);
        field.Add(new TestSDK { imeiText = text, getBtn = Press(field, "Its id", 0), oaidBtn = Press(field, "Advert id", 1) });
    }

    private static void AddLink(SceneObject field)
    {
        var text = Label(field, "See <link=\"https://example.org\"><color=#FFE6A6>example.org</color></link>", 17, Look.Cream, 16, 60, 190, 40);
        // Without this the pointer would pass through the text and not reach the link.
        text.IsRaycastTarget = true;
        text.Object.Add<TestTextLink>();
    }

    private static void AddBalls(SceneObject field)
    {
        // Path and ball serve only as patterns to copy, hence both are switched off.
        var path = Node(field, "path", 0, 0, 0, 0);
        var places = Node(Node(path, "way", 0, 0, 0, 0), "places", 0, 0, 0, 0);
        // The places are named "1" to "8" and run from -58 to 96 in steps of 22, while the sine,
        // in radians, makes them wave by up to 24 around 90.
        for (var i = 1; i <= 8; i++) Node(places, $"{i}", -80 + i * 22, 90 + 24 * MathF.Sin(i), 0, 0);
        path.SetActive(false);
        var ball = Picture(field, "pill-blue", 0, 0, 20, 20).Object;
        ball.SetActive(false);
        // Copies of the path lie 200 to the right.
        var root = Node(field, "balls", -104, 0, 0, 0);
        // For a copy under this root, -104 and the shift of 200 bring the places to 38 up to 192,
        // inside the field's width of 224.
        root.Add(new loadingTest { pathPrefab = path, ballPrefab = ball });
    }
}
