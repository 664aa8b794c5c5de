using System.Text;

namespace Orveline.Engine;

/// <summary>Where a line may end: at spaces, and between Chinese characters except beside some marks.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "，。、；：？！）》」』】〉〕…—～％”’·,.;:?!)]}%°";
    private const string NeverLast = "（《「『【〈〔“‘([{$¥￥#";

    internal static bool IsAllowed(Rune before, Rune after)
    {
        if (IsIn(NeverFirst, after) || IsIn(NeverLast, before)) return false;
        if (before.Value is ' ' or '-' or '\t') return after.Value != ' ';
        return IsIdeograph(before) || IsIdeograph(after);
    }

    // From the first Chinese radicals on; full-width marks included.
    private static bool IsIdeograph(Rune character) => character.Value >= 0x2E80;

    private static bool IsIn(string marks, Rune character) => character.IsBmp && marks.Contains((char)character.Value);
}
