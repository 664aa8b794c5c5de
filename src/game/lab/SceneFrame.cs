/*
 * Builds the fixed surroundings of a test scene on one canvas: a shade, then the sheet for the
 * scene, then the frame with title, controls, neighbours and keys, so that each later layer lies
 * over the earlier ones. The constructor does all of this at once. After it the scene puts its
 * parts into Sheet and Controls, and Close must come last, because the panel takes its height from
 * the controls added by then. Two small components work on from frame to frame: one listens for
 * keys, the other measures the frame rate.
 */
using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Lab;

/// <summary>
/// What all test scenes have around their stage: title and help above, controls at the right, and the way to the neighbours and
/// out below. Laid out for 1280 x 720.
/// </summary>
internal sealed class SceneFrame
{
    private static readonly Colour _helpColour = Colour.Parse("FFE9BD");

    /// <summary>
    /// Parent of title, controls, buttons and key hints, so switching it off hides them together
    /// while the stage stays. It must be set before the Add methods run, since they draw into it.
    /// </summary>
    private readonly SceneObject _frame;

    /// <param name="turn">goes on by so many scenes</param>
    public SceneFrame(TestScene scene, int number, int count, Action<int> turn)
    {
        var canvas = Canvas();
        AddShade(canvas);
        Sheet = AddSheet(canvas, "stage");
        _frame = AddSheet(canvas, "frame");
        Controls = new SceneControls(_frame);

        AddTitle(scene);
        AddNeighbours(number, count, turn);
        AddKeys();
        // Sits on the canvas and not in the frame that it switches off, so it stays active while
        // the frame is hidden and a second F1 can bring it back.
        canvas.Add(new Keys { Frame = _frame });
    }

    /// <summary>For what the scene itself has of the interface.</summary>
    public SceneObject Sheet { get; }

    public SceneControls Controls { get; }

    /// <summary>The scene has put in all that it has.</summary>
    public void Close() => Controls.Close();

    private static SceneObject AddSheet(SceneObject canvas, string name)
    {
        // Both sheets have the same size, so a position means the same place on the stage as in
        // the frame.
        var sheet = new SceneObject(name, canvas, isRect: true);
        sheet.Rect.SizeDelta = new Vector2(1280, 720);
        return sheet;
    }

    /// <summary>Darkens the edges, so that one can read what stands there.</summary>
    private static void AddShade(SceneObject canvas)
    {
        // Anchored to both upper corners with its pivot on the upper edge, the shade hangs 130
        // down from the top. The 0 in its size means no difference from the canvas width, so it
        // also covers what is wider than 1280.
        var above = Show(new SceneObject("shade", canvas, isRect: true), "shade-top");
        (above.Colour, above.IsRaycastTarget) = (Colour.White.WithAlpha(0.6f), false);
        (above.Rect.AnchorMin, above.Rect.AnchorMax, above.Rect.Pivot) = (Vector2.UnitY, Vector2.One, new Vector2(0.5f, 1));
        above.Rect.SizeDelta = new Vector2(0, 130);
    }

    private void AddTitle(TestScene scene)
    {
        // The plaque starts without a width, because that follows from the title, which can be
        // measured only once it exists.
        var plaque = Picture(_frame, "plaque", 16, 14, 0, 46);
        var title = Engraved(plaque.Object, scene.Title, 22, 16, 0, 0, 44);
        title.ShrinksToFit = false;
        // A title that wants 200 gives 204 here, a plaque of 236, and a help text from 268 to
        // 1004, just before the controls at 1006.
        var width = title.PreferredSize.X + 4;
        (title.Rect.Size, plaque.Rect.Size) = (title.Rect.Size with { X = width }, plaque.Rect.Size with { X = width + 32 });
        // The shadow needs the final width and so comes after the plaque, which then has to move
        // to the end to lie above it.
        DropShadow(_frame, 16, 14, width + 32, 46);
        plaque.Transform.SetAsLastSibling();
        OnScene(scene.Help, 16, width + 64, 14, 940 - width, 46);
    }

    private void AddNeighbours(int number, int count, Action<int> turn)
    {
        // Passes only the step. The caller wraps round, so going back from the first scene leads
        // to the last.
        RoundButton(_frame, "ivory", "left", 16, 662, 44).Clicked = () => turn(-1);
        RoundButton(_frame, "ivory", "right", 69, 662, 44).Clicked = () => turn(1);
        OnScene($"Scene {number} of {count}", 16, 127, 662, 140, 44);
    }

    private void AddKeys()
    {
        AddKey("F1", "hide", 1056);
        AddKey("Esc", "leave", 1138);
        var rate = OnScene("", 14, 1216, 670, 50, 22);
        rate.Alignment = TextAlignment.MiddleRight;
        rate.Colour = Look.PaleCream;
        rate.Object.Add(new FrameRate { Label = rate });
    }

    private void AddKey(string key, string deed, float x)
    {
        // Two letters give a cap of 25, three give 31. The hint for F1 thus runs from 1088 to
        // 1138, where the next cap begins.
        var width = key.Length * 6 + 13f;
        var cap = Picture(_frame, "sheet-plain", x, 670, width, 22);
        Plain(cap.Object, key, 12, Look.Ink, 1, -1, width - 2, 22, TextAlignment.MiddleCenter);
        OnScene(deed, 14, x + width + 7, 670, 50, 22);
    }

    private Text OnScene(string content, float size, float x, float y, float width, float height)
    {
        var text = Plain(_frame, content, size, _helpColour, x, y, width, height);
        text.Object.Add(new Outline { Colour = Look.Dark });
        return text;
    }

    private sealed class Keys : Component
    {
        public required SceneObject Frame { get; init; }

        protected override void OnFrame(float seconds)
        {
            if (Input.WentDown(Key.F1)) Frame.SetActive(!Frame.IsSelfActive);
            if (Input.WentDown(Key.Escape)) Window.IsClosing = true;
        }
    }

    /// <summary>Counts the frames of each second.</summary>
    private sealed class FrameRate : Component
    {
        private double _since = Time.Unscaled;
        private int _frames;

        public required Text Label { get; init; }

        protected override void OnFrame(float seconds)
        {
            _frames++;
            // Divides by the time that really passed, as a frame seldom ends on the full second:
            // 61 frames in 1.02 seconds show as 60. Until the first second is over the label stays
            // empty.
            var passed = Time.Unscaled - _since;
            if (passed < 1) return;

            Label.Content = string.Create(CultureInfo.InvariantCulture, $"{_frames / passed:0} / s");
            (_since, _frames) = (Time.Unscaled, 0);
        }
    }
}
