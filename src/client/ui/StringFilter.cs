using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Masks the words of a list in a text, letter by letter; of several that begin at the same place, the
/// longest. Letters are compared exactly, and words are found inside longer ones too.
/// </summary>
[ScriptVisible]
public sealed class StringFilter
{
    /// <summary>The words by their first letters.</summary>
    private readonly Dictionary<char, List<string>> roots = [];

    /// <summary>What stands in place of each masked letter.</summary>
    public char PlaceHolder { get; set; } = '*';

    /// <summary>Adds the words of a list. Blanks around and within them don't count.</summary>
    public void initStrings(string? s, char sep = ' ')
    {
        foreach (var piece in (s ?? "").Split(sep))
        {
            var word = piece.Replace(" ", "", StringComparison.Ordinal);
            if (word == "") continue;
            if (!roots.TryGetValue(word[0], out var words)) roots[word[0]] = words = [];
            words.Add(word);
        }
    }

    public string? filter(string? s)
    {
        if (string.IsNullOrEmpty(s)) return s;

        var masked = s.ToCharArray();
        for (var at = 0; at < masked.Length;)
        {
            var length = longestWordAt(s, at);
            masked.AsSpan(at, length).Fill(PlaceHolder);
            at += Math.Max(1, length);
        }

        return new string(masked);
    }

    private int longestWordAt(string text, int at)
    {
        if (!roots.TryGetValue(text[at], out var words)) return 0;
        return words.Where(word => string.CompareOrdinal(text, at, word, 0, word.Length) == 0).Max(word => (int?)word.Length) ?? 0;
    }
}
