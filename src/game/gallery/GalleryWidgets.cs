/*
 * Lays out one sheet of 1280 by 720 units in three columns and fills it with working controls and
 * samples of pictures and text. Build makes the message line first and hands its Text, the toast,
 * to the helpers whose controls report there, so a press can be seen to work. Places are fixed
 * numbers counted from the top left of the parent, so moving or widening one thing means checking
 * its neighbours. What must be remembered between clicks, such as the purse's coins, is held in
 * variables that the click handlers capture. The pictures, portraits and race and job names are
 * looked up by name, so the names in the arrays must match the assets.
 */
using System.Globalization;
using System.Numerics;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Gallery;

/// <summary>
/// A page with every control of the interface in its usual look, all of them alive: press, drag, type and
/// scroll. Laid out for 1280 x 720.
/// </summary>
public static class GalleryWidgets
{
    /// <summary>
    /// Feeds both the heading and the list, so the two agree.
    /// </summary>
    private const int ListLength = 1000;

    /// <summary>
    /// A name here is at once the node's name, the message on a click and the end of a picture
    /// name, "raised-gear" for "gear", so each needs such a picture. The 36 names fill four rows of
    /// nine; one more would begin a fifth row at y = 540 and run into the heading at 546.
    /// </summary>
    private static readonly string[] Commands =
    [
        "gear", "mail", "friends", "notice", "chat", "help", "rank", "task", "bag",
        "book", "lineup", "shop", "skin", "lock", "unlock", "refresh", "sound", "music",
        "globe", "people", "star", "heart", "swords", "flame", "gavel", "bolt", "eye",
        "clock", "bars", "flag", "plus", "minus", "check", "cross", "up", "right",
    ];

    /// <summary>Builds the page below a canvas and returns its top object.</summary>
    public static SceneObject Build(SceneObject canvas)
    {
        var page = new SceneObject("widgets", canvas, isRect: true);
        page.Rect.Fill();
        // The background takes no pointer hits, as it is only there to be seen.
        Show(page, "fill-planks").IsRaycastTarget = false;
        // The light falls off towards the player.
        page.Add(new UIGradient { gradient = Gradient.Parse("0: 999999, 1: CCCCCC") });

        // Everything hangs at the middle, so that it stays together on any screen.
        var sheet = new SceneObject("sheet", page, isRect: true);
        // The design size. Helpers place things within it, while the sheet itself stays centred on
        // the page.
        sheet.Rect.SizeDelta = new Vector2(1280, 720);
        // Comes first for two reasons: the other helpers need the toast for their callbacks, and
        // the dropdown's open list must lie over the messages, which it does as a later sibling.
        var toast = AddMessages(sheet);
        AddButtons(sheet, toast);
        AddControls(sheet, toast);
        AddCards(sheet, toast);
        AddPanels(sheet);
        AddTexts(sheet);
        AddDialog(sheet, toast);
        AddBadges(sheet);
        AddTreasures(sheet);
        AddCommands(sheet, toast);
        AddList(sheet, toast);
        return page;
    }

    /// <summary>
    /// What hangs from the "buttons" node is what the grey switch acts on; the switch itself and
    /// the purse hang from the sheet.
    /// </summary>
    private static void AddButtons(SceneObject sheet, Text toast)
    {
        Heading(sheet, "Buttons: press them, or grey them out", 22, 14);
        var buttons = Node(sheet, "buttons", 20, 38, 330, 268);
        (string Kind, string Label)[] kinds = [("blue", "Do"), ("ivory", "Other"), ("green", "Chosen"), ("red", "Danger")];
        for (var i = 0; i < kinds.Length; i++)
        {
            // Declared inside the loop so that each callback keeps its own kind and label. A
            // callback that used i would see 4 by the time anyone clicks.
            var (kind, label) = kinds[i];
            Button(buttons, kind, label, 0, i * 48, 104, 42).Clicked = () => toast.Content = $"“{label}” was pressed";
            // The symbols go by the same index as the kinds: plus on blue, gear on ivory, check on
            // green and cross on red.
            var round = RoundButton(buttons, kind, new[] { "plus", "gear", "check", "cross" }[i], 112, i * 48, 42);
            round.Clicked = () => toast.Content = $"The round {kind} one";
        }

        // This turns off the button itself, apart from the group flag that the grey switch sets on
        // the parent node.
        Button(buttons, "grey", "Ready", 162, 0, 104, 42).IsInteractable = false;
        var play = Node(buttons, "play", 0, 200, 158, 66);
        Show(play, "play");
        var text = Plain(play, "Play", 27, Look.Cream, 8, -3, 142, 66, TextAlignment.MiddleCenter);
        text.Object.Add(new Outline { Colour = Colour.Parse("173A78"), Width = 2.5f });
        play.Add(new Button { PressedSprite = PictureOf("play-down"), Content = text.Rect, Clicked = () => toast.Content = "开始！ Off we go" });

        AddGreySwitch(sheet, buttons);
        AddPurse(sheet);
    }

    /// <summary>Greys a whole part of the page and brings its colours back.</summary>
    private static void AddGreySwitch(SceneObject sheet, SceneObject buttons)
    {
        // Lies within the area of the buttons node but is a child of the sheet, so it is neither
        // greyed nor locked with the others and can bring them back.
        var grey = Button(sheet, "ivory", "Grey out", 196, 86, 140, 42);
        // One material serves all greyed graphics; taking it away again means setting null, which
        // returns them to their default.
        var greyed = new Material("Custom/UI-Gray");
        var isGrey = false;
        grey.Clicked = () =>
        {
            isGrey = !isGrey;
            grey.Content!.Object.Get<Text>()!.Content = isGrey ? "Restore" : "Grey out";
            // The graphics are looked up at each click, so labels and icons below the node are
            // included along with the button faces, however many there are by then.
            foreach (var graphic in buttons.GetAllInChildren<Graphic>()) graphic.Material = isGrey ? greyed : null;
            // The first click adds the group, later ones find it again. The colour alone would
            // leave the buttons working.
            buttons.GetOrAdd<CanvasGroup>().IsInteractable = !isGrey;
        };
    }

    /// <summary>A number that rolls to its new value.</summary>
    private static void AddPurse(SceneObject sheet)
    {
        Picture(sheet, "well", 196, 182, 140, 42);
        var sparks = AddSparks(Picture(sheet, "coin-gold", 206, 190, 26, 26).Object);
        var number = Label(sheet, "250", 21, Look.Value, 240, 182, 84, 42);
        // Coins is the sum that is owed, shown is what the text has reached. They differ while the
        // number rolls.
        var (coins, shown) = (250f, 250f);
        Button(sheet, "ivory", "+ 500", 196, 134, 140, 42).Clicked = () =>
        {
            coins += 500;
            sparks.Play();
            // Ends a roll still under way, or two would write to the same text. The new one starts
            // from the shown value: a second click at 400 rolls from 400 to 1250, without a jump
            // to 750 first.
            Tweens.KillAllOf(number);
            Tweens.Value(number, shown, coins, 0.4f, value =>
            {
                shown = value;
                // The format rounds to whole coins, and the invariant culture keeps the digits the
                // same on every machine.
                number.Content = value.ToString("0", CultureInfo.InvariantCulture);
            });
        };
    }

    /// <summary>Sparks that fly from a coin: things of the scene lie among the pictures in their order.</summary>
    private static ParticleSystem AddSparks(SceneObject coin)
    {
        var effect = new SceneObject("sparks", coin);
        // The middle of the 26 by 26 coin. Here y grows upwards, unlike in the helpers'
        // coordinates, hence the minus.
        effect.Transform.LocalPosition = new Vector3(13, -13, 0);
        // Effects are made for the board, where a cell is one unit wide.
        effect.Transform.LocalScale = new Vector3(100);
        // With the scale of 100, sizes of 0.16 to 0.36 come out as 16 to 36 units on the page, and
        // the last curve shrinks each spark to nothing over its life.
        return effect.Add(new ParticleSystem
        {
            SharedMaterials = [new Material("additive") { MainTexture = Assets.Load<Texture>("pictures/fx-star.png") }],
            Bursts = [new ParticleBurst(0, 16)],
            Seconds = 0.5f,
            Speed = new FloatRange(0.6f, 1.6f),
            LifeSeconds = new FloatRange(0.3f, 0.6f),
            Gravity = 120,
            Size = new FloatRange(0.16f, 0.36f),
            StartColour = Look.Value,
            SizeOverLife = new Curve((0, 1), (1, 0)),
        });
    }

    /// <summary>
    /// The slider gives a part of one, so 0.6 reads as "60 %", and tabs count from zero, so the
    /// message adds one. The second switch has no callback and just shows the off state.
    /// </summary>
    private static void AddControls(SceneObject sheet, Text toast)
    {
        Heading(sheet, "Controls", 22, 322);
        Switch(sheet, true, 24, 352).Changed = isOn => toast.Content = isOn ? "Music on" : "Music off";
        Switch(sheet, false, 96, 352);
        Slider(sheet, 0.6f, 168, 350, 166).Changed = value => toast.Content = $"Volume {value * 100:0} %";
        Tabs(sheet, ["Heroes", "Bonds", "Items"], 20, 392, tab => toast.Content = $"Tab {tab + 1}");
        AddInput(sheet, toast);
        AddDropdown(sheet, toast);
    }

    private static void AddInput(SceneObject sheet, Text toast)
    {
        var node = Node(sheet, "input", 20, 446, 176, 42);
        Show(node, "input");
        var window = Node(node, "window", 12, 8, 152, 26);
        // Cuts off whatever part of the text runs past the 152 wide window, so it doesn't spill
        // over the field's border.
        window.Add<RectMask>();
        var label = Plain(window, "", 16, Look.Ink, 0, 0, 152, 26);
        // Long names keep their size and are cut off by the window; otherwise the text would get
        // smaller with typing.
        label.ShrinksToFit = false;
        // Lies exactly where the typed text goes, so the field is given both and can show one or
        // the other.
        var hint = Plain(window, "Your name", 16, Look.PaleInk, 0, 0, 152, 26);
        // An initialiser assigns from top to bottom, so the label, the hint and the limit are in
        // place when the first value arrives.
        node.Add(new InputField
        {
            Label = label, Placeholder = hint.Object, Limit = 24, Value = "maren",
            Submitted = name => toast.Content = $"Hello {name}",
        });
    }

    /// <summary>
    /// Builds the closed field, the list below it and one item as a pattern, then hands all three
    /// to the Dropdown with the options.
    /// </summary>
    private static void AddDropdown(SceneObject sheet, Text toast)
    {
        var node = Node(sheet, "dropdown", 204, 446, 140, 42);
        Show(node, "well");
        var caption = Label(node, "", 16, Look.Cream, 12, 0, 96, 42);
        Picture(node, "icon-down", 112, 14, 14, 14).IsRaycastTarget = false;

        // Room for four items of 34 and a padding of 6 above and below, 148 in all. The 4 stands
        // for the number of options below, so another option needs more height.
        var list = Node(node, "list", 0, 44, 140, 4 * 34 + 12);
        Show(list, "plank-dark");
        var item = Node(list, "item", 6, 6, 128, 34);
        // Invisible, but it lets the whole width of the item be hit, not just its letters.
        item.Add(new Image { Colour = Colour.Clear });
        Label(item, "", 16, Look.Cream, 8, 0, 112, 34);
        item.Add(new Button { HighlightedColour = Colour.White });
        // The padding of 6 on both sides leaves 128 of the 140, the width of an item. Items keep
        // their own height, as the layout doesn't control sizes.
        var column = list.Add(new VerticalLayoutGroup { Padding = new RectBorder(6, 6, 6, 6), ControlsSize = false });
        column.StretchesAcross = true;

        node.Add(new Dropdown
        {
            Caption = caption, List = list, Item = item, Options = ["All races", "Human 人族", "Elf 精灵", "Dwarf 矮人"],
            Changed = choice => toast.Content = $"Choice {choice}",
        });
    }

    /// <summary>
    /// Returns the text inside the dark plank, which is the one that other controls write to. The
    /// hint below it is fixed.
    /// </summary>
    private static Text AddMessages(SceneObject sheet)
    {
        Heading(sheet, "What you did, and a hint", 22, 504);
        // The shadow is made before the plank with the same place and size, so it lies beneath it.
        DropShadow(sheet, 20, 528, 324, 44);
        var toast = Picture(sheet, "plank-dark", 20, 528, 324, 44).Object;
        Picture(toast, "coin-gold", 18, 12, 21, 21);
        var text = Label(toast, "Not enough coins", 16, Look.Cream, 48, 0, 264, 44);

        DropShadow(sheet, 20, 582, 324, 122);
        var hint = Picture(sheet, "sheet", 20, 582, 324, 122).Object;
        Picture(hint, "job-knight", 16, 12, 30, 30);
        Plain(hint, "Knight 骑士", 21, Look.Ink, 54, 12, 200, 30);
        Plain(hint, "2<color=#7A5A42>/4</color>", 16, Look.Ink, 240, 12, 68, 30, TextAlignment.MiddleRight);
        Plain(hint, "<color=#2F62B8>2</color>  Knights block 15 of every hit", 14, Look.Ink, 16, 48, 292, 20);
        Plain(hint, "<b>4</b>  全体每次受击减免 25", 14, Look.PaleInk, 16, 68, 292, 20);
        return text;
    }

    /// <summary>
    /// The place in the array decides the quality: index 0 gets card back 1 and a coin with 1,
    /// index 4 gets 5 for both. Five cards of 94 with gaps of 8 reach from 370 to 872.
    /// </summary>
    private static void AddCards(SceneObject sheet, Text toast)
    {
        Heading(sheet, "Cards by quality", 372, 14);
        (string Name, string Race, string Job)[] heroes =
            [("Bramm", "dwarf", "berserk"), ("Saffron", "fox", "mage"), ("Clara", "human", "priest"), ("Mortimer", "bone", "rogue"), ("Linden", "elf", "knight")];
        for (var i = 0; i < heroes.Length; i++)
        {
            var (name, race, job) = heroes[i];
            DropShadow(sheet, 370 + i * 102, 38, 94, 146);
            var card = Picture(sheet, "sheet-plain", 370 + i * 102, 38, 94, 146).Object;
            Picture(card, $"card-back-{i + 1}", 6, 6, 82, 102).IsRaycastTarget = false;
            var window = Node(card, "portrait", 6, 6, 82, 102);
            window.Add<RectMask>();
            // The picture is larger than its window on purpose: (82 − 124) / 2 = −21 centres it
            // across, and the mask cuts off what stands out.
            var portrait = Node(window, "hero", -21, -8, 124, 124);
            portrait.Add(new Image { Sprite = Assets.Load<Sprite>($"portraits/hero_{race}_{job}_bust.png"), IsRaycastTarget = false });
            Picture(card, $"race-{race}", 7, 81, 28, 28).IsRaycastTarget = false;
            Picture(card, $"job-{job}", 37, 81, 28, 28).IsRaycastTarget = false;
            Picture(card, "coin-gold", 62, 79, 33, 33).IsRaycastTarget = false;
            Plain(card, $"{i + 1}", 19, Look.Engraved, 62, 78, 33, 33, TextAlignment.MiddleCenter);
            Plain(card, name, 17, Look.Ink, 4, 110, 86, 32, TextAlignment.MiddleCenter);
            // The button sits on the card as a whole, so the pictures on it are no raycast targets
            // and let the press through.
            card.Add(new Button { PressedColour = Colour.Parse("E8DCC4"), Clicked = () => toast.Content = $"{name} joins you" });
        }
    }

    private static void AddPanels(SceneObject sheet)
    {
        Heading(sheet, "Panels", 372, 198);
        Note(Frame(sheet, "frame", "fill-felt", 370, 222, 104, 70), "frame + felt", Look.Cream);
        Note(Frame(sheet, "frame-thin", "fill-felt-dark", 482, 222, 92, 70), "frame-thin", Look.Cream);
        Note(Frame(sheet, "frame-thin", "fill-walnut", 582, 222, 84, 70), "+ walnut", Look.Cream);
        Note(Picture(sheet, "sheet", 674, 222, 82, 70).Object, "sheet", Look.Ink);
        Note(Picture(sheet, "plaque", 764, 222, 82, 70).Object, "plaque", Look.Engraved);

        (string Picture, float Width, Colour Colour)[] parts =
            [("plank", 80, Look.Cream), ("plank-dark", 84, Look.Cream), ("plank-light", 84, Look.Ink), ("well", 68, Look.Cream), ("plaque-silver", 66, Look.Engraved), ("plaque-copper", 66, Look.Engraved)];
        // The pieces differ in width, so x is carried along: the first is 80 wide and the second
        // begins at 370 + 80 + 8 = 458.
        var x = 370f;
        foreach (var (picture, width, colour) in parts)
        {
            // Shortens "plaque-silver" to "silver" so that the name fits on a piece 66 wide; names
            // without the prefix stay whole.
            Note(Picture(sheet, picture, x, 300, width, 40).Object, picture.Replace("plaque-", "", StringComparison.Ordinal), colour);
            x += width + 8;
        }

        Heading(sheet, "Bars", 372, 354);
        (string Colour, float Value)[] bars = [("green", 0.7f), ("amber", 0.4f), ("red", 0.2f), ("blue", 0.6f), ("gold", 0.8f)];
        // Bars stand 74 apart and are 66 wide, so the fifth ends at 734, before the timer at 748.
        for (var i = 0; i < bars.Length; i++) Bar(sheet, bars[i].Colour, bars[i].Value, 372 + i * 74, 379, 66);
        Picture(sheet, "timer", 748, 366, 34, 34);
        var timer = Picture(sheet, "timer-ring", 748, 366, 34, 34);
        (timer.Kind, timer.FillMethod, timer.FillAmount, timer.Colour) = (ImageKind.Filled, FillMethod.Clockwise, 0.7f, Look.Heading);
    }

    private static void AddTexts(SceneObject sheet)
    {
        Heading(sheet, "Text", 372, 412);
        var title = Plain(sheet, "Title 42", 42, Look.Value, 372, 432, 152, 56);
        title.Object.Add(new Outline { Colour = Look.Dark.WithAlpha(0.92f), Width = 2.5f });
        Label(sheet, "Panel 30", 30, Look.Cream, 536, 432, 122, 56);
        Label(sheet, "Heading 21", 21, Look.Cream, 671, 432, 112, 56);
        Label(sheet, "标题 Text 16", 16, Look.Cream, 372, 488, 100, 26);
        Plain(sheet, "标签 Label 14", 14, Look.PaleCream, 476, 488, 96, 26);
        Plain(sheet, "注释 12", 12, Look.PaleCream, 576, 488, 48, 26);
        Label(sheet, "Value +12", 16, Look.Value, 628, 488, 80, 26);
        var onScene = Plain(sheet, "On the scene", 16, Look.Cream, 712, 488, 110, 26);
        onScene.Object.Add(new Outline { Colour = Look.Dark });

        FightNumber(sheet, "74", 25, "FFF6E0", "F3C98A", 366, 40);
        FightNumber(sheet, "486", 38, "FFF2A0", "FF8A2A", 410, 78);
        FightNumber(sheet, "112", 27, "E6F3FF", "6FB0FF", 494, 60);
        FightNumber(sheet, "+35", 25, "EAFFD6", "6FD062", 560, 54);
        string[] stars = ["copper", "silver", "silver", "gold", "gold", "gold"];
        var x = 634f;
        for (var i = 0; i < stars.Length; i++)
        {
            Picture(sheet, $"star-{stars[i]}", x, 525, 22, 22);
            // Puts the wider step after the first and third star, which groups them as one copper,
            // two silver and three gold: x is 634, then 662 and 682, then 710, 730 and 750.
            x += i is 0 or 2 ? 28 : 20;
        }
    }

    /// <summary>
    /// The gradient counts from the bottom, so the lower colour stands at 0 and the upper at 1.
    /// </summary>
    private static void FightNumber(SceneObject sheet, string number, float size, string above, string below, float x, float width)
    {
        var text = Plain(sheet, number, size, Colour.White, x, 514, width, 44, TextAlignment.MiddleCenter);
        text.Object.Add(new UIGradient { gradient = Gradient.Parse($"0: {below}, 1: {above}") });
        // The outline grows with the digits: about 2.3 at size 25 and 3.5 at size 38, so small
        // numbers aren't swallowed by it.
        text.Object.Add(new Outline { Colour = Colour.Parse("2A120A"), Width = size / 11 });
    }

    /// <summary>
    /// Neither button closes the dialog; both write to the toast, so it stays on show as a sample.
    /// </summary>
    private static void AddDialog(SceneObject sheet, Text toast)
    {
        DropShadow(sheet, 370, 576, 502, 132);
        var dialog = Frame(sheet, "frame", "fill-paper", 370, 576, 502, 132);
        Plain(dialog, "Leave the match? The others play on without you.", 16, Look.Ink, 24, 32, 454, 26, TextAlignment.MiddleCenter);
        Button(dialog, "ivory", "Stay", 94, 66, 150, 42, 18).Clicked = () => toast.Content = "You stay. 很好！";
        Button(dialog, "red", "Leave", 258, 66, 150, 42, 18).Clicked = () => toast.Content = "The door is locked";
        // Made last so that it lies over the frame, and raised by 14 so that it sits across the
        // upper edge. (502 − 160) / 2 = 171 centres it.
        var plaque = Picture(dialog, "plaque", 171, -14, 160, 34).Object;
        Engraved(plaque, "Leave", 18, 0, 0, 160, 33);
    }

    private static void AddBadges(SceneObject sheet)
    {
        Heading(sheet, "Races are round, jobs are shields; unlit is wood", 898, 14);
        // Runs over races and jobs together, so both arrays must have at least six names.
        for (var i = 0; i < 6; i++)
        {
            var (race, job) = (GalleryStage.Races[i], GalleryStage.Jobs[i]);
            Badge(sheet, $"race-{race}", race, 896 + i * 60, 38);
            Badge(sheet, $"job-{job}", job, 896 + i * 60, 106);
            // One row shows both unlit kinds: the first three places take races 0 to 2, the last
            // three jobs 0 to 2. At i = 4 that is job 1, "job-mage-off".
            var unlit = i < 3 ? $"race-{race}-off" : $"job-{GalleryStage.Jobs[i - 3]}-off";
            Picture(sheet, unlit, 904 + i * 60, 174, 36, 36);
        }
    }

    private static void Badge(SceneObject sheet, string picture, string name, float x, float y)
    {
        Picture(sheet, picture, x + 4, y, 44, 44);
        // Makes "Human" from "human". The name must have at least one letter, or reading name[0]
        // throws.
        var label = char.ToUpper(name[0], CultureInfo.InvariantCulture) + name[1..];
        // A label of 60 fills the whole step between badges, and starting it 4 to the left puts
        // its middle, x + 26, under the middle of the picture.
        Label(sheet, label, 12, Look.Cream, x - 4, y + 45, 60, 16, TextAlignment.MiddleCenter);
    }

    private static void AddTreasures(SceneObject sheet)
    {
        Heading(sheet, "Coins, leagues, equipment", 898, 226);
        Picture(sheet, "coin-gold", 898, 258, 40, 40);
        Picture(sheet, "coin-silver", 946, 258, 40, 40);
        Picture(sheet, "ticket", 994, 261, 41, 34);
        string[] leagues = ["copper-1", "silver-2", "gold-3"];
        for (var i = 0; i < leagues.Length; i++) Picture(sheet, $"league-{leagues[i]}", 1063 + i * 73, 252, 65, 52);

        string[] things = ["potion", "ring", "armour", "staff", "sword", "boots"];
        for (var i = 0; i < things.Length; i++)
        {
            var slot = Picture(sheet, "well", 898 + i * 60, 312, 52, 52).Object;
            // There are six things but the tiles stop at 5, so the boots share the last tile with
            // the sword.
            Picture(slot, $"tile-{Math.Min(i + 1, 5)}", 5, 5, 42, 42);
            Picture(slot, $"raised-{things[i]}", 10, 10, 32, 32);
        }
    }

    private static void AddCommands(SceneObject sheet, Text toast)
    {
        Heading(sheet, "Commands", 898, 376);
        var grid = Node(sheet, "commands", 896, 396, 364, 144);
        // The layout places the cells, which is why they are made at 0, 0. Nine columns of 40 take
        // 360 of the 364 units.
        grid.Add(new GridLayoutGroup { CellSize = new Vector2(40, 36), Columns = 9 });
        foreach (var command in Commands)
        {
            var cell = Node(grid, command, 0, 0, 40, 36);
            cell.Add(new Image { Colour = Colour.Clear });
            var icon = Picture(cell, $"raised-{command}", 4, 2, 32, 32);
            (icon.Colour, icon.IsRaycastTarget) = (Look.Cream, false);
            // The clear image on the cell catches the press over its whole area, while Target
            // points to the icon so that the press is seen there.
            cell.Add(new Button { Target = icon, Content = icon.Rect, Clicked = () => toast.Content = command });
        }
    }

    /// <summary>A thousand rows, of which only the visible ones exist.</summary>
    private static void AddList(SceneObject sheet, Text toast)
    {
        Heading(sheet, $"{ListLength:N0} rows", 898, 546);
        // The corner stays free for the button that turns the page.
        var frame = Frame(sheet, "frame-thin", "fill-felt-dark", 896, 566, 324, 142);
        var window = Node(frame, "window", 12, 12, 282, 118);
        // Gives the window a surface for the pointer in the gaps between the rows as well.
        window.Add(new Image { Colour = Colour.Clear });
        window.Add<RectMask>();
        var content = Node(window, "content", 0, 0, 282, 0);

        // A pattern for the rows. Its text and head stay empty here, because ShowItem fills them
        // in for a given index.
        var row = Node(content, "row", 0, 0, 278, 34);
        Show(row, "plank");
        Picture(row, "portrait-back", 6, 3, 28, 28).IsRaycastTarget = false;
        Node(row, "head", 6, 3, 28, 28).Add(new CircleImage { IsRaycastTarget = false });
        Picture(row, "portrait-ring", 5, 2, 30, 30).IsRaycastTarget = false;
        Label(row, "", 14, Look.Cream, 42, 0, 228, 34);
        row.Add(new Button { PressedColour = Colour.Parse("C8B8A8") });

        var track = Picture(frame, "bar", 298, 12, 12, 118);
        var handle = Picture(track.Object, "bar-old-gold", 0, 0, 0, 0);
        // Presses go through the handle to the track, which carries the Scrollbar.
        handle.IsRaycastTarget = false;
        var bar = track.Object.Add(new Scrollbar { Handle = handle.Rect, IsVertical = true });

        window.Add(new ScrollView { Content = content.Rect, VerticalBar = bar });
        // A row and its gap take 38 units, so the 118 high window has room for about three at a
        // time.
        window.Add(new LoopList
        {
            Item = row, Count = ListLength, Spacing = new Vector2(0, 4),
            ShowItem = (item, index) =>
            {
                // Everything that depends on the index is set here, so an item can stand for any
                // row. The row holds a single Text, and the head is found by its node's name.
                var text = item.GetInChildren<Text>()!;
                // The race changes with every row and the job after six, so all 36 pairs pass
                // before one returns. Index 7 gives race 1 and job 1, which reads "8  Elf mage".
                var (race, job) = (GalleryStage.Races[index % 6], GalleryStage.Jobs[index / 6 % 6]);
                item.Child("head")!.Get<CircleImage>()!.Sprite = Portrait(race, job, "head");
                text.Content = $"{index + 1}  {char.ToUpper(race[0], CultureInfo.InvariantCulture)}{race[1..]} {job} <color=#FFE6A6>第 {index + 1} 名</color>";
                // Assigned rather than added, so an item that is filled again answers for its new
                // row alone.
                item.Get<Button>()!.Clicked = () => toast.Content = $"Row {index + 1}";
            },
        });
    }

    /// <summary>
    /// Race, job and part make up the file name, so a portrait must exist for each pair that the
    /// list can show.
    /// </summary>
    private static Sprite Portrait(string race, string job, string part) =>
        Assets.Load<Sprite>($"portraits/hero_{race}_{job}_{part}.png");

    /// <summary>
    /// Headings keep size 14 even when a text is longer than its 360 units, so they look alike all
    /// over the sheet.
    /// </summary>
    private static void Heading(SceneObject sheet, string text, float x, float y) =>
        Plain(sheet, text, 14, Look.Heading, x, y, 360, 17).ShrinksToFit = false;

    /// <summary>
    /// Takes its size from the part, with 4 units free on either side, so the part must have its
    /// width already: 104 leaves 96 for the text.
    /// </summary>
    private static void Note(SceneObject part, string text, Colour colour) =>
        Plain(part, text, 12, colour, 4, 0, part.Rect.Width - 8, part.Rect.Height, TextAlignment.MiddleCenter);
}
