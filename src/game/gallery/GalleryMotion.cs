/*
 * Builds a page of moving things in two places at once: a framed panel of controls on the canvas,
 * and objects on the 3D stage that those controls drive. Build first finds the stage's camera,
 * because the magnifying glass and the blur are components on that camera and not on the page. The
 * helpers then fill the panel from top to bottom, at fixed offsets from its corner. State such as
 * the rank lives in the components or in variables that the click handlers capture. The stage is
 * shown on another page too, so Hand switches the glass off when this page goes away.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Gallery;

/// <summary>
/// A page beside the board: numbers that roll, texts and pictures that move, and a lens before the camera. A click on
/// the board puts the magnifying glass there.
/// </summary>
public static class GalleryMotion
{
    /// <summary>
    /// A number has five places, and its window is exactly as wide: 5 × 14 = 70.
    /// </summary>
    private const int Digits = 5;
    private const float DigitWidth = 14;
    /// <summary>
    /// The height of a digit is also the height of the window and the distance at which the waiting
    /// digits stand below it, so all three change together.
    /// </summary>
    private const float DigitHeight = 28;

    /// <summary>Builds the page below a canvas and returns its top object.</summary>
    public static SceneObject Build(SceneObject canvas, SceneObject stage)
    {
        // The camera is found even while the stage is inactive, but there must be one: without it
        // the lookup is null and the build fails here. The glass's board covers the whole page, so
        // it is made before the panel; the panel, a later sibling, lies over it and its buttons
        // get their own clicks.
        var page = new SceneObject("motion", canvas, isRect: true);
        page.Rect.Fill();
        var camera = stage.GetInChildren<Camera>(includesInactive: true)!.Object;
        AddGlass(page, camera);

        var panel = Frame(page, "frame", "fill-felt", 14, 14, 330, 560);
        AddNumbers(panel);
        AddTexts(panel);
        AddPictures(panel);
        AddBlur(panel, camera);
        AddFigures(panel, stage);
        return page;
    }

    /// <summary>
    /// The buttons change the number through the component that AddNumber returns. Hit takes 17
    /// from whatever is there, 100 to 83 to 66, while Heal sets 100 outright.
    /// </summary>
    private static void AddNumbers(SceneObject panel)
    {
        Heading(panel, "Numbers roll", 20, 16);
        var gold = AddNumber(panel, "coin-gold", 20, 42, 250);
        Button(panel, "ivory", "+ 500", 160, 42, 74, 42).Clicked = () => gold.number += 500;
        Button(panel, "ivory", "− 120", 240, 42, 74, 42).Clicked = () => gold.number -= 120;
        var health = AddNumber(panel, "icon-heart", 20, 92, 100);
        Button(panel, "red", "Hit", 160, 92, 74, 42).Clicked = () => health.number -= 17;
        Button(panel, "green", "Heal", 240, 92, 74, 42).Clicked = () => health.ShowNum(100);
    }

    /// <summary>
    /// Makes two rows of digit slots in one masked window, the shown row at y = 0 and the waiting
    /// row at y = 28, just outside the 28 high window, so that the mask hides it until it rolls in.
    /// </summary>
    private static TextAnim AddNumber(SceneObject panel, string icon, float x, float y, int value)
    {
        Picture(panel, "well", x, y, 132, 42);
        Picture(panel, icon, x + 8, y + 9, 24, 24);
        var window = Node(panel, "number", x + 38, y + 7, Digits * DigitWidth, DigitHeight);
        window.Add<RectMask>();
        // The place in this array is the digit itself, so the pictures must stay in the order 0 to
        // 9.
        Sprite[] digits = [.. Enumerable.Range(0, 10).Select(digit => PictureOf($"digit-{digit}"))];
        // Slots makes its objects while it is being enumerated. Spreading it into a list runs it
        // once for each row; handing on the bare sequence would make new slots at every pass.
        var number = window.Add(new TextAnim { _numbers = [.. Slots(0)], _unactiveNumbers = [.. Slots(DigitHeight)], duration = 0.8f });
        number.ShowNum(value);
        return number;

        // The units stand at the right; what rolls in waits below.
        IEnumerable<RichText> Slots(float y) => Enumerable.Range(1, Digits).Select(i =>
        {
            // Slots come units first: i = 1 stands at x = 56 and i = 5 at x = 0, so list index 0
            // is the units and index 4 the ten thousands.
            var slot = Node(window, "digit", (Digits - i) * DigitWidth, y, DigitWidth, DigitHeight);
            return slot.Add(new RichText { FontSize = DigitHeight * 0.9f, Sprites = digits, Alignment = TextAlignment.MiddleCenter, Wraps = false });
        });
    }

    private static void AddTexts(SceneObject panel)
    {
        Heading(panel, "Texts count, slant, fade and lead on", 20, 146);
        var count = Node(panel, "count", 20, 170, 130, 42).Add(new TextMulti { Content = "0 damage", FontSize = 17, Colour = Look.Value, Alignment = TextAlignment.MiddleLeft });
        var tweens = panel.Add<CustomTweenFun>();
        Button(panel, "ivory", "Count", 160, 170, 74, 42).Clicked = () => tweens.TextMultiTween(count, 0, 1234, 1, "%s damage");

        Label(panel, "Slanted", 17, Look.Cream, 20, 214, 84, 30).Object.Add(new TextPointMove { spacing = 6 });
        var faded = Label(panel, "<color=#FFCF45FF>gold</color> and cream", 17, Look.Cream, 110, 214, 130, 30);
        faded.Object.Add<SetTextColor>();
        // Alpha goes from 1 to 0 in 0.6 seconds and, as the second loop runs backwards, returns to
        // 1 after 1.2 seconds, so the text ends as it began.
        Button(panel, "ivory", "Fade", 240, 170, 74, 42).Clicked = () =>
            Tweens.Value(faded, 1, 0, 0.6f, alpha => faded.Colour = faded.Colour.WithAlpha(alpha)).SetLoops(2, LoopType.Yoyo);

        var link = Label(panel, "<link=https://orveline.example><color=#8FC1FF>a link</color></link>", 17, Look.Cream, 250, 214, 64, 30);
        // Pointer events reach a graphic only if it is a raycast target, which the link needs in
        // order to be clicked.
        link.IsRaycastTarget = true;
        link.Object.Add<TMPLinkBindler>();
    }

    private static void AddPictures(SceneObject panel)
    {
        Heading(panel, "Pictures fill, mirror and guide", 20, 254);
        Picture(panel, "timer", 22, 280, 60, 60);
        // The ring has the same place and size as the dial made before it, so it is drawn over it
        // and its filled part shows as the time.
        var ring = Picture(panel, "timer-ring", 22, 280, 60, 60);
        (ring.Kind, ring.FillMethod, ring.Colour) = (ImageKind.Filled, FillMethod.Clockwise, Look.Heading);
        var timer = ring.Object.Add<ImageFillAmountAnim>();
        Button(panel, "ivory", "Time", 160, 288, 74, 42).Clicked = () => timer.StartTime(1, 0, 1, 5);
        AddWings(panel);

        // The node has no size and serves as the origin: with IsLocal the points count from it, so
        // the guide's ends at x = 190 and 286 move along with the node.
        var line = Node(panel, "line", 22, 368, 0, 0).Add(new LineRenderer { IsLocal = true, StartWidth = 5, EndWidth = 5 });
        line.Colours = new Gradient((0, Look.Value), (1, Look.Heading));
        var guide = line.Object.Add(new LineAnim { _pos1 = new Vector3(190, 0, 0), _pos2 = new Vector3(286, 26, 0) });
        Button(panel, "ivory", "Guide", 240, 288, 74, 42).Clicked = guide.Play;
    }

    /// <summary>Two wings from the picture of one.</summary>
    private static void AddWings(SceneObject panel)
    {
        var wings = Node(panel, "wings", 90, 286, 60, 48);
        // Both start out filling the 60 wide node. Halving the right one's AnchorMax leaves it 0
        // to 30, its pivot then sits on x = 30, and the scale of −1 throws it over to 30 to 60.
        var (left, right) = (Wing(), Wing());
        // The right one lies over the left one and is turned over about their common edge.
        (right.Rect.AnchorMax, right.Rect.Pivot, right.Transform.LocalScale) = (new Vector2(0.5f, 1), new Vector2(1, 0.5f), new Vector3(-1, 1, 1));
        // The lower two wings are made inside the initialiser, hence after the upper two.
        // ChangeSprite comes last, when all four images are in place to receive the picture.
        wings.Add(new AssemblyComponent
        {
            left_top_image = left, leftTopTrans = left.Rect, right_top_image = right, rightTopTrans = right.Rect,
            left_bottom_image = Wing(), right_bottom_image = Wing(),
        }).ChangeSprite(PictureOf("fx-feather"));

        Image Wing()
        {
            var wing = new SceneObject("wing", wings, isRect: true);
            wing.Rect.Fill();
            return wing.Add(new Image { Colour = Look.Value, IsRaycastTarget = false });
        }
    }

    /// <summary>
    /// The switch starts off like the blur itself, and the sliders take their first values from the
    /// component, so the controls agree with the lens before anyone touches them.
    /// </summary>
    private static void AddBlur(SceneObject panel, SceneObject camera)
    {
        Heading(panel, "A lens before the camera", 20, 402);
        var blur = camera.Add(new GaussianBlur { Enabled = false, BlurSize = 1 });
        Switch(panel, false, 22, 432).Changed = isOn => blur.Enabled = isOn;
        Slider(panel, blur.BlurSize, 92, 430, 100).Changed = value => blur.BlurSize = value;
        Slider(panel, blur.Center, 206, 430, 100).Changed = value => blur.Center = value;
    }

    private static void AddGlass(SceneObject page, SceneObject camera)
    {
        var glass = camera.Add(new MagnifyingGlassTool { Enabled = false });
        var board = new SceneObject("board", page, isRect: true);
        board.Rect.Fill();
        // A fully clear image shows nothing but gives the board a surface for the pointer to hit;
        // without a graphic Hand would get no clicks.
        board.Add(new Image { Colour = Colour.Clear });
        board.Add(new Hand { Glass = glass });
    }

    private static void AddFigures(SceneObject panel, SceneObject stage)
    {
        Heading(panel, "A badge counts, figures turn and jump", 20, 476);
        var (badge, rank) = (AddBadge(stage), 7);
        badge.setEffectNum(rank, 1, 4);
        // The captured rank keeps growing while the badge gets its remainder: 7 becomes 8, and 99
        // is followed by 100 % 100 = 0, so there are never more than two digits.
        Button(panel, "ivory", "Rank", 160, 500, 74, 42).Clicked = () => badge.setEffectNum(++rank % 100, 1, 4);

        var model = Assets.Load<Model>("models/hero_fox_rogue.glb");
        var turning = model.CreateObject("turning", stage);
        turning.Transform.LocalPosition = new Vector3(6.2f, 0, -1);
        turning.Add<Rotate>();

        // Target and jumper are both children of the ground, so the 1.28 units between them stay
        // the same wherever the ground is put.
        var ground = new SceneObject("ground", stage);
        ground.Transform.LocalPosition = new Vector3(5, 0, -5);
        var target = new SceneObject("target", ground);
        target.Transform.LocalPosition = new Vector3(1.28f, 0, 0);
        var jumping = model.CreateObject("jumping", ground);
        jumping.Add<AnimatorPlayer>();
        var jump = ground.Add(new JumpAction { roleBindler = jumping, target = target.Transform });
        Button(panel, "ivory", "Jump", 240, 500, 74, 42).Clicked = jump.startJump;
    }

    /// <summary>A number that stands on the table, each digit with a dark one behind it.</summary>
    private static EffectsRank AddBadge(SceneObject stage)
    {
        var badge = new SceneObject("badge", stage);
        badge.Transform.LocalPosition = new Vector3(7.4f, 0.7f, 2.6f);
        // The front and back lists are filled in step, so one index means the same digit in both.
        // With 1, 2, 1 and 2 digits for the four variants they hold six entries each: index 0,
        // then 1 and 2, then 3, then 4 and 5.
        var (front, back, variants) = (new List<SceneObject>(), new List<SceneObject>(), new List<SceneObject>());
        for (var i = 0; i < 4; i++)
        {
            // For each language one with a single digit, and one with two.
            var variant = new SceneObject("variant", badge);
            variants.Add(variant);
            foreach (var x in i % 2 == 0 ? [0f] : new[] { -0.3f, 0.3f })
            {
                front.Add(Digit(variant, new Vector3(x, 0, 0), Colour.White));
                // The dark digit is moved a little right and down, and by 0.08 along z, away from
                // the player at −z, so that it shows as an edge behind the white one.
                back.Add(Digit(variant, new Vector3(x + 0.05f, -0.03f, 0.08f), Look.Dark));
            }
        }

        return badge.Add(new EffectsRank
        {
            EffectMatListA = [.. front], EffectMatListB = [.. back], LangueList = [.. variants],
            EffectNumList1 = [.. Enumerable.Range(0, 10).Select(digit => DigitOf(2, digit).Texture)],
        });

        static SceneObject Digit(SceneObject parent, Vector3 place, Colour colour)
        {
            var digit = new SceneObject("digit", parent);
            digit.Transform.LocalPosition = place;
            // A material of its own for each digit lets one change its picture without changing
            // the others.
            var material = new Material { Colour = colour };
            // Pictures begin above.
            material.SetTextureScale("_MainTex", new Vector2(1, -1));
            // Scale and offset belong together: v is read at 1 − v, so 0 reads 1 and 1 reads 0.
            // The scale alone would read from 0 down to −1, outside the picture.
            material.SetTextureOffset("_MainTex", Vector2.UnitY);
            digit.Add(new ModelRenderer
            {
                Mesh = BasicMeshes.Box("digit", new Vector3(-0.4f, -0.6f, 0), new Vector3(0.4f, 0.6f, 0)), SharedMaterials = [material],
            });
            return digit;
        }
    }

    /// <summary>
    /// From x = 20 a heading reaches 310, which keeps it inside the 330 wide frame.
    /// </summary>
    private static void Heading(SceneObject panel, string text, float x, float y) => Label(panel, text, 14, Look.Heading, x, y, 290, 20);

    /// <summary>Puts the glass where the player clicks.</summary>
    private sealed class Hand : Component, IPointerClickHandler
    {
        public required MagnifyingGlassTool Glass { get; init; }

        public void OnPointerClick(PointerEvent pointer)
        {
            // The first click brings the glass out; later ones just move it.
            Glass.Enabled = true;
            Glass.SetPos(pointer.Position.X, pointer.Position.Y, 0.15f);
        }

        /// <summary>
        /// The glass sits on the stage's camera, which stays in use when the pages turn to the
        /// board alone. Without this it would remain before the camera there.
        /// </summary>
        protected override void OnDisabled() => Glass.Enabled = false;
    }
}
