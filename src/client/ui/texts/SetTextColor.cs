using System.Text.RegularExpressions;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Lets the coloured parts of a text fade with the rest: the alpha of every colour tag of eight digits follows
/// that of the label; only the gallery shows it.
/// </summary>
public partial class SetTextColor : Component
{
    private const int ColorMax = 255;

    /// <summary>The label; without one, that beside this component.</summary>
    public Text? Txt { get; set; }

    protected override void OnEnabled()
    {
        Txt ??= Object.Get<Text>();
        if (Txt != null) Txt.Rebuilding += follow;
    }

    protected override void OnDisabled()
    {
        if (Txt.Exists()) Txt.Rebuilding -= follow;
    }

    private void follow()
    {
        var alpha = Math.Clamp((int)(Txt!.Colour.A * ColorMax), 0, ColorMax);
        Txt.Content = RichColorReg().Replace(Txt.Content, tag => $"{tag.Groups[1].Value}{alpha:x2}>");
    }

    [GeneratedRegex("(<color=#[a-f0-9]{6})[a-f0-9]{2}>", RegexOptions.IgnoreCase)]
    private static partial Regex RichColorReg();
}
