namespace Orveline.Engine;

/// <summary>Finds what somebody may have meant by a name that doesn't exist.</summary>
internal static class Suggestion
{
    /// <summary>"; did you mean "Sprite"?", or nothing when no name is near.</summary>
    public static string For(string name, IEnumerable<string> known)
    {
        var nearest = known.MinBy(candidate => Distance(name, candidate));
        return nearest != null && Distance(name, nearest) <= Math.Max(2, name.Length / 3) ? $"; did you mean \"{nearest}\"?" : "";
    }

    // Letters to add, remove or replace; another case counts as near.
    private static int Distance(string a, string b)
    {
        if (a.Equals(b, StringComparison.OrdinalIgnoreCase)) return 0;
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var replaced = diagonal + (a[i - 1] == b[j - 1] ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(replaced, Math.Min(row[j], row[j - 1]) + 1);
            }
        }

        return row[b.Length];
    }
}
