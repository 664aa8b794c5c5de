/*
 * Builds interface controls by stacking scene objects, images and texts, with places, sizes and
 * picture names given by the caller. Node turns a place counted from the top left into an anchored
 * rect; Show and Picture put an image on such a node, and Plain and Label a text. The larger
 * makers combine these and end by adding a Button, Toggle or Slider that is handed the rects or
 * objects it works on. The class holds no state: callers set handlers on the returned control, or
 * pass them in for Choice and Tabs.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Game.Gallery;

/// <summary>
/// Makes the controls of the interface from code, in their usual look. Places count from the top left
/// corner of the parent.
/// </summary>
internal static class WidgetMaker
{
    /// <summary>A canvas that shows 1280 x 720 whole on any screen.</summary>
    internal static SceneObject Canvas()
    {
        var canvas = new SceneObject("canvas", isRect: true);
        canvas.Add<Canvas>();
        // 0 fits the width and 1 the height, whichever is tighter, so that nothing is cut off. A
        // window of 1024 x 768 has a ratio of 1.33, below 1.78, and gets 0; one of 2560 x 1080 has
        // 2.37 and gets 1. The ratio is read once, when the canvas is made.
        canvas.Add(new CanvasScaler { MatchWidthOrHeight = Window.Size.X / Window.Size.Y < 16 / 9f ? 0 : 1 });
        return canvas;
    }

    /// <summary>
    /// Both anchors and the pivot lie at the parent's top left, so SizeDelta is the plain size and
    /// the parent's own size does not matter. Upward is positive in a rect, hence the minus: y = 20
    /// is stored as -20.
    /// </summary>
    internal static SceneObject Node(SceneObject parent, string name, float x, float y, float width, float height)
    {
        var node = new SceneObject(name, parent, isRect: true);
        (node.Rect.AnchorMin, node.Rect.AnchorMax, node.Rect.Pivot) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(0, 1));
        (node.Rect.AnchoredPosition, node.Rect.SizeDelta) = (new Vector2(x, -y), new Vector2(width, height));
        return node;
    }

    /// <summary>A picture: stretched between its borders when it has some.</summary>
    internal static Image Picture(SceneObject parent, string picture, float x, float y, float width, float height) =>
        Show(Node(parent, picture, x, y, width, height), picture);

    /// <summary>
    /// A sprite without borders is drawn as it is; one with borders is sliced, so its corners keep
    /// their shape at other sizes. Callers turn raycasts off on the returned image where it must
    /// not catch clicks.
    /// </summary>
    internal static Image Show(SceneObject node, string picture)
    {
        var sprite = PictureOf(picture);
        return node.Add(new Image { Sprite = sprite, Kind = sprite.Border == default ? ImageKind.Simple : ImageKind.Sliced });
    }

    internal static Sprite PictureOf(string name) => Assets.Load<Sprite>($"pictures/{name}.png");

    /// <summary>A digit in one of the colours that the count of heroes on the board has.</summary>
    internal static Sprite DigitOf(int colour, int digit) => Assets.Load<Sprite>($"atlases/NewPopulationNumAtlas/rk_{colour}_shuzi{digit}.png");

    /// <summary>An open frame with its filling, which is cropped and never stretched.</summary>
    internal static SceneObject Frame(SceneObject parent, string frame, string filling, float x, float y, float width, float height)
    {
        var node = Node(parent, frame, x, y, width, height);
        // Set in by 4 on all sides: a frame of 300 x 478 holds a filling of 292 x 470.
        var inside = Node(node, filling, 4, 4, width - 8, height - 8);
        inside.Add(new Image { Sprite = PictureOf(filling), Kind = ImageKind.Tiled });
        // The rail comes after the filling to be drawn over it, at full size, and lets raycasts
        // through.
        var rail = Node(node, "rail", 0, 0, width, height);
        Show(rail, frame).IsRaycastTarget = false;
        // What callers add to this node counts from the outer corner of the frame, not from the
        // filling.
        return node;
    }

    /// <summary>
    /// Call this before making the part itself, so that the part is drawn on top. For a part at 14,
    /// 14 of 300 x 478 the shadow lies at 0, 5 and measures 328 x 506.
    /// </summary>
    internal static void DropShadow(SceneObject parent, float x, float y, float width, float height)
    {
        // The picture reaches beyond the part that it belongs to.
        const float Outset = 14;
        Picture(parent, "shadow", x - Outset, y - Outset + 5, width + 2 * Outset, height + 2 * Outset).IsRaycastTarget = false;
    }

    /// <summary>A text with the soft shadow that it has on wood, felt and enamel.</summary>
    internal static Text Label(SceneObject parent, string content, float size, Colour colour, float x, float y, float width, float height, TextAlignment alignment = TextAlignment.MiddleLeft)
    {
        var text = Plain(parent, content, size, colour, x, y, width, height, alignment);
        text.Object.Add(new Shadow { Blur = 2 });
        return text;
    }

    /// <summary>A text as it stands on paper.</summary>
    internal static Text Plain(SceneObject parent, string content, float size, Colour colour, float x, float y, float width, float height, TextAlignment alignment = TextAlignment.MiddleLeft) =>
        Node(parent, "text", x, y, width, height).Add(new RichText
        {
            Content = content, FontSize = size, Colour = colour, Alignment = alignment,
            IsRaycastTarget = false, ShrinksToFit = true,
        });

    /// <summary>A text cut into brass: a light edge below it.</summary>
    internal static Text Engraved(SceneObject parent, string content, float size, float x, float y, float width, float height)
    {
        var text = Plain(parent, content, size, Look.Engraved, x, y, width, height, TextAlignment.MiddleCenter);
        text.Object.Add(new Shadow { Colour = Colour.Parse("FFF0BEA6") });
        return text;
    }

    /// <summary>
    /// The kind picks the pictures, so both its normal and its "-down" picture must exist; the
    /// disabled picture is the grey one for all kinds. The label also names the node. Clicked is
    /// left for the caller to set.
    /// </summary>
    internal static Button Button(SceneObject parent, string kind, string label, float x, float y, float width, float height, float size = 17)
    {
        var node = Node(parent, label, x, y, width, height);
        Show(node, $"btn-{kind}");
        var isIvory = kind == "ivory";
        var text = isIvory
            ? Plain(node, label, size, Colour.Parse("4A2C1C"), 8, -2, width - 16, height, TextAlignment.MiddleCenter)
            : Label(node, label, size, kind == "grey" ? Colour.Parse("E7DFD2") : Look.Cream, 8, -2, width - 16, height, TextAlignment.MiddleCenter);
        return node.Add(new Button
        {
            PressedSprite = PictureOf($"btn-{kind}-down"), DisabledSprite = PictureOf("btn-grey"), Content = text.Rect,
        });
    }

    internal static Button RoundButton(SceneObject parent, string kind, string icon, float x, float y, float size)
    {
        var node = Node(parent, icon, x, y, size, size);
        Show(node, $"pill-{kind}");
        var colour = kind == "ivory" ? Colour.Parse("4A2C1C") : Look.Cream;
        // Half the button's size and centred: at size 40 the icon lies at 10, 10 and measures 20.
        var image = Picture(node, $"icon-{icon}", size / 4, size / 4, size / 2, size / 2);
        (image.Colour, image.IsRaycastTarget) = (colour, false);
        return node.Add(new Button { PressedSprite = PictureOf($"pill-{kind}-down"), Content = image.Rect });
    }

    /// <summary>One of several buttons of which the chosen one is green.</summary>
    internal static void Choice(ToggleGroup group, float x, float y, float width, bool isOn, Action chosen, Action<SceneObject, Colour> addContent)
    {
        var node = Node(group.Object, "choice", x, y, width, 32);
        var off = Picture(node, "btn-ivory", 0, 0, width, 32).Object;
        var on = Picture(node, "btn-green", 0, 0, width, 32).Object;
        // addContent runs twice, once for each face with the colour that suits it, so it must make
        // new content at each call.
        addContent(off, Look.Ink);
        addContent(on, Look.Cream);
        // Changed also reports turning off; the test keeps the button that loses the choice from
        // calling its own action.
        node.Add(new Toggle { OnMark = on, OffMark = off, Group = group, IsOn = isOn, Changed = isNowOn => { if (isNowOn) chosen(); } });
    }

    /// <summary>
    /// The width comes from the face, which must have its size by now: a face 38 wide leaves 30 for
    /// the text. The height of 32 is that of a Choice.
    /// </summary>
    internal static void Caption(SceneObject face, string text, Colour colour) =>
        Plain(face, text, 14, colour, 4, -2, face.Rect.Size.X - 8, 32, TextAlignment.MiddleCenter);

    internal static Toggle Switch(SceneObject parent, bool isOn, float x, float y)
    {
        var node = Node(parent, "switch", x, y, 56, 28);
        Show(node, "switch-off");
        var on = Picture(node, "switch-on", 0, 0, 56, 28);
        // The track is as high as the knob and reaches 3 beyond the switch at both ends, which
        // leaves the knob 62 - 32 = 30 to travel.
        var track = Node(node, "track", -3, -2, 62, 32);
        var knob = Picture(track, "pill-ivory", 0, 0, 32, 32);
        // Clicks pass through these two to the picture on the node itself, where the Toggle sits.
        knob.IsRaycastTarget = on.IsRaycastTarget = false;
        return node.Add(new Toggle { OnMark = on.Object, Knob = knob.Rect, IsOn = isOn });
    }

    internal static Slider Slider(SceneObject parent, float value, float x, float y, float width)
    {
        var node = Node(parent, "slider", x, y, width, 32);
        // An invisible image catches the pointer over the full height of 32, since the bar, the
        // fill and the handle all let raycasts through.
        node.Add(new Image { Colour = Colour.Clear });
        Picture(node, "bar", 0, 10, width, 12).IsRaycastTarget = false;
        var fillTrack = Node(node, "fill track", 2, 12, width - 4, 8);
        // Starts without a size, because its extent is the Slider's to set from the value.
        var fill = Picture(fillTrack, "bar-old-gold", 0, 0, 0, 0);
        // Set in by half a handle at both ends, so that a handle centred on either end stays
        // within the slider. A width of 138 gives a track of 106.
        var handleTrack = Node(node, "handle track", 16, 0, width - 32, 32);
        var handle = Picture(handleTrack, "pill-ivory", 0, 0, 32, 32);
        // Centres the handle on its place along the track; vertically it still hangs from the top,
        // as Node set it.
        handle.Rect.Pivot = new Vector2(0.5f, 1);
        fill.IsRaycastTarget = handle.IsRaycastTarget = false;
        return node.Add(new Slider { Fill = fill.Rect, Handle = handle.Rect, Value = value });
    }

    /// <summary>
    /// A slider used as a gauge: it has no handle, takes no input and lets raycasts through. The
    /// colour picks the fill's picture and names the node. The fill lies 2 inside the bar, so a
    /// height of 12 leaves it 8.
    /// </summary>
    internal static Slider Bar(SceneObject parent, string colour, float value, float x, float y, float width, float height = 12)
    {
        var node = Node(parent, colour, x, y, width, height);
        Show(node, "bar").IsRaycastTarget = false;
        var track = Node(node, "track", 2, 2, width - 4, height - 4);
        var fill = Picture(track, $"bar-{colour}", 0, 0, 0, 0);
        fill.IsRaycastTarget = false;
        return node.Add(new Slider { Fill = fill.Rect, Value = value, IsInteractable = false });
    }

    /// <summary>Tabs: the chosen one stands higher and is paper.</summary>
    internal static void Tabs(SceneObject parent, ReadOnlySpan<string> labels, float x, float y, Action<int> chosen)
    {
        var group = Node(parent, "tabs", x, y, 0, 0).Add<ToggleGroup>();
        var left = 0f;
        for (var i = 0; i < labels.Length; i++)
        {
            var tab = Node(group.Object, labels[i], left, 0, 0, 44);
            // The plank starts 6 lower and is 6 shorter than the paper, so both faces end at 44.
            var off = Picture(tab, "plank", 0, 6, 0, 38);
            var on = Picture(tab, "sheet-plain", 0, 0, 0, 44);
            Label(off.Object, labels[i], 17, Look.Cream, 0, 0, 0, 38, TextAlignment.MiddleCenter);
            var text = Plain(on.Object, labels[i], 17, Look.Ink, 0, 0, 0, 44, TextAlignment.MiddleCenter);

            // The width follows from the text, so the parts above are made with width 0 and
            // measured here. A text 62 wide gives a tab of 100, and the next one starts 103
            // further on.
            var width = text.PreferredSize.X + 38;
            foreach (var rect in tab.GetAllInChildren<RectTransform>(includesInactive: true)) rect.Size = rect.Size with { X = width };
            left += width + 3;

            // The handlers would share the loop's own variable and report labels.Length after the
            // loop; the copy gives each tab its own number.
            var index = i;
            tab.Add(new Toggle
            {
                OnMark = on.Object, OffMark = off.Object, Group = group, IsOn = i == 0,
                Changed = isOn => { if (isOn) chosen(index); },
            });
        }
    }
}
