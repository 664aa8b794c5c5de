/*
 * Checks the rules of a match directly on Match, HeroPool and Offer, without a server or a clock.
 * Many tests act on a match that the constructor puts into its Prepare stage by hand, and compare
 * the Refusal and the state after each call. Others build a match of their own and step through it
 * with MatchCourse.Play, whose enumeration is what makes the match go on. The expected numbers
 * follow from the Rules field, and fixed seeds keep the runs repeatable.
 */
using Orveline.Server.Matches;

namespace Orveline.Server.Tests.Matches;

public class MatchRulesTests
{
    // Numbers of their own, where a test names them: those of the game may change.
    private static readonly MatchRules Rules = MatchRules.Current with
    {
        StartLevel = 3, EquipmentEach = 2, Times = MatchRules.Current.Times with { FirstBid = 30, Bid = 14 },
    };

    /// <summary>
    /// xUnit makes a new object of this class for each test, so no test sees the heroes, gold or
    /// stage that another left behind.
    /// </summary>
    private readonly Match _match = new(Rules, seed: 1, Seating.Make(Rules, new Random(1), table: 4, number => new Seat(number, "100001", "anna")));

    private Seat Anna => _match.Seats[0];

    /// <summary>
    /// Nothing plays this match, so its stage is set here; without Prepare, placing and selling
    /// could be refused with NotNow. The 1000 gold keeps prices from getting in the way of the rule
    /// under test.
    /// </summary>
    public MatchRulesTests()
    {
        (_match.Stage, _match.Round, Anna.Gold) = (Stage.Prepare, 1, 1000);
    }

    /// <summary>Everybody gets a place, and each card finds back to the pool.</summary>
    [Fact]
    public void AMatchOfComputersEndsWithAPlaceForEverybody()
    {
        for (var seed = 1; seed <= 10; seed++)
        {
            var match = new Match(Rules, seed, Seating.Make(Rules, new Random(seed), table: 1));
            // Cards leave the pool while the match runs, so an equal number at the end shows that
            // as many came back as went out.
            var copies = match.Pool.Count;

            // The body is empty because taking the next pause is what plays the match. The length
            // of the pauses is ignored, so nothing waits.
            foreach (var _ in MatchCourse.Play(match)) { }

            Assert.Equal(Enumerable.Range(1, 8), match.Seats.Select(seat => seat.Place).Order());
            Assert.Equal(copies, match.Pool.Count);
        }
    }

    [Fact]
    public void ThreeEqualHeroesBecomeOneThatStandsWhereTheForemostStood()
    {
        var hero = Rules.Heroes[0];
        var first = Buy(hero);
        _match.Place(Anna, first, 50);
        var second = Buy(hero);
        _match.Place(Anna, second, 40);
        Wear(first, 2);
        Wear(second, 1);

        Buy(hero);

        var one = Assert.Single(Anna.Pieces);
        // Of the cells 50, 40 and one on the bench, 40 is the foremost. The heroes wore 2 + 1 = 3
        // items, but EquipmentEach is 2, so one goes back to Anna.Items.
        Assert.Equal((2, 40, 2), (one.Star, one.Cell, one.Items.Count));
        Assert.Single(Anna.Items);
        Assert.Equal(3 * hero.Price, one.Price);
    }

    [Fact]
    public void AFullBenchTakesOnlyACardThatCompletesAStar()
    {
        // Six different heroes and a second copy of two of them fill the 8 cells of the bench.
        // None is there three times, so nothing joins yet.
        foreach (var hero in Rules.Heroes.Take(6)) Buy(hero);
        Buy(Rules.Heroes[0]);
        Buy(Rules.Heroes[1]);

        Anna.Cards[0] = Rules.Heroes[10];
        Anna.Cards[1] = Rules.Heroes[0];
        Assert.Equal(Refusal.BenchIsFull, _match.Buy(Anna, 0));
        Assert.Equal(Refusal.None, _match.Buy(Anna, 1));

        // The card and its two copies become one piece: 8 + 1 - 3 + 1 = 7.
        Assert.Equal(7, Anna.Pieces.Count);
        Assert.Equal(2, Anna.Pieces[0].Star);
    }

    /// <summary>Three of the two then make a star more at once.</summary>
    [Fact]
    public void ACardMayCompleteTwoStarsOnAFullBench()
    {
        var hero = Rules.Heroes[0];
        _match.Give(Anna, hero, star: 2);
        _match.Give(Anna, hero, star: 2);
        // Two heroes of two stars, Bench - 4 = 4 others and two copies of one star fill the bench.
        // The last card completes a third hero of two stars, and these three make one of three, so
        // a purchase has to look for a triple again after joining one.
        foreach (var other in Rules.Heroes.Skip(1).Take(Rules.Bench - 4)) Buy(other);
        Buy(hero);
        Buy(hero);
        Anna.Cards[0] = hero;

        Assert.Equal(Refusal.None, _match.Buy(Anna, 0));

        Assert.Equal(3, Anna.Pieces[0].Star);
    }

    /// <summary>All cards that it is made of go back to the pool, and all equipment to the player.</summary>
    [Fact]
    public void WhoSellsAHeroKeepsItsEquipment()
    {
        var (first, second) = (_match.Give(Anna, Rules.Heroes[0], star: 2), _match.Give(Anna, Rules.Heroes[1], star: 1));
        Wear(first, 1);
        // Taken after both heroes were given, so that whatever Give does to gold and pool stays
        // out of the comparison.
        var (item, gold, copies) = (first.Items[0], Anna.Gold, _match.Pool.Count);
        // Equip finds an item by its id on another hero too, not just among Anna.Items, and moves
        // it straight over.
        _match.Equip(Anna, item.Id, second);
        Assert.Equal((0, 1, 0), (first.Items.Count, second.Items.Count, Anna.Items.Count));
        _match.Equip(Anna, item.Id, first);

        Assert.Equal(Refusal.None, _match.Sell(Anna, first));

        Assert.Equal([item], Anna.Items);
        // A hero of two stars stands for three copies: three times its price comes back, and three
        // cards go to the pool.
        Assert.Equal((gold + 3 * first.Hero.Price, copies + 3), (Anna.Gold, _match.Pool.Count));
    }

    [Fact]
    public void WhoCantRiseAnyMorePaysNothingForIt()
    {
        // Stops at the first refusal, whatever its reason. That it was the level and not a lack of
        // gold is what the next call shows.
        while (_match.Train(Anna) == Refusal.None) { }
        var gold = Anna.Gold;

        Assert.Equal(Refusal.HighestLevel, _match.Train(Anna));
        Assert.Equal((Rules.MostLevel, gold), (Anna.Level, Anna.Gold));
    }

    /// <summary>While others see the board, it stays as it is; what could join waits for the next round.</summary>
    [Fact]
    public void DuringAFightOnlyTheBenchChanges()
    {
        var hero = Rules.Heroes[0];
        var fighter = Buy(hero);
        _match.Place(Anna, fighter, 40);
        _match.Stage = Stage.Fight;

        var benched = Buy(hero);
        // This third copy would make a star, but one of the three is fighting, so they stay apart
        // until RaiseStars is called in Prepare.
        Buy(hero);

        Assert.Equal(3, Anna.Pieces.Count);
        Assert.Equal(Refusal.NotNow, _match.Sell(Anna, fighter));
        // 41 is a free cell of the board and 40 holds the fighter, so neither moving up nor
        // changing places is allowed. 70 lies on the bench and is.
        Assert.Equal(Refusal.NotNow, _match.Place(Anna, benched, 41));
        Assert.Equal(Refusal.NotNow, _match.Place(Anna, benched, 40));
        Assert.Equal(Refusal.None, _match.Place(Anna, benched, 70));
        Anna.Items.Add(new Item(900, Rules.Equipment[0]));
        Assert.Equal(Refusal.NotNow, _match.Equip(Anna, 900, fighter));
        Assert.Equal(Refusal.None, _match.Equip(Anna, 900, benched));
        _match.Stage = Stage.Prepare;
        _match.RaiseStars(Anna);
        Assert.Equal(2, Assert.Single(Anna.Pieces).Star);
    }

    [Fact]
    public void WhoIsOnTheWayMakesRoomByChangingPlaces()
    {
        // Both are bought before either moves, so they take the bench cells 64 and 65. The first
        // later gets the 65 that the second left, not its former 64.
        var (first, second) = (Buy(Rules.Heroes[0]), Buy(Rules.Heroes[1]));
        _match.Place(Anna, first, 40);

        _match.Place(Anna, second, 40);

        Assert.Equal((65, 40), (first.Cell, second.Cell));
    }

    /// <summary>Nobody loses because he forgot: places are filled with the dearest, or the cheapest step down.</summary>
    [Theory]
    [InlineData(0, 5, new[] { 5, 4, 3 })]
    [InlineData(5, 0, new[] { 5, 4, 3 })]
    [InlineData(1, 0, new[] { 1 })]
    [InlineData(2, 3, new[] { 5, 2, 1 })] // who stands there stays
    public void WhenTimeIsUpAsManyFightAsMay(int onBoard, int onBench, int[] expected)
    {
        // A hero of quality n costs n here, so the expected prices name the heroes. Level 3 gives
        // three places: of five on the board, 1 and 2 step down; with 1 and 2 on the board, just
        // the 5 comes up from the bench.
        for (var quality = 1; quality <= onBoard + onBench; quality++)
        {
            var piece = Buy(Rules.Heroes.First(hero => hero.Quality == quality));
            if (quality <= onBoard) _match.Place(Anna, piece, 31 + quality);
        }

        _match.FillPlaces(Anna);

        Assert.Equal(expected, Anna.Board.Select(piece => piece.Price).OrderDescending());
    }

    [Fact]
    public void WhoHasToLeaveTheBoardIsSoldFromAFullBenchIfHeIsTheCheapest()
    {
        foreach (var hero in Rules.Heroes.Where(hero => hero.Quality > 1).Take(Rules.Bench)) Buy(hero);
        // Zip ends with the shorter side, so three of the eight move up. The cheapest then joins
        // them as a fourth, one more than may fight at level 3.
        foreach (var (piece, cell) in Anna.Pieces.ToArray().Zip([40, 41, 42])) _match.Place(Anna, piece, cell);
        var cheapest = Buy(Rules.Heroes.First(hero => hero.Quality == 1));
        _match.Place(Anna, cheapest, 43);
        var gold = Anna.Gold;
        // Three kinds not owned yet, so that none join, fill the bench again. Whoever has to step
        // down finds no cell and is sold, the cheapest for 1 gold.
        foreach (var hero in Rules.Heroes.Where(hero => hero.Quality > 1).Skip(Rules.Bench).Take(3)) gold -= Buy(hero).Price;

        _match.FillPlaces(Anna);

        Assert.Equal((3, Rules.Bench, gold + 1), (Anna.Board.Count(), Anna.Bench.Count(), Anna.Gold));
        Assert.DoesNotContain(cheapest, Anna.Pieces);
    }

    [Fact]
    public void AWonHeroTakesThePlaceOfTheCheapestOnAFullBench()
    {
        // The cheapest is bought second, so that it is neither the first nor the last on the
        // bench.
        foreach (var quality in new[] { 3, 1, 2 }) Buy(Rules.Heroes.First(hero => hero.Quality == quality));
        foreach (var hero in Rules.Heroes.Where(hero => hero.Quality == 4).Take(Rules.Bench - 3)) Buy(hero);
        var (cheapest, gold) = (Anna.Pieces[1], Anna.Gold);

        var won = _match.Give(Anna, Rules.Heroes.First(hero => hero.Quality == 5), star: 2);

        Assert.DoesNotContain(cheapest, Anna.Pieces);
        Assert.Equal((cheapest.Cell, Rules.Bench, gold + 1), (won.Cell, Anna.Bench.Count(), Anna.Gold));
    }

    /// <summary>Each bid is its price, with the health and the gold of who makes it.</summary>
    [Theory]
    [InlineData(1, "7 100 20", "8 100 20", "6 10 20")]
    [InlineData(1, "7 100 20", "7 50 20", "7 60 20")]
    [InlineData(0, "7 50 20", "7 50 20")]
    [InlineData(1, "7 50 6", "3 50 3")] // has spent the gold meanwhile
    public void OfAllBidsOneIsTheBest(int best, params string[] bids)
    {
        // The cases in turn: the higher price wins, even against less health; at equal prices,
        // less health wins; if that is equal too, the earlier bid; and 7 bid with 6 gold left
        // gives way to 3 with 3.
        var offer = new Offer(901, Rules.Heroes[0], 2, 3);
        foreach (var bid in bids)
        {
            var numbers = bid.Split(' ').Select(int.Parse).ToArray();
            var seat = new Seat(1 + offer.Bids.Count, "1", "bidder") { Health = numbers[1], Gold = numbers[2] };
            offer.Bids.Add((seat, numbers[0]));
        }

        Assert.Equal(offer.Bids[best], offer.Best);
    }

    [Fact]
    public void ABidNeedsItsGoldAndThereIsOneForEachPlayer()
    {
        var bert = _match.Seats[1];
        (Anna.Gold, bert.Gold) = (20, 20);
        var offers = _match.Offers = [new Offer(901, Rules.Heroes[0], 2, 3), new Offer(902, Rules.Heroes[1], 2, 3)];
        _match.Stage = Stage.Bid;

        Assert.Equal(Refusal.BidTooLow, _match.Bid(Anna, 901, 2));
        Assert.Equal(Refusal.NoGold, _match.Bid(Anna, 901, 21));
        Assert.Equal(Refusal.NoSuchOffer, _match.Bid(Anna, 900, 5));
        // All the gold may be bid: 20 of 20 passes where 21 was refused.
        Assert.Equal(Refusal.None, _match.Bid(Anna, 901, 20));
        _match.Bid(bert, 901, 7);

        // It moves.
        _match.Bid(Anna, 902, 9);
        Assert.Equal((bert, 7), offers[0].Best);
        Assert.Equal(Refusal.None, _match.Unbid(bert, 901));
        Assert.Null(offers[0].Best);
    }

    [Fact]
    public void WhoGivesUpHasTheLowestFreePlaceAndBidsNoMore()
    {
        var (bert, carla) = (_match.Seats[1], _match.Seats[2]);
        var offer = new Offer(901, Rules.Heroes[0], 2, 3);
        (_match.Offers, _match.Stage, bert.Gold) = ([offer], Stage.Bid, 20);
        _match.Bid(Anna, 901, 9);
        _match.Bid(bert, 901, 7);

        _match.GiveUp(carla);
        // It is being sold already.
        _match.Offers = [];
        // The offer has left match.Offers, yet Anna's 9 must not win it any more: whoever still
        // holds the offer has to find bert's 7 as the best.
        _match.GiveUp(Anna);

        Assert.Equal((8, 7), (carla.Place, Anna.Place));
        Assert.Equal((bert, 7), offer.Best);
    }

    [Fact]
    public void OnlyWhoWinsABidPaysForIt()
    {
        var match = ForTwo(Rules with { StartGold = 50, Bids = new Dictionary<int, int[]> { [1] = [2] } });
        var copies = match.Pool.Count;
        // The course is lazy: each MoveNext runs the match to its next pause, and in between the
        // test can bid or buy as a player would.
        using var course = MatchCourse.Play(match).GetEnumerator();
        while (match.Stage != Stage.Bid) course.MoveNext();
        var offer = match.Offers[0];
        match.Bid(match.Seats[0], offer.Id, 10);
        match.Bid(match.Seats[1], offer.Id, 11);

        while (match.Stage != Stage.BidEnd) course.MoveNext();

        // The winner pays 50 - 11 = 39, and the other keeps all 50.
        Assert.Equal([50, 39], match.Seats.Select(seat => seat.Gold));
        var won = Assert.Single(match.Seats.SelectMany(seat => seat.Pieces));
        Assert.Equal((offer.Hero, 2, won), (won.Hero, won.Star, match.Seats[1].Pieces[0]));
        // The others are back in the pool.
        Assert.Equal(copies - 3, match.Pool.Count);
    }

    [Theory]
    [InlineData(true, new double[] { 30, 14 })]
    [InlineData(false, new double[] { 14, 14 })]
    public void OnlyANewcomersFirstBidLastsLonger(bool hasNewcomer, double[] expected)
    {
        var match = new Match(Rules with { Bids = new Dictionary<int, int[]> { [1] = [1], [2] = [1] } }, seed: 1, [new Seat(1, "1", "anna"), new Seat(2, "2", "bert")])
        {
            HasNewcomer = hasNewcomer,
        };
        // Where reads the stage just as each pause is reached, and Take(2) stops the match after
        // two. 30 is FirstBid and 14 is Bid from Rules.
        Assert.Equal(expected, MatchCourse.Play(match).Where(_ => match.Stage == Stage.Bid && match.Offers.Count > 0).Take(2).Select(pause => pause.Seconds));
    }

    [Fact]
    public void AKeptStoreStaysForOneRoundAndItsGapsAreFilled()
    {
        var match = ForTwo(Rules with { StartGold = 50 });
        var (anna, bert) = (match.Seats[0], match.Seats[1]);
        using var course = MatchCourse.Play(match).GetEnumerator();
        NextPrepare();
        var (first, second) = (anna.Cards.ToArray(), bert.Cards.ToArray());
        match.Buy(anna, 2);
        match.Keep(anna, keeps: true);

        NextPrepare();
        // Slot 2 was bought empty, so it is left out here and just has to hold some card again.
        Assert.Equal([first[0], first[1], first[3], first[4]], anna.Cards.Where((_, place) => place != 2));
        Assert.NotNull(anna.Cards[2]);
        Assert.NotEqual(second, bert.Cards);
        Assert.False(anna.KeepsCards);

        first = [.. anna.Cards];
        NextPrepare();
        Assert.NotEqual(first, anna.Cards);

        void NextPrepare()
        {
            // Steps before it looks, as the match may stand in Prepare already and would otherwise
            // stay in the same round.
            do course.MoveNext();
            while (match.Stage != Stage.Prepare);
        }
    }

    [Fact]
    public void CardsComeFromThePoolAndWithoutAnyOfTheirQualityFromTheNextLower()
    {
        var heroes = Enumerable.Range(1, 3).Select(quality => Rules.Heroes.First(hero => hero.Quality == quality)).ToArray();
        // One copy of quality 1, three of 2 and one of 3, with level 7 asking for quality 3 in 100
        // of 100 draws, leave nothing to chance.
        var pool = new HeroPool(Rules with { Heroes = heroes, Copies = [1, 3, 1], Odds = new Dictionary<int, int[]> { [7] = [0, 0, 100] } }, new Random(1));

        // Quality 3 has too few copies for three, so this draw goes down and empties quality 2.
        // Later draws take the 3, then pass the empty 2 to reach 1, and end at null.
        Assert.Equal(heroes[1], pool.Draw(quality: 3, copies: 3));
        Assert.Equal(heroes[2], pool.DrawCard(level: 7));
        Assert.Equal(heroes[0], pool.DrawCard(level: 7));
        Assert.Null(pool.DrawCard(level: 7));
        pool.Return(heroes[1], copies: 3);
        Assert.Equal(heroes[1], pool.DrawCard(level: 7));
    }

    /// <summary>Who is bought by many comes less often.</summary>
    [Fact]
    public void EachCopyInThePoolHasTheSameChance()
    {
        var heroes = Rules.Heroes.Where(hero => hero.Quality == 1).Take(2).ToArray();
        var pool = new HeroPool(Rules with { Heroes = heroes, Copies = [1] }, new Random(1));
        // Makes 1 + 8 = 9 copies against one, so about 900 of 1000 draws should hit. Each drawn
        // card goes back at once, which keeps the odds as they are.
        pool.Return(heroes[1], copies: 8);

        var drawn = Enumerable.Range(0, 1000).Count(_ =>
        {
            var hero = pool.Draw(quality: 1, copies: 1);
            pool.Return(hero);
            return hero == heroes[1];
        });

        Assert.InRange(drawn, 850, 950);
    }

    private static Match ForTwo(MatchRules rules) => new(rules, seed: 1, [new Seat(1, "1", "anna"), new Seat(2, "2", "bert")]);

    /// <summary>
    /// Puts the card into the first slot, so that chance has no part in it. The last piece is the
    /// one just bought as long as no three have joined.
    /// </summary>
    private Piece Buy(Hero hero)
    {
        Anna.Cards[0] = hero;
        Assert.Equal(Refusal.None, _match.Buy(Anna, 0));
        return Anna.Pieces[^1];
    }

    /// <summary>
    /// The item has to be among the player's own before Equip can find it by its id.
    /// </summary>
    private void Wear(Piece piece, int items)
    {
        for (; items > 0; items--)
        {
            var item = new Item(_match.NextId(), Rules.Equipment[0]);
            Anna.Items.Add(item);
            Assert.Equal(Refusal.None, _match.Equip(Anna, item.Id, piece));
        }
    }
}
