/*
 * Plays a match for each seed from 1 to 1000 and prints how fast that went and what the matches
 * were like. Record.Play drives one match and notes what the finished match no longer shows: the
 * seconds that passed, the length of each fight and the winner's lowest health. Run keeps all the
 * records, takes the rate before it evaluates anything, and then reduces them to medians, ranges
 * and shares with Spread and Percent.
 */
using System.Diagnostics;
using Orveline.Server.Matches;

namespace Orveline.Bench;

/// <summary>
/// Whole matches of eight computer players, one after the other on one core, and what they are like: the numbers of the
/// content table MatchRules are tuned by these figures.
/// </summary>
public static class MatchBench
{
    private const int Matches = 1000;
    private const int LeastASecond = 20;

    public static void Run()
    {
        var rules = MatchRules.Current;
        var records = new List<Record>();
        var watch = Stopwatch.StartNew();
        for (var seed = 1; seed <= Matches; seed++) records.Add(Record.Play(rules, seed, table: rules.Tables.Count));
        var rate = Matches / watch.Elapsed.TotalSeconds;

        Console.WriteLine($"{Matches:N0} matches of eight computer players: {rate:F0} a second on one core (at least {LeastASecond})");
        Console.WriteLine($"length     {Spread(records.Select(record => record.Minutes))} minutes, " +
            $"{Spread(records.Select(record => (double)record.Match.Round))} rounds; " +
            $"first one out in round {records.Average(record => record.Match.Seats.Min(seat => seat.LastRound)):F1}");
        Console.WriteLine($"a fight    {Spread(records.SelectMany(record => record.FightSeconds))} seconds");
        Console.WriteLine($"comebacks  {Percent(records, record => record.LeastOfWinner < 50)} of the winners were once below 50 health, " +
            $"{Percent(records, record => record.LeastOfWinner < 25)} below 25");
        Console.WriteLine($"stars      {Percent(records, record => record.HasThirdStar)} of the matches end with a third one");

        // The groups hold seats from all matches, so each figure is wins per seat of that temper,
        // and the figures don't add up to 100. With eight seats, a temper of average strength
        // stands near 12.5 %.
        var seats = records.SelectMany(record => record.Match.Seats).ToLookup(seat => ((ComputerPlayer)seat.Mind!).Temper.Name);
        Console.WriteLine("won by     " + string.Join(", ", seats.Select(temper => $"{temper.Key} {Percent(temper, seat => seat.Place == 1)}")));
    }

    private static string Spread(IEnumerable<double> values)
    {
        // Positions come from integer division: 1000 values give index 500 for the middle and 50
        // and 950 for the range, which leaves out the extremes at both ends. At least one value is
        // needed.
        var sorted = values.Order().ToArray();
        return $"{sorted[sorted.Length / 2]:F1} ({sorted[sorted.Length / 20]:F1} to {sorted[sorted.Length * 19 / 20]:F1})";
    }

    private static string Percent<T>(IEnumerable<T> all, Func<T, bool> isSo) => $"{100.0 * all.Count(isSo) / all.Count():F1} %";

    private sealed record Record(Match Match, double Minutes, List<double> FightSeconds, int LeastOfWinner)
    {
        public bool HasThirdStar => Match.Seats.Any(seat => seat.Pieces.Exists(piece => piece.Star == 3));

        public static Record Play(MatchRules rules, int seed, int table)
        {
            var match = new Match(rules, seed, Seating.Make(rules, new Random(seed), table));
            var (seconds, fights, least) = (0.0, new List<double>(), match.Seats.ToDictionary(seat => seat, seat => seat.Health));
            var stage = match.Stage;
            foreach (var pause in MatchCourse.Play(match))
            {
                seconds += pause.Seconds;
                // Only the step that enters RoundEnd counts. A further pause within that stage
                // would otherwise add the same pairings again.
                if (match.Stage == Stage.RoundEnd && stage != Stage.RoundEnd) fights.AddRange(match.Pairings.Select(pairing => pairing.Seconds));
                stage = match.Stage;
                foreach (var seat in match.Seats) least[seat] = Math.Min(least[seat], seat.Health);
            }

            // The places must be exactly 1 to Players, each once. Single below relies on there
            // being one first place.
            if (match.Seats.Select(seat => seat.Place).Order().SequenceEqual(Enumerable.Range(1, rules.Players)) is false)
                throw new InvalidOperationException($"Match {seed} ended without a place for everybody");
            return new Record(match, seconds / 60, fights, least[match.Seats.Single(seat => seat.Place == 1)]);
        }
    }
}
