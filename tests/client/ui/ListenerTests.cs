/*
 * Sends clicks, drags and keys through FakeInput and compares the calls that follow, in their
 * order. The constructor subscribes to the sound, statistics and tip events of the Facade, which
 * go into _heard together with the words that a test's own handlers add. AddButton makes the
 * nodes, and Click also plays the frame in which the input takes effect.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

/// <summary>Real pointer events on a canvas, and what scripts and sound service hear of them.</summary>
public sealed class ListenerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly SceneObject _canvas = new("Canvas", isRect: true);
    /// <summary>
    /// Lines from the Facade events contain a space. Handlers that add a single word can therefore
    /// be picked out with Contains(' '), whatever sounds and statistics come in between.
    /// </summary>
    private readonly List<string> _heard = [];

    public ListenerTests()
    {
        ClientGame.WriteConfig();
        _canvas.Add<Canvas>();
        Facade.instance.listen(SoundEvent.PLAY_SOUND, id => _heard.Add($"playSound {id}"));
        Facade.instance.listen(SoundEvent.PLAY_BTN_SOUND_BY_TYPE, type => _heard.Add($"playBtnSoundByType {type}"));
        Facade.instance.listen(SystemEventType.REQUEST_STATISTICS_CS, note => _heard.Add($"requestStatisticsCs {note.type} {note.info}"));
        // The space at the end marks this as a Facade line for the filters, although it has no
        // value to show.
        Facade.instance.listen(UIManagerEvent.CLICK_NOT_CONTAIN_GAME_TIPS_ITEM, () => _heard.Add("ClickNotContainGameTipsItem "));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AClickCallsSoundsAndCounts()
    {
        var button = AddButton("btnStart", _canvas);
        UIEventListener.Get(button)!.onClick = go => _heard.Add($"click {go.Name}");

        Click(button);
        Click(button);

        // The handler comes first, then the statistics with the path of the node, then the default
        // sound. The second click must give exactly the same again.
        string[] one = ["click btnStart", "requestStatisticsCs Button Canvas/btnStart", "playSound 5001021"];
        Assert.Equal([.. one, .. one], _heard);
    }

    /// <summary>It is seen too: the label goes down.</summary>
    [Theory]
    [InlineData(typeof(Button))]
    [InlineData(typeof(GameButton))]
    [InlineData(typeof(ButtonEx))]
    public void EnterPressesTheSelectedButton(Type kind)
    {
        var button = AddButton("button", _canvas);
        // An attribute can carry a type but no component, so the instance is made here.
        var control = (Selectable)button.Add((Component)Activator.CreateInstance(kind)!);
        control.Content = AddButton("label", button).Rect;
        UIEventListener.Get(button)!.onClick = _ => _heard.Add("click");
        _game.Play();

        // Tab selects the only control there is, and Enter then presses it.
        FakeInput.Press(Key.Tab);
        FakeInput.Press(Key.Enter);
        _game.Play();

        Assert.Equal("click", _heard[0]);
        // Only one frame has passed since the key, so the label is still in its pressed place.
        Assert.Equal(control.PressedOffset, control.Content.AnchoredPosition);
    }

    [Fact]
    public void TheVersionButtonOfTheLoginIsSilent()
    {
        var panel = new SceneObject("main", new SceneObject("LoginPanel(Clone)", new SceneObject("Normal", _canvas, isRect: true), isRect: true), isRect: true);
        var button = AddButton("btnVersion", panel);
        UIEventListener.Get(button);

        Click(button);

        // The click is counted but no playSound follows, unlike for a button elsewhere.
        Assert.Equal(["requestStatisticsCs Button Canvas/Normal/LoginPanel(Clone)/main/btnVersion"], _heard);
    }

    [Fact]
    public void AListIsDraggedByItsButtonsWithoutAClick()
    {
        var window = new SceneObject("list", _canvas, isRect: true);
        // The window is 100 high and its content 500, which leaves room to scroll.
        window.Rect.SizeDelta = new Vector2(100);
        var content = new SceneObject("content", window, isRect: true);
        content.Rect.SizeDelta = new Vector2(100, 500);
        window.Add(new ScrollView { Content = content.Rect });
        var button = AddButton("item", content);
        UIEventListener.Get(button)!.onClick = _ => Assert.Fail("clicked");
        _game.Play();

        var from = FakeInput.MiddleOf(button);
        FakeInput.Drag(from, from + new Vector2(0, 20));
        // Read after the drag was queued but before the frame that carries it out, so it is still
        // the old position.
        var before = content.Rect.AnchoredPosition;
        _game.Play();

        Assert.NotEqual(before, content.Rect.AnchoredPosition);
        // The button under the pointer still gives statistics and sound; only its onClick is left
        // out.
        Assert.Equal(["requestStatisticsCs Button Canvas/list/content/item", "playSound 5001021"], _heard);
    }

    /// <summary>
    /// At 1/32 second a frame, 20 frames are 0.625 and 21 are 0.65625 seconds, so the limit for a
    /// long press lies between them. A 32nd is exact in binary, so no rounding blurs this edge.
    /// </summary>
    [Theory]
    [InlineData(20, "click")]
    [InlineData(21, "long")]
    public void ALongPressTakesThePlaceOfTheClick(int frames, string expected)
    {
        var button = AddButton("button", _canvas);
        var listener = UIEventListener.Get(button)!;
        listener.onClick = _ => _heard.Add("click");
        listener.onLongPress = _ => _heard.Add("long");

        FakeInput.Press(FakeInput.MiddleOf(button));
        _game.Play(frames, 1 / 32f);
        FakeInput.Release(FakeInput.MiddleOf(button));
        _game.Play();

        Assert.Equal(expected, _heard[0]);
        // Either way there is one word from the handlers, one statistics line and one sound: the
        // long press doesn't come on top of the click.
        Assert.Equal(3, _heard.Count);
    }

    [Fact]
    public void AKeyStillPressesAfterALongPress()
    {
        var button = AddButton("button", _canvas);
        button.Add<Button>();
        var listener = UIEventListener.Get(button)!;
        listener.onClick = _ => _heard.Add("click");
        // The handler may be empty but has to be there, for it is what makes the long press
        // replace the click. The 30 frames below are 0.9375 seconds, well over the limit.
        listener.onLongPress = _ => { };
        FakeInput.Press(FakeInput.MiddleOf(button));
        _game.Play(30, 1 / 32f);
        FakeInput.Release(FakeInput.MiddleOf(button));
        _game.Play();

        // No Tab comes first, so Enter relies on the button being selected by the earlier press.
        // The click that was swallowed then must not swallow this one.
        FakeInput.Press(Key.Enter);
        _game.Play();

        Assert.Contains("click", _heard);
    }

    [Fact]
    public void OfFastClicksEverySecondIsADoubleClick()
    {
        var button = AddButton("button", _canvas);
        var listener = UIEventListener.Get(button)!;
        listener.onClick = _ => _heard.Add("click");
        listener.onDoubleClick = _ => _heard.Add("double");

        for (var i = 0; i < 3; i++) Click(button);

        // The third click starts a new pair; it isn't a second double click together with the one
        // before.
        Assert.Equal(["click", "double", "click"], _heard.Where(line => !line.Contains(' ')));
    }

    [Fact]
    public void AnOverlayHandsOnEachClickOnce()
    {
        var listener = AddButton("listener", _canvas);
        UIEventListener.Get(listener)!.onClick = _ => _heard.Add("listener");
        var button = AddButton("button", _canvas);
        // The handler throws after its word is written. The error is logged, and the listener
        // further down must still get the click.
        button.Add(new ButtonEx { onClick = () => { _heard.Add("button"); throw new InvalidOperationException("broken"); } });
        // Created last, so it lies over both other nodes and is the first to be hit.
        AddButton("overlay", _canvas).Add<ClickPass>();
        _game.ExpectError("broken");

        Click(button);
        _game.Play(30);
        Click(button);

        Assert.Equal(["button", "listener", "button", "listener"], _heard.Where(line => !line.Contains(' ')));
    }

    [Fact]
    public void AClickThatIsHandedOnGoesBelowTheWholeButton()
    {
        var below = AddButton("below", _canvas);
        // Nothing lies under this node, so its own passEvent has to end without calling anyone
        // again.
        UIEventListener.Get(below)!.onClick = _ => { _heard.Add("below"); SystemTools.passEvent(); };
        var button = AddButton("button", _canvas);
        UIEventListener.Get(button)!.onClick = _ => { _heard.Add("button"); SystemTools.passEvent(); };
        // The label covers the button and is what the pointer hits. Handing on from there must
        // skip its parent too, or "button" would be heard twice.
        AddButton("label", button);

        Click(button);

        Assert.Equal(["button", "below"], _heard.Where(line => !line.Contains(' ')));
    }

    [Fact]
    public void AButtonThatIsHiddenWhilePressedForgetsThePress()
    {
        var button = AddButton("button", _canvas);
        button.Add(new ButtonEx { scaleAnim = true, onLongPress = () => _heard.Add("long") });
        UIEventListener.Get(button)!.onLongPress = _ => _heard.Add("long");

        FakeInput.Press(FakeInput.MiddleOf(button));
        _game.Play();
        // The pointer is never released, so hiding is the only thing that can end the press.
        // Afterwards neither component may report a long press, and the scale of the animation has
        // to be back at one.
        button.SetActive(false);
        _game.Play(30);
        button.SetActive(true);
        _game.Play(30);

        Assert.Empty(_heard);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void APressBesideATipIsTold()
    {
        var tip = AddButton("tip", _canvas);
        tip.Add<GameTipsItemAreaChecker>();
        _game.Play();

        Click(tip);
        Assert.Empty(_heard);
        // Moved by 300 while it is only 100 wide, the tip no longer lies under the point that is
        // clicked next.
        tip.Rect.AnchoredPosition = new Vector2(300, 0);
        FakeInput.Click(new Vector2(640, 360));
        _game.Play();

        Assert.Equal(["ClickNotContainGameTipsItem "], _heard);
    }

    [Fact]
    public void AGreyButtonHasItsOwnSound()
    {
        var button = AddButton("button", _canvas);
        button.Add(new SoundButtonPlayer { btnType = ESoundType.页签切换音, disableId = 7 });
        UIEventListener.Get(button);

        Click(button);
        UIGray.SetUIGray(button);
        Click(button);

        // While the button is grey, disableId is played in place of the sound chosen by btnType.
        Assert.Equal(["playBtnSoundByType 3", "playSound 7"], _heard.Where(line => line.StartsWith("play")));
    }

    [Fact]
    public void APictureChangedByAPressComesBackWhenTheNodeIsHidden()
    {
        var (usual, pressed) = (Picture("usual"), Picture("pressed"));
        var button = AddButton("button", _canvas);
        var image = button.Get<Image>()!;
        image.Sprite = usual;
        button.Add(new ButtonFix { image = image, sprite = pressed });

        FakeInput.Press(FakeInput.MiddleOf(button));
        _game.Play();
        Assert.Equal(pressed, image.Sprite);
        button.SetActive(false);

        // No frame is played after hiding, so the picture has to be restored by SetActive itself,
        // without any release.
        Assert.Equal(usual, image.Sprite);

        static Sprite Picture(string name) => Sprite.Whole(new Texture(name, 1, 1, new byte[4]));
    }

    [Fact]
    public void OneTabIsChosenAtATime()
    {
        var group = new TabGroup(item => _heard.Add(item.rootObject.Name));
        var tabs = new[] { "first", "second" }.Select(name => AddButton(name, _canvas).Add<GameButton>()).ToArray();
        foreach (var tab in tabs) group.add(tab);
        tabs[1].Object.Rect.AnchoredPosition = new Vector2(200, 0);

        group.selectIndex = 0;
        // There are only two tabs, so 2 is out of range: the choice stays and the callback isn't
        // called.
        group.selectIndex = 2;
        Click(tabs[1].Object);

        Assert.Equal([false, true], tabs.Select(tab => tab.select));
        Assert.Equal(1, group.selectIndex);
        Assert.Equal(["first", "second"], _heard.Where(line => !line.Contains(' ')));
    }

    /// <summary>
    /// Nodes under the same parent start in the same place, so a later one covers those before it
    /// until a test moves it. The image gives the pointer something to hit.
    /// </summary>
    private static SceneObject AddButton(string name, SceneObject parent)
    {
        var button = new SceneObject(name, parent, isRect: true);
        button.Rect.SizeDelta = new Vector2(100, 50);
        button.Add<Image>();
        return button;
    }

    /// <summary>
    /// FakeInput only hands in the click; without the frame no handler would have run yet.
    /// </summary>
    private void Click(SceneObject button)
    {
        FakeInput.Click(button);
        _game.Play();
    }
}
