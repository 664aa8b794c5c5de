using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Shows another picture, another colour or another node as long as its node is pressed; no template of the game uses
/// it.
/// </summary>
public sealed class ButtonFix : Component
{
    private Sprite? _sourceSprite;
    private Colour _sourceColor;
    private bool _isPressed;

    public Image? image { get; set; }

    public TextMulti? multi { get; set; }

    /// <summary>The picture of the pressed state.</summary>
    public Sprite? sprite { get; set; }

    /// <summary>The text's colour of the pressed state; white changes nothing.</summary>
    public Colour color { get; set; } = Colour.White;

    /// <summary>Seen while released.</summary>
    public SceneObject? go1 { get; set; }

    /// <summary>Seen while pressed.</summary>
    public SceneObject? go2 { get; set; }

    protected override void OnEnabled()
    {
        var listener = UIEventListener.Get(Object)!;
        listener.onDown += onDown;
        listener.onUp += onUp;
    }

    protected override void OnDisabled()
    {
        var listener = UIEventListener.Get(Object)!;
        listener.onDown -= onDown;
        listener.onUp -= onUp;
        // Nobody will tell when the player lets go.
        onUp(Object);
    }

    private void onDown(SceneObject go)
    {
        _isPressed = true;
        if (sprite != null && image.Exists()) (_sourceSprite, image.Sprite) = (image.Sprite, sprite);
        if (multi.Exists() && color != Colour.White) (_sourceColor, multi.Colour) = (multi.Colour, color);
        swap(isPressed: true);
    }

    private void onUp(SceneObject go)
    {
        if (!_isPressed) return;
        _isPressed = false;
        if (_sourceSprite != null && image.Exists()) image.Sprite = _sourceSprite;
        if (multi.Exists() && color != Colour.White) multi.Colour = _sourceColor;
        swap(isPressed: false);
    }

    private void swap(bool isPressed)
    {
        if (!go1.Exists()) return;
        go1.SetActive(!isPressed);
        go2?.SetActive(isPressed);
    }
}
