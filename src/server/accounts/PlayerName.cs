using System.Globalization;
using System.Text;

namespace Orveline.Server;

/// <summary>
/// What players may be called. Two names that look alike belong to one player, so that nobody passes for somebody else:
/// compare them cleaned and without regard to case.
/// </summary>
internal static class PlayerName
{
    // Letters to Unicode, but nothing is drawn for them: fillers, and marks that only choose another form.
    private const string Blanks = "\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFFA0";

    /// <summary>The name without what can't be seen, and with single blanks between its words.</summary>
    public static string Clean(string name)
    {
        var seen = new StringBuilder();
        foreach (var letter in name.EnumerateRunes())
        {
            if (Rune.IsWhiteSpace(letter)) seen.Append(' ');
            else if (IsSeen(letter)) seen.Append(letter.ToString());
        }

        return string.Join(' ', seen.ToString().Normalize().Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    private static bool IsSeen(Rune letter) =>
        Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned)
        && letter.Value is not (>= 0xFE00 and <= 0xFE0F or >= 0xE0100 and <= 0xE01EF)
        && !(letter.IsBmp && Blanks.Contains((char)letter.Value));
}
