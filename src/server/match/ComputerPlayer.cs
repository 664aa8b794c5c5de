/*
 * Decides for one seat through the public actions of Match, so the refusals there bind it too. Act
 * plays a whole turn: it buys, trains, refreshes, keeps, places and equips, with a gold reserve
 * worked out once at the start. Bid only proposes an offer and a price and places nothing itself.
 * WorthOf ranks heroes for buying, selling, bidding, placing and equipping alike, so a change
 * there shifts all of these.
 */
namespace Orveline.Server.Matches;

/// <summary>A computer player. All tempers decide alike; only their numbers differ.</summary>
public sealed class ComputerPlayer(Temper temper) : IMind
{
    // How far it goes for new cards in one round, and the gold that it then keeps at least.
    private const int MostRefreshes = 12, LeastGold = 4;

    // The usual level is the first one and one more every third round from the second.
    private const int FirstRound = 2;
    private const double RoundsForLevel = 3;

    // From the second round on it keeps back so much more each round, in tens.
    private const int ReserveGrowth = 7, Tens = 10;
    private const int LittleHealth = 30;

    private const double MuchBetter = 1.1;

    /// <summary>How much it wants a card.</summary>
    private enum Wish { None, Better, Useful, Star }

    public Temper Temper { get; } = temper;

    public void Act(Match match, Seat own)
    {
        var reserve = ReserveOf(match, own);
        BuyCards(match, own, reserve);
        while (own.Level < LevelAim(match) && own.Gold - match.Rules.TrainCost >= reserve && match.Train(own) == Refusal.None) { }

        // Counts the refresh itself in, so that the reserve is still there after it, or 4 gold
        // when the reserve is less.
        var kept = match.Rules.RefreshCost + Math.Max(reserve, LeastGold);
        for (var i = 0; i < MostRefreshes && own.Gold >= kept && match.Refresh(own) == Refusal.None; i++) BuyCards(match, own, reserve);

        // Has to come after the refreshes, since Match.Deal clears KeepsCards. It holds a third
        // copy that wasn't bought for the next round.
        if (own.Cards.Any(card => card != null && CountOf(own, card) == 2)) match.Keep(own, keeps: true);
        Place(match, own);
        // Needs Place before it, because only heroes on the board are given items.
        Equip(match, own);
    }

    public (Offer Offer, int Price)? Bid(Match match, Seat own)
    {
        var offer = match.Offers.Where(offer => offer.LeastPrice <= own.Gold)
            .MaxBy(offer => WorthOf(match, own, offer.Hero, offer.Star) + match.Random.NextDouble());
        if (offer == null) return null;
        // Lies between LeastPrice and Daring times that, cut to whole gold: 10 with Daring 1.5 and
        // a draw of 0.5 gives 12. With Daring under 1 Match.Bid could refuse it as too low.
        return (offer, Math.Min(own.Gold, (int)(offer.LeastPrice * (1 + match.Random.NextDouble() * (Temper.Daring - 1)))));
    }

    private int ReserveOf(Match match, Seat own)
    {
        if (own.Health < LittleHealth || match.Round >= Temper.SpendFrom) return 0;
        // The integer division rounds down to tens: round 4 gives 14 and so 10, round 5 gives 21
        // and so 20.
        return Math.Min(Temper.Reserve, Math.Max(0, match.Round - FirstRound) * ReserveGrowth / Tens * Tens);
    }

    private int LevelAim(Match match) => Math.Clamp(
        (int)(match.Rules.StartLevel + (match.Round - FirstRound) / RoundsForLevel + Temper.Lead), match.Rules.StartLevel, match.Rules.MostLevel);

    private void BuyCards(Match match, Seat own, int reserve)
    {
        var wished = Enumerable.Range(0, own.Cards.Length).Where(card => own.Cards[card] != null)
            .OrderByDescending(card => WishFor(match, own, own.Cards[card]!)).ToArray();
        foreach (var card in wished)
        {
            // What it wants changes with what it has bought.
            var hero = own.Cards[card]!;
            var wish = WishFor(match, own, hero);
            if (wish == Wish.None) continue;
            // The reserve gives way to a third copy, and to any wished card while there are fewer
            // heroes than the level has places for.
            if (wish < Wish.Star && own.Gold - hero.Price < reserve && own.Pieces.Count >= own.Level) continue;
            // Match.Buy checks the gold first, so a full bench means that the card can be paid and
            // only room is missing.
            if (match.Buy(own, card) != Refusal.BenchIsFull) continue;

            match.Sell(own, own.Bench.MinBy(piece => WorthOf(match, own, piece.Hero, piece.Star))!);
            match.Buy(own, card);
        }
    }

    private Wish WishFor(Match match, Seat own, Hero hero)
    {
        var copies = CountOf(own, hero);
        var most = hero.Fight.Stars.Count;
        if (copies == 2) return Wish.Star;
        if (own.Pieces.Exists(piece => piece.Hero == hero && piece.Star == most)) return Wish.None;
        if (copies == 1 || own.Pieces.Count < own.Level || Temper.Chases && own.Pieces.Exists(piece => piece.Hero == hero)) return Wish.Useful;

        // With nobody on the board the limit is so high that no card counts as better.
        var weakest = own.Board.Select(piece => WorthOf(match, own, piece.Hero, piece.Star)).DefaultIfEmpty(double.MaxValue).Min();
        return WorthOf(match, own, hero, star: 1) > MuchBetter * weakest ? Wish.Better : Wish.None;
    }

    private static int CountOf(Seat own, Hero hero) => own.Pieces.Count(piece => piece.Hero == hero && piece.Star == 1);

    private double WorthOf(Match match, Seat own, Hero hero, int star)
    {
        var kin = own.Pieces.Select(piece => piece.Hero).Distinct()
            .Count(other => other != hero && (other.Race == hero.Race || other.Job == hero.Job));
        var (first, stars) = (hero.Fight.Stars[0], hero.Fight.Stars[star - 1]);
        // Quality and star count from 1. A quality worth 4, a star with twice the first one's
        // health, Kinship 0.1 and 2 kin give 4 * 2 * 1.2 = 9.6.
        return match.Rules.WorthOfQuality[hero.Quality - 1] * stars.Health / first.Health * (1 + Temper.Kinship * kin);
    }

    private void Place(Match match, Seat own)
    {
        var ranked = own.Pieces.OrderByDescending(piece => WorthOf(match, own, piece.Hero, piece.Star)).ToArray();
        // Each hero once, as only different ones help each other; a second one only to fill the board.
        var different = ranked.DistinctBy(piece => piece.Hero).ToArray();
        var team = new Dictionary<Piece, int>();
        foreach (var piece in different.Concat(ranked.Except(different)).Take(own.Level))
            team.Add(piece, Temper.Formation.CellFor(piece.Hero, team.Values));
        match.Field(own, team);
    }

    private void Equip(Match match, Seat own)
    {
        // Works on a copy of the list, because Match.Equip takes each item out of own.Items.
        foreach (var item in own.Items.ToArray())
        {
            var wearer = own.Board.Where(piece => piece.Items.Count < match.Rules.EquipmentEach)
                .MaxBy(piece => WorthOf(match, own, piece.Hero, piece.Star));
            if (wearer == null) return;
            match.Equip(own, item.Id, wearer);
        }
    }
}
