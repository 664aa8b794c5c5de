namespace Orveline.Server.Matches;

/// <summary>A pause in the course of a match. The stage may end early when everybody is ready.</summary>
public readonly record struct Pause(double Seconds, bool EndsWhenReady = false);

/// <summary>
/// How a match goes by, from the opening to the last one standing. Whoever plays it waits for each pause, while the
/// players act; without waiting, the match of computer players is over in a moment.
/// </summary>
public static class MatchCourse
{
    public static IEnumerable<Pause> Play(Match match)
    {
        var times = match.Rules.Times;
        yield return Begin(match, Stage.Opening, times.Opening);
        while (match.Living.Count() > 1)
        {
            match.Round++;
            if (match.Rules.Bids.TryGetValue(match.Round, out var qualities))
            {
                foreach (var pause in PlayBids(match, qualities)) yield return pause;
            }

            PayIncome(match);
            yield return Begin(match, Stage.Prepare, match.Round == 1 ? times.FirstPrepare : times.Prepare) with { EndsWhenReady = true };
            // The others may have given up.
            if (match.Living.Count() == 1) break;
            foreach (var seat in match.Living.ToArray()) Act(match, seat);
            foreach (var seat in match.Living) match.FillPlaces(seat);
            foreach (var pause in PlayFights(match)) yield return pause;
        }

        foreach (var winner in match.Living.ToArray()) match.Leave(winner, place: 1);
    }

    /// <summary>Lets a computer player do what it does once a round.</summary>
    /// <param name="standIn">plays for a person</param>
    public static void Act(Match match, Seat seat, IMind? standIn = null)
    {
        if ((seat.Mind ?? standIn) is not { } mind || seat.HasActed) return;
        seat.HasActed = true;
        if (match.Stage == Stage.Prepare) mind.Act(match, seat);
        else if (mind.Bid(match, seat) is var (offer, price)) match.Bid(seat, offer.Id, price);
    }

    private static Pause Begin(Match match, Stage stage, double seconds)
    {
        match.Stage = stage;
        foreach (var seat in match.Seats) seat.HasActed = false;
        match.Watcher?.StageBegan(stage, seconds);
        if (stage == Stage.Prepare) PrepareStores(match);
        return new Pause(seconds);
    }

    // ---- The start of a round ----

    private static void PayIncome(Match match)
    {
        foreach (var seat in match.Living)
        {
            seat.Income = Income.Of(match.Rules, seat, match.Round);
            seat.Gold += seat.Income.Gold;
            match.Learn(seat, seat.Income.Experience);
        }
    }

    private static void PrepareStores(Match match)
    {
        foreach (var seat in match.Living)
        {
            foreach (var cell in seat.Drops.Keys.ToArray()) match.PickUp(seat, cell);
            // What came together during the fight or in a bid.
            match.RaiseStars(seat);
            match.Deal(seat, keeps: seat.KeepsCards);
        }
    }

    // ---- Bids ----

    private static IEnumerable<Pause> PlayBids(Match match, int[] qualities)
    {
        var (rules, times) = (match.Rules, match.Rules.Times);
        match.Offers = [.. Enumerable.Range(0, rules.BidHeroes)
            .Select(i => match.Pool.Draw(qualities[i % qualities.Length], Piece.CopiesOf(rules.BidStar)))
            .OfType<Hero>()
            .Select(hero => new Offer(match.NextId(), hero, rules.BidStar, rules.BidLeast * hero.Price))];
        var isFirst = match.Round == rules.Bids.Keys.Min();
        yield return Begin(match, Stage.BidReady, times.BidReady);
        yield return Begin(match, Stage.Bid, isFirst && match.HasNewcomer ? times.FirstBid : times.Bid) with { EndsWhenReady = true };

        foreach (var seat in match.Living) Act(match, seat);
        var offers = match.Offers;
        match.Offers = [];
        foreach (var offer in offers)
        {
            Sell(match, offer);
            yield return new Pause(times.BidResult / offers.Count);
        }

        yield return Begin(match, Stage.BidLock, times.BidLock);
        yield return Begin(match, Stage.BidEnd, times.BidEnd);
    }

    private static void Sell(Match match, Offer offer)
    {
        if (offer.Best is not var (buyer, price))
        {
            match.Pool.Return(offer.Hero, Piece.CopiesOf(offer.Star));
            match.Watcher?.BidPassed(offer);
            return;
        }

        buyer.Gold -= price;
        match.Watcher?.Changed(buyer);
        var piece = match.Give(buyer, offer.Hero, offer.Star);
        match.Watcher?.BidWon(offer, buyer, piece);
    }

    // ---- Fights ----

    private static IEnumerable<Pause> PlayFights(Match match)
    {
        var (rules, times) = (match.Rules, match.Rules.Times);
        var pairings = match.Pairings = Pairing.Draw(match);
        foreach (var pairing in pairings) pairing.Fight(match, isTold: match.Watcher != null && pairing.Present.Any(seat => seat.Mind == null));
        yield return Begin(match, Stage.Meet, times.Meet);

        // A fight counts a little after the last one fell. The stage lasts as long as the fights that players watch; the others
        // end with it.
        yield return Begin(match, Stage.Fight, rules.Fight.LongestTime / 1000.0) with { Seconds = times.FallToAttack };
        var (watched, now) = (pairings.Where(pairing => pairing.Told != null).OrderBy(pairing => pairing.Seconds).ToArray(), 0.0);
        foreach (var pairing in watched)
        {
            yield return new Pause(pairing.Seconds - now);
            now = pairing.Seconds;
            End(match, pairing);
        }

        if (watched.Length == 0) yield return new Pause(pairings.Average(pairing => pairing.Seconds));
        foreach (var pairing in pairings.Except(watched)) End(match, pairing);
        yield return new Pause(times.AttackToEnd);

        KnockOut(match, pairings);
        var end = Begin(match, Stage.RoundEnd, times.RoundEnd);
        if (rules.Drops.TryGetValue(match.Round, out var quality)) Drop(match, quality);
        yield return end;
    }

    /// <summary>What a fight does to the players who are in it themselves.</summary>
    internal static void End(Match match, Pairing pairing)
    {
        foreach (var seat in pairing.Present.Where(seat => seat.IsIn))
        {
            if (seat == pairing.Winner)
            {
                seat.Run = Math.Max(0, seat.Run) + 1;
                seat.Won++;
            }
            else
            {
                seat.Run = Math.Min(0, seat.Run) - 1;
                seat.Lost++;
                seat.Health -= pairing.HurtOf(match);
            }
        }

        match.Watcher?.FightEnded(pairing);
        foreach (var seat in pairing.Present) match.Watcher?.Changed(seat);
    }

    private static void KnockOut(Match match, IReadOnlyList<Pairing> pairings)
    {
        foreach (var (seat, place) in Standing.Of([.. match.Living]))
        {
            match.Leave(seat, place);
            match.Watcher?.KnockedOut(seat, pairings.First(pairing => pairing.Present.Contains(seat)).Winner);
        }
    }

    /// <summary>Everybody finds a piece of equipment; the half with less health a better one.</summary>
    internal static void Drop(Match match, int quality)
    {
        var living = match.Living.OrderBy(seat => seat.Health).ToArray();
        for (var i = 0; i < living.Length; i++)
        {
            var best = Math.Min(quality + (i < living.Length / 2 ? 1 : 0), match.Rules.Equipment.Max(piece => piece.Quality));
            var kinds = match.Rules.Equipment.Where(piece => piece.Quality == best).ToArray();
            var free = Enumerable.Range(Places.Board, Places.Bench - Places.Board).Where(cell => living[i].At(cell) == null).ToArray();
            living[i].Drops[free[match.Random.Next(free.Length)]] = new Item(match.NextId(), kinds[match.Random.Next(kinds.Length)]);
        }

        match.Watcher?.Dropped();
    }
}
