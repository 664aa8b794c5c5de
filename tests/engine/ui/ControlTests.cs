/*
 * Plays buttons, toggles, sliders, input fields, dialogs, dropdowns and scrolling lists as a
 * player would, with a made-up pointer and keyboard. Each test builds its controls on a fresh
 * Screen, lays them out with a first Play, gives input through FakeInput and plays again before it
 * looks at values, callbacks or EventSystem.Selected. Several inputs may be given before one Play
 * and are handled in their order. Positions are x, y, width and height from the lower left corner
 * of the parent, so the expected pointer hits follow from the numbers given to Add. AddField and
 * AddList build the larger controls.
 */
using System.Numerics;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Engine.Tests.UI;

public sealed class ControlTests
{
    /// <summary>
    /// Both the button's own switch and that of a group above it must be on. The local Click
    /// compares the count before and after, so each refusal is checked on its own.
    /// </summary>
    [Fact]
    public void AButtonAnswersOnlyWhileItMay()
    {
        using var screen = new Screen();
        var clicks = 0;
        var group = screen.Add<CanvasGroup>("group", 0, 0, 200, 200);
        var button = screen.Add<Image>("button", 0, 0, 100, 40, group.Object).Object.Add(new Button { Clicked = () => clicks++ });
        screen.Play();

        Click(allowed: true);
        button.IsInteractable = false;
        Click(allowed: false);
        button.IsInteractable = true;
        group.IsInteractable = false;
        Click(allowed: false);
        group.IsInteractable = true;
        // Enter comes without another click of the pointer, so the second of the two counted
        // clicks is owed to the keyboard.
        FakeInput.Press(Key.Enter);
        screen.Play();
        Assert.Equal(2, clicks);

        void Click(bool allowed)
        {
            var before = clicks;
            FakeInput.Click(button.Object);
            screen.Play();
            Assert.Equal(allowed ? before + 1 : before, clicks);
        }
    }

    [Fact]
    public void AButtonShowsThatItIsPressed()
    {
        using var screen = new Screen();
        var pressed = Sprite.Whole(Texture.Placeholder("pressed"));
        var image = screen.Add<Image>("button", 0, 0, 100, 40);
        var label = screen.Add<Text>("label", 0, 10, 100, 20, image.Object);
        image.Object.Add(new Button { PressedSprite = pressed, Content = label.Rect });
        screen.Play();

        FakeInput.Press(new Vector2(50, 20));
        screen.Play();
        // The label was placed at 10 and sinks by 2 with the pressed button; letting go must bring
        // back exactly 10, not a position that drifts with every press.
        Assert.Equal((pressed, 8f), (image.OverrideSprite, label.Rect.AnchoredPosition.Y));

        FakeInput.Release(new Vector2(50, 20));
        screen.Play(frames: 10);
        Assert.Equal((null, 10f), (image.OverrideSprite, label.Rect.AnchoredPosition.Y));

        // Its window closes under the pointer.
        FakeInput.Press(new Vector2(50, 20));
        screen.Play();
        // The pointer is never released here, so the pressed look has to be taken back because the
        // object is switched off, not because of a release.
        image.Object.SetActive(false);
        screen.Play();
        image.Object.SetActive(true);
        Assert.Null(image.OverrideSprite);
    }

    [Fact]
    public void OneToggleOfAGroupIsOn()
    {
        using var screen = new Screen();
        var group = screen.Add<ToggleGroup>("group", 0, 0, 300, 40);
        var changes = new List<string>();
        var toggles = Enumerable.Range(0, 3).Select(i => screen.Add<Image>("tab", i * 100, 0, 100, 40, group.Object).Object.Add(
            new Toggle { Group = group, IsOn = i == 0, Changed = isOn => changes.Add($"{i} {isOn}") })).ToList();
        screen.Play();

        FakeInput.Click(toggles[2].Object);
        // The second click hits the toggle that is already on. In a group it stays on and reports
        // nothing, which is why only two changes are expected.
        FakeInput.Click(toggles[2].Object);
        screen.Play();

        Assert.Equal([false, false, true], toggles.Select(toggle => toggle.IsOn));
        // The toggle that goes off reports before the one that comes on, and the first one being
        // on from the start is no change.
        Assert.Equal(["0 False", "2 True"], changes);
    }

    [Fact]
    public void ASliderFollowsThePointerAndTheArrowKeys()
    {
        using var screen = new Screen();
        var values = new List<float>();
        var slider = screen.Add<Image>("slider", 100, 0, 200, 20).Object.Add(
            new Slider { Max = 10, HasWholeNumbers = true, Changed = values.Add });
        screen.Play();

        // The slider spans x 100 to 300, so pressing at 200 is halfway and gives 5; 900 is far
        // beyond the right end and is held at 10.
        FakeInput.Drag(new Vector2(200, 10), new Vector2(900, 10), steps: 1);
        screen.Play();

        FakeInput.Press(Key.Left);
        FakeInput.Press(Key.Right);
        FakeInput.Press(Key.Right);
        screen.Play();

        // Left steps to 9 and Right back to 10. The second Right finds the slider at its end, and
        // no fifth value is reported.
        Assert.Equal([5f, 10f, 9f, 10f], values);
        // Lowering Max below the present value of 10 pulls the value down with it.
        slider.Max = 8;
        Assert.Equal(8, slider.Value);
    }

    [Fact]
    public void TheFieldTakesWhatIsTyped()
    {
        using var screen = new Screen();
        var (first, second) = (AddField(screen, 0), AddField(screen, 100));
        var submitted = "";
        second.Submitted = text => submitted = text;
        second.Limit = 6;
        screen.Play();

        FakeInput.Click(first.Object);
        // The tag is text like any other in a field: it must come back unchanged in Value. Home
        // and Delete take the first character, then End, Shift+Left and Backspace choose and
        // remove the final "e", leaving "家 <b>on".
        FakeInput.Type("玩家 <b>one");
        FakeInput.Press(Key.Home);
        FakeInput.Press(Key.Delete);
        FakeInput.Press(Key.End);
        FakeInput.Press(Key.Left, Key.LeftShift);
        FakeInput.Press(Key.Backspace);
        FakeInput.Press(Key.Tab);
        // Tab has moved on to the second field, whose limit of 6 keeps "much t" of what is typed.
        // Enter then submits that value.
        FakeInput.Type("much too long");
        FakeInput.Press(Key.Enter);
        screen.Play();

        Assert.Equal(("家 <b>on", "much t", "much t"), (first.Value, second.Value, submitted));

        // Choosing all, cutting and pasting gives "much t" back with the caret behind it, so
        // Backspace takes the "t" alone. This also shows that the field still takes keys after
        // Enter.
        FakeInput.Press(Key.A, Key.LeftControl);
        FakeInput.Press(Key.X, Key.LeftControl);
        FakeInput.Press(Key.V, Key.LeftControl);
        FakeInput.Press(Key.Backspace);
        screen.Play();
        Assert.Equal("much ", second.Value);

        FakeInput.Press(Key.Escape);
        screen.Play();
        Assert.Equal("much ", second.Value);

        // Who clicks elsewhere doesn't write any more.
        FakeInput.Click(new Vector2(600, 600));
        FakeInput.Type("x");
        screen.Play();
        Assert.Equal("much ", second.Value);

        // Nor does a field that has gone keep the keys from others.
        second.Edit();
        second.Object.SetActive(false);
        screen.Play();
        Assert.Null(EventSystem.Selected);
    }

    /// <summary>All of "one two" is chosen when the keys are pressed.</summary>
    [Theory]
    [InlineData("x")]
    [InlineData("xone two", Key.Left)]
    [InlineData("one twox", Key.Right)]
    [InlineData("one twxo", Key.Right, Key.Left)]
    [InlineData("x", Key.Backspace)]
    [InlineData("xne two", Key.Home, Key.Delete)]
    public void WhatIsChosenIsReplacedOrLeft(string expected, params Key[] keys)
    {
        using var screen = new Screen();
        var field = AddField(screen, 0);
        field.Value = "one two";
        field.Edit();
        screen.Play();

        // Left and Right first only drop the choice and put the caret at its start or end; a
        // further Left steps one letter, giving "one twxo". Backspace removes the whole choice.
        // Home drops it too, so Delete takes just the "o" and the x lands before "ne two".
        foreach (var key in keys) FakeInput.Press(key);
        FakeInput.Type("x");
        screen.Play();

        Assert.Equal(expected, field.Value);
    }

    [Fact]
    public void EnterAndEscapeGoToTheTopmostWindow()
    {
        using var screen = new Screen();
        var pressed = new List<string>();
        var below = AddButton("below", 300);
        // Selected before the window exists, so this button would get Enter if the dialog didn't
        // come first.
        EventSystem.Select(below.Object);
        var window = screen.Add<Image>("window", 0, 0, 200, 200).Object;
        var (yes, no) = (AddButton("yes", 0), AddButton("no", 60));
        window.Add(new Dialog { Default = yes.Object, Cancel = no.Object });
        screen.Play();

        FakeInput.Press(Key.Enter);
        FakeInput.Press(Key.Escape);
        screen.Play();
        // With the dialog gone Escape has nobody to answer it, and Enter reaches the selected
        // button again. Hence three entries for four keys.
        window.SetActive(false);
        FakeInput.Press(Key.Escape);
        FakeInput.Press(Key.Enter);
        screen.Play();

        Assert.Equal(["yes", "no", "below"], pressed);

        Button AddButton(string name, float x) =>
            screen.Add<Image>(name, x, 0, 50, 20).Object.Add(new Button { Clicked = () => pressed.Add(name) });
    }

    [Fact]
    public void TheTabKeySkipsWhatLiesBehindAWindow()
    {
        using var screen = new Screen();
        // Lies at x 100 to 150 and y 0 to 20, wholly under the window that is added after it.
        screen.Add<Image>("covered", 100, 0, 50, 20).Object.Add<Button>();
        var window = screen.Add<Image>("window", 100, 0, 300, 300).Object;
        var first = screen.Add<Image>("first", 0, 0, 100, 20, window).Object.Add<Button>().Object;
        var second = screen.Add<Image>("second", 0, 60, 100, 20, window).Object.Add<Button>().Object;
        screen.Play();

        var visited = new List<SceneObject?>();
        // Three times Tab goes first, second and round to first again; with Shift held it goes
        // backwards from the first to the last.
        foreach (var held in new Key[][] { [], [], [], [Key.LeftShift] })
        {
            FakeInput.Press(Key.Tab, held);
            screen.Play();
            visited.Add(EventSystem.Selected);
        }

        Assert.Equal([first, second, first, second], visited);
    }

    /// <summary>Two columns of three, of which the second lies a little lower.</summary>
    [Theory]
    [InlineData("a1", Key.Down, "a2")]
    [InlineData("a1", Key.Right, "b1")]
    [InlineData("b2", Key.Up, "b1")]
    [InlineData("b3", Key.Left, "a3")]
    public void AnArrowKeyGoesToTheNextControlOnItsWay(string from, Key key, string expected)
    {
        using var screen = new Screen();
        // Column a stands at heights 340, 280 and 220, column b at 320, 260 and 200. From b3 the
        // way left thus leads to a3, 20 higher, and not to a2, 80 higher; no two controls of
        // different columns share a height.
        var controls = (from column in "ab" from row in Enumerable.Range(1, 3)
            select screen.Add<Image>($"{column}{row}", (column - 'a') * 120, 400 - row * 60 - (column - 'a') * 20, 100, 40).Object.Add<Button>().Object).ToList();
        EventSystem.Select(controls.Single(control => control.Name == from));
        screen.Play();

        FakeInput.Press(key);
        screen.Play();

        Assert.Equal(expected, EventSystem.Selected!.Name);
    }

    [Fact]
    public void APasswordIsNeitherShownNorCopied()
    {
        using var screen = new Screen();
        var field = AddField(screen, 0);
        field.IsPassword = true;
        // The clipboard is set beforehand so that nothing another test left there decides the
        // result.
        Device.Current.Clipboard = "";
        screen.Play();

        FakeInput.Click(field.Object);
        FakeInput.Type("秘密x");
        FakeInput.Press(Key.A, Key.LeftControl);
        FakeInput.Press(Key.C, Key.LeftControl);
        FakeInput.Press(Key.X, Key.LeftControl);
        screen.Play();

        // One dot for each of the three characters. That they are still there after Ctrl+X shows
        // that cutting a password removes nothing either.
        Assert.Equal(("•••", ""), (field.Label!.Content, Device.Current.Clipboard));
    }

    [Fact]
    public void ADropdownChoosesFromItsList()
    {
        using var screen = new Screen();
        var box = screen.Add<Image>("box", 0, 300, 100, 40);
        var caption = screen.Add<Text>("caption", 0, 0, 100, 40, box.Object);
        // The list hangs below the box, from y 300 down to 100. As the layout leaves the sizes
        // alone, each item keeps its height of 40.
        var list = screen.Add<VerticalLayoutGroup>("list", 0, -200, 100, 200, box.Object);
        list.ControlsSize = false;
        var item = screen.Add<Image>("item", 0, 0, 100, 40, list.Object);
        item.Object.Add<Button>();
        screen.Add<Text>("text", 0, 0, 100, 40, item.Object);
        var dropdown = box.Object.Add(new Dropdown { Caption = caption, List = list.Object, Item = item.Object, Options = ["a", "b", "c"] });
        screen.Play();

        FakeInput.Click(box.Object);
        screen.Play();
        // The options lie at 260 to 300, 220 to 260 and 180 to 220, so 240 is the middle of "b",
        // index 1.
        FakeInput.Click(new Vector2(50, 240));
        screen.Play(frames: 2);
        Assert.Equal((1, "b", false), (dropdown.Value, caption.Content, dropdown.IsOpen));

        FakeInput.Click(box.Object);
        screen.Play();
        // A click beside the open list closes it and keeps the choice. Afterwards nothing may be
        // left there that would catch the pointer.
        FakeInput.Click(new Vector2(900, 600));
        screen.Play();
        Assert.Equal((1, false), (dropdown.Value, dropdown.IsOpen));
        Assert.Empty(EventSystem.CastAll(new Vector2(900, 600)));
    }

    [Fact]
    public void ALongListKeepsOnlyTheItemsThatAreSeen()
    {
        using var screen = new Screen();
        var (scroll, list) = AddList(screen, count: 5000);
        screen.Play(frames: 2);
        // Five items of 40 fill the window of 200; one more is kept ready at the edge.
        Assert.Equal(Enumerable.Range(0, 6).Select(i => $"{i}"), Shown());

        list.ScrollTo(4000);
        screen.Play();
        Assert.Equal(Enumerable.Range(4000, 6).Select(i => $"{i}"), Shown());
        // ScrollTo puts the item at the top of the window, at y 160 to 200, whose middle is 180.
        Assert.Equal(new Vector2(50, 180), FakeInput.MiddleOf(list.Find(4000)!));

        // What it tells has changed.
        list.ShowItem = (node, index) => node.Get<Text>()!.Content = $"{-index}";
        list.Refresh();
        screen.Play();
        Assert.Equal(Enumerable.Range(4000, 6).Select(i => $"{-i}"), Shown());

        list.ShowItem = (node, index) => node.Get<Text>()!.Content = $"{index}";
        // The list is still scrolled to item 4000 when it shrinks to three. It needs some frames
        // to come back to its start.
        list.Count = 3;
        screen.Play(frames: 60);
        Assert.Equal(["0", "1", "2"], Shown());
        // Far fewer nodes than the 5000 items there were: the list uses them again instead of
        // making one for each item.
        Assert.True(scroll.Content!.ChildCount < 20);

        // Sorted from top to bottom by position, as the order of reused nodes among the children
        // says nothing about the order of the items.
        IEnumerable<string> Shown() => scroll.Content!.Object.GetAllInChildren<Text>()
            .OrderByDescending(text => text.Transform.Position.Y).Select(text => text.Content);
    }

    [Fact]
    public void AListGlidesOnAndSpringsBackFromItsEnds()
    {
        using var screen = new Screen();
        var (scroll, _) = AddList(screen, count: 100);
        screen.Play(frames: 2);

        // Ten steps of 10 pixels, each with its own frame, give the list a speed at the moment it
        // is let go. In the following 60 frames it must glide more than 50 further by itself.
        FakeInput.Press(new Vector2(50, 50));
        for (var y = 60; y <= 150; y += 10)
        {
            FakeInput.MoveTo(new Vector2(50, y));
            screen.Play();
        }

        FakeInput.Release(new Vector2(50, 150));
        screen.Play();
        var released = scroll.Offset.Y;
        screen.Play(frames: 60);
        Assert.True(scroll.Offset.Y > released + 50);

        scroll.Position = Vector2.Zero;
        FakeInput.TurnWheel(-1);
        screen.Play();
        Assert.Equal(scroll.WheelStep, scroll.Offset.Y, 0.01f);

        scroll.Position = Vector2.Zero;
        // Pulls the list down although it is at its start, where the offset turns negative. It
        // gives way, but by less than the pointer's way; let go, it must end at exactly 0.
        FakeInput.Press(new Vector2(50, 150));
        FakeInput.MoveTo(new Vector2(50, 140));
        FakeInput.MoveTo(new Vector2(50, 20));
        screen.Play();
        Assert.InRange(scroll.Offset.Y, -110, -20);
        FakeInput.Release(new Vector2(50, 20));
        screen.Play(frames: 60);
        Assert.Equal(0, scroll.Offset.Y);
    }

    private static InputField AddField(Screen screen, float y)
    {
        var box = screen.Add<Image>("field", 0, y, 200, 40);
        var label = screen.Add<Text>("label", 0, 0, 200, 40, box.Object);
        return box.Object.Add(new InputField { Label = label });
    }

    /// <summary>
    /// Builds a window of 100 x 200 that masks its content, with a ScrollView and a LoopList on the
    /// same object. The "item" text is the pattern the list makes its entries from.
    /// </summary>
    private static (ScrollView Scroll, LoopList List) AddList(Screen screen, int count)
    {
        var window = screen.Add<Image>("window", 0, 0, 100, 200);
        window.Object.Add<RectMask>();
        var content = screen.Add<Image>("content", 0, 0, 100, 200, window.Object);
        var item = screen.Add<Text>("item", 0, 0, 100, 40, content.Object);
        var scroll = window.Object.Add(new ScrollView { Content = content.Rect });
        (content.Rect.AnchorMin, content.Rect.AnchorMax, content.Rect.Pivot) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(0, 1));
        // Anchors and pivot are all at the upper left corner, so zero puts the content's upper
        // left corner on that of the window, and the items run down from there.
        content.Rect.AnchoredPosition = Vector2.Zero;
        var list = window.Object.Add(new LoopList
        {
            Item = item.Object, Count = count, ShowItem = (node, index) => node.Get<Text>()!.Content = $"{index}",
        });
        return (scroll, list);
    }
}
