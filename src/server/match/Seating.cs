using System.Globalization;

namespace Orveline.Server.Matches;

/// <summary>Who sits at a table: the people who came, and computer players on the seats that are left.</summary>
public static class Seating
{
    /// <param name="people">makes the seat of each, from its number</param>
    /// <param name="table">1 is the easiest</param>
    public static IReadOnlyList<Seat> Make(MatchRules rules, Random random, int table, params IReadOnlyList<Func<int, Seat>> people)
    {
        var computers = rules.Computers.ToArray();
        random.Shuffle(computers);
        return [.. people.Select((make, i) => make(i + 1)), .. Enumerable.Range(people.Count, rules.Players - people.Count).Select(i =>
        {
            // Without people there is one seat more than computer players that are known by name.
            var info = i - people.Count < computers.Length ? computers[i - people.Count] : null;
            var temper = info?.Temper ?? rules.Tempers[random.Next(rules.Tempers.Count)];
            // They always have the same ids, so that players get to know them.
            var uid = (info == null ? rules.Players : 1 + Array.IndexOf([.. rules.Computers], info)).ToString(CultureInfo.InvariantCulture);
            return new Seat(i + 1, uid, info?.Name ?? temper.Name, new ComputerPlayer(temper))
            {
                Icon = info?.Icon ?? "", LessGold = MatchRules.Of(rules.Tables[table - 1], i - people.Count + 1),
            };
        })];
    }
}
