using System.Globalization;
using System.Text.RegularExpressions;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Lets numbers in texts count to a new value, and panels fade in. The scripts get each tween to add to it.</summary>
[ScriptVisible]
public partial class CustomTweenFun : Component
{
    /// <param name="str">The text around the number, which takes the place of "%s".</param>
    public Tween floatTextTween(TextMulti text, float from, float to, float time, string str) => count(text, from, to, time, str, "0.##");

    public Tween TextMultiTween(TextMulti text, float from, float to, float time, string str) => count(text, from, to, time, str, "#0");

    public Tween TextTween(Text text, float from, float to, float time, string str) => count(text, from, to, time, str, "#0");

    public Tween FadeIn(Transform transform, float time)
    {
        var group = transform.Object.Get<CanvasGroup>() ?? throw new InvalidOperationException($"{transform.Object}: no canvas group");
        return Tweens.Value(group, group.Alpha, 1, time, alpha => group.Alpha = alpha);
    }

    private static Tween count(Text text, float from, float to, float time, string template, string format)
    {
        // A template with several places asks for values that aren't there: that ends the tween, with an error.
        var places = 0;
        var around = Placeholder().Replace(template, _ => $"{{{places++}}}");
        return Tweens.Value(text, from, to, time, value =>
            text.Content = string.Format(CultureInfo.InvariantCulture, around, value.ToString(format, CultureInfo.InvariantCulture)));
    }

    [GeneratedRegex(@"%s|\{\}")]
    private static partial Regex Placeholder();
}
