using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// A label with pictures and links among its letters. Tags: &lt;color=#RRGGBB&gt; or #RRGGBBAA,
/// &lt;size=20&gt;, &lt;b&gt;, &lt;link=id&gt;, each with its end, and &lt;sprite=0&gt;.
/// </summary>
public class RichText : Text
{
    private IReadOnlyList<Sprite> _sprites = [];

    /// <summary>The pictures that the tag "sprite" shows by number.</summary>
    public IReadOnlyList<Sprite> Sprites
    {
        get => _sprites;
        set
        {
            _sprites = value;
            LettersChanged();
        }
    }

    /// <summary>The id of the link under a point of the screen (pixels, y up); null for none.</summary>
    public string? FindLink(Vector2 screenPoint)
    {
        if (Canvas is not { } canvas) return null;
        var layout = LayOut();
        var letter = layout.LetterAt(canvas.ScreenToLocal(Rect, screenPoint));
        return letter >= 0 && layout.Letters[letter].Link is >= 0 and var link ? LinkIds[link] : null;
    }

    private protected override Sprite? FindSprite(int number) => number < _sprites.Count ? _sprites[number] : null;
}
