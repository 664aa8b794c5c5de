namespace Orveline.Server.Matches;

/// <summary>The parts of a round. The numbers are those of the protocol.</summary>
public enum Stage { Opening = 1, Prepare, Meet, Fight, RoundEnd, BidReady, Bid, BidLock = 9, BidEnd }

/// <summary>Why something can't be done. The client has a text for each number.</summary>
public enum Refusal
{
    None = 0,
    NoMatch = 160,
    NotNow = 301,
    NoGold,
    BenchIsFull,
    NoSuchCard,
    NoSuchHero,
    NoSuchCell,
    NoSuchItem,
    HeroCarriesAll,
    HighestLevel,
    NoSuchOffer,
    BidTooLow,
    NoSuchTable,
    AlreadySeeking,
}

/// <summary>
/// A match and what its players may do in it: the store, the board, the equipment. How the rounds go by is in
/// <see cref="MatchCourse"/>. Without a watcher nobody sees it, and it is as quick as it can be.
/// </summary>
public sealed class Match
{
    private uint _lastId;

    public Match(MatchRules rules, int seed, IReadOnlyList<Seat> seats)
    {
        Rules = rules;
        Random = new Random(seed);
        Pool = new HeroPool(rules, Random);
        Seats = seats;
        foreach (var seat in seats)
        {
            (seat.Health, seat.Gold, seat.Level) = (rules.Health, rules.StartGold, rules.StartLevel);
            seat.Cards = new Hero?[rules.Cards];
        }
    }

    public MatchRules Rules { get; }
    public Random Random { get; }
    public HeroPool Pool { get; }
    public IReadOnlyList<Seat> Seats { get; }
    public IMatchWatcher? Watcher { get; set; }

    /// <summary>Somebody plays for the first time, and gets longer for what is new.</summary>
    public bool HasNewcomer { get; init; }

    /// <summary>Counts the fights, from 1.</summary>
    public int Round { get; internal set; }

    public Stage Stage { get; internal set; } = Stage.Opening;

    /// <summary>The heroes for which players bid now.</summary>
    public IReadOnlyList<Offer> Offers { get; internal set; } = [];

    /// <summary>Who meets whom, or met last.</summary>
    public IReadOnlyList<Pairing> Pairings { get; internal set; } = [];

    public IEnumerable<Seat> Living => Seats.Where(seat => seat.IsIn);

    /// <summary>While others see the heroes on the board, only the bench changes.</summary>
    private bool IsBoardOpen => Stage == Stage.Prepare;

    internal uint NextId() => ++_lastId;

    // ---- The store ----

    public Refusal Buy(Seat seat, int card)
    {
        if (card < 0 || card >= seat.Cards.Length || seat.Cards[card] is not { } hero) return Refusal.NoSuchCard;
        if (seat.Gold < hero.Price) return Refusal.NoGold;
        var equals = EqualsOf(seat, hero, star: 1);
        if (FreeBenchCell(seat) is not { } cell)
        {
            if (equals.Count < 2) return Refusal.BenchIsFull;
            // The card joins the two at once: there is no place for a hero of its own.
            Pay(seat, card, hero, equals[0]);
            Raise(seat, equals);
        }
        else
        {
            var piece = new Piece(NextId(), hero, star: 1) { Cell = cell };
            Pay(seat, card, hero, piece);
            Add(seat, piece);
            RaiseStars(seat);
        }

        return Refusal.None;
    }

    private void Pay(Seat seat, int card, Hero hero, Piece piece)
    {
        seat.Gold -= hero.Price;
        seat.Cards[card] = null;
        Watcher?.Bought(seat, card, piece);
        Watcher?.Changed(seat);
    }

    /// <summary>New cards, for gold.</summary>
    public Refusal Refresh(Seat seat)
    {
        if (seat.Gold < Rules.RefreshCost) return Refusal.NoGold;
        seat.Gold -= Rules.RefreshCost;
        Watcher?.Changed(seat);
        Deal(seat);
        return Refusal.None;
    }

    /// <param name="keeps">only where a card was bought comes a new one</param>
    internal void Deal(Seat seat, bool keeps = false)
    {
        if (!keeps)
        {
            foreach (var card in seat.Cards) Pool.Return(card);
            Array.Clear(seat.Cards);
        }

        for (var i = 0; i < seat.Cards.Length; i++) seat.Cards[i] ??= Pool.DrawCard(seat.Level);
        seat.KeepsCards = false;
        Watcher?.CardsDealt(seat);
    }

    public Refusal Keep(Seat seat, bool keeps)
    {
        seat.KeepsCards = keeps;
        Watcher?.CardsKept(seat);
        return Refusal.None;
    }

    public Refusal Train(Seat seat)
    {
        if (seat.Level == Rules.MostLevel) return Refusal.HighestLevel;
        if (seat.Gold < Rules.TrainCost) return Refusal.NoGold;
        seat.Gold -= Rules.TrainCost;
        Learn(seat, Rules.TrainExperience);
        Watcher?.Changed(seat);
        return Refusal.None;
    }

    internal void Learn(Seat seat, int experience)
    {
        seat.Experience += experience;
        while (Rules.ToNextLevel.TryGetValue(seat.Level, out var needed) && seat.Experience >= needed)
        {
            seat.Experience -= needed;
            seat.Level++;
        }

        if (seat.Level == Rules.MostLevel) seat.Experience = 0;
    }

    public Refusal Sell(Seat seat, Piece piece)
    {
        if (piece.IsOnBoard && !IsBoardOpen) return Refusal.NotNow;
        Sell(seat, piece, byItself: false);
        return Refusal.None;
    }

    private void Sell(Seat seat, Piece piece, bool byItself)
    {
        while (piece.Items.Count > 0) PutAway(seat, piece.Items[^1], piece);
        seat.Pieces.Remove(piece);
        seat.Gold += piece.Price;
        Pool.Return(piece.Hero, piece.Copies);
        Watcher?.Sold(seat, piece, byItself);
        Watcher?.Changed(seat);
    }

    // ---- The heroes ----

    /// <summary>Puts a hero on a cell of the own half or of the bench. Who stands there takes its place.</summary>
    public Refusal Place(Seat seat, Piece piece, int cell)
    {
        if (cell < Places.Board || cell >= Places.Bench + Rules.Bench) return Refusal.NoSuchCell;
        if (!IsBoardOpen && (piece.IsOnBoard || !Places.IsBench(cell))) return Refusal.NotNow;
        var other = seat.At(cell);
        if (other == piece) return Refusal.None;

        var from = piece.Cell;
        Move(seat, piece, cell);
        if (other != null) Move(seat, other, from);
        return Refusal.None;
    }

    /// <summary>Takes a hero from the board to the first free place of the bench.</summary>
    public Refusal TakeDown(Seat seat, Piece piece) =>
        FreeBenchCell(seat) is { } cell ? Place(seat, piece, cell) : Refusal.BenchIsFull;

    /// <summary>Puts these heroes on the board, each on its cell, and all others on the bench.</summary>
    public void Field(Seat seat, IReadOnlyDictionary<Piece, int> team)
    {
        var before = seat.Pieces.ToDictionary(piece => piece, piece => piece.Cell);
        foreach (var (piece, cell) in team) piece.Cell = cell;
        foreach (var piece in before.Keys.Where(piece => before[piece] < Places.Bench && !team.ContainsKey(piece)))
        {
            // Nowhere, so that it doesn't take a place from itself.
            piece.Cell = 0;
            piece.Cell = FreeBenchCell(seat) ?? throw new InvalidOperationException($"{seat.Name} has more heroes than places");
        }

        // Who leaves the bench first: then its places are free for the others.
        foreach (var (piece, from) in before.OrderByDescending(place => place.Value))
            if (piece.Cell != from) Watcher?.Moved(seat, piece, from);
    }

    private void Move(Seat seat, Piece piece, int cell)
    {
        var from = piece.Cell;
        piece.Cell = cell;
        Watcher?.Moved(seat, piece, from);
    }

    private int? FreeBenchCell(Seat seat)
    {
        for (var cell = Places.Bench; cell < Places.Bench + Rules.Bench; cell++)
            if (seat.At(cell) == null) return cell;
        return null;
    }

    private void Add(Seat seat, Piece piece)
    {
        seat.Pieces.Add(piece);
        Watcher?.Joined(seat, piece);
    }

    /// <summary>
    /// Gives a hero that was won in a bid. From a full bench the cheapest is sold. It joins its equals in the next round.
    /// </summary>
    public Piece Give(Seat seat, Hero hero, int star)
    {
        if (FreeBenchCell(seat) == null) Sell(seat, seat.Bench.MinBy(piece => piece.Price)!, byItself: true);
        var piece = new Piece(NextId(), hero, star) { Cell = FreeBenchCell(seat)!.Value };
        Add(seat, piece);
        return piece;
    }

    /// <summary>Three equal heroes become one with a star more.</summary>
    internal void RaiseStars(Seat seat)
    {
        var most = Rules.Heroes[0].Fight.Stars.Count;
        while (seat.Pieces.Where(piece => piece.Star < most && CanJoin(piece)).GroupBy(piece => (piece.Hero, piece.Star))
            .FirstOrDefault(equals => equals.Count() >= 3) is { } three)
        {
            Raise(seat, EqualsOf(seat, three.Key.Hero, three.Key.Star)[..3]);
        }
    }

    /// <summary>The first one gets the star and the cards of the others.</summary>
    private void Raise(Seat seat, List<Piece> equals)
    {
        var (piece, used) = (equals[0], equals[1..]);
        foreach (var (other, item) in used.SelectMany(other => other.Items.ToArray(), (other, item) => (other, item)))
        {
            PutAway(seat, item, other);
            if (piece.Items.Count < Rules.EquipmentEach) PutOn(seat, item, piece);
        }

        seat.Pieces.RemoveAll(used.Contains);
        piece.Star++;
        Watcher?.Rose(seat, piece, used);
        RaiseStars(seat);
    }

    /// <summary>The foremost first.</summary>
    private List<Piece> EqualsOf(Seat seat, Hero hero, int star) =>
        [.. seat.Pieces.Where(piece => piece.Hero == hero && piece.Star == star && CanJoin(piece)).OrderBy(piece => piece.Cell)];

    private bool CanJoin(Piece piece) => IsBoardOpen || !piece.IsOnBoard;

    /// <summary>
    /// Time is up: takes the cheapest down where there are too many (of equal ones who came last), or fills free places with the
    /// dearest of the bench.
    /// </summary>
    internal void FillPlaces(Seat seat)
    {
        var team = seat.Board.OrderByDescending(piece => piece.Price).Take(seat.Level).ToDictionary(piece => piece, piece => piece.Cell);
        var tooMany = seat.Board.Count() - team.Count;
        for (var full = seat.Bench.Count() + tooMany - Rules.Bench; full > 0; full--)
            Sell(seat, seat.Pieces.Where(piece => !team.ContainsKey(piece)).MinBy(piece => piece.Price)!, byItself: true);

        foreach (var piece in seat.Bench.OrderByDescending(piece => piece.Price).Take(seat.Level - team.Count).ToArray())
            team.Add(piece, Rules.Forgotten.CellFor(piece.Hero, team.Values));
        Field(seat, team);
    }

    // ---- The equipment ----

    public Refusal PickUp(Seat seat, int cell)
    {
        if (!seat.Drops.Remove(cell, out var item)) return Refusal.NoSuchItem;
        seat.Items.Add(item);
        Watcher?.PickedUp(seat, cell, item);
        return Refusal.None;
    }

    /// <summary>Puts on a piece of equipment that lies unused or that another hero wears.</summary>
    public Refusal Equip(Seat seat, uint itemId, Piece piece)
    {
        var wearer = seat.Pieces.Find(other => other.Items.Exists(item => item.Id == itemId));
        if ((wearer?.Items ?? seat.Items).Find(item => item.Id == itemId) is not { } found) return Refusal.NoSuchItem;
        if (wearer == piece) return Refusal.None;
        if (!CanJoin(piece) || wearer != null && !CanJoin(wearer)) return Refusal.NotNow;
        if (piece.Items.Count == Rules.EquipmentEach) return Refusal.HeroCarriesAll;

        if (wearer != null) PutAway(seat, found, wearer);
        PutOn(seat, found, piece);
        return Refusal.None;
    }

    public Refusal Unequip(Seat seat, uint itemId, Piece piece)
    {
        if (piece.Items.Find(item => item.Id == itemId) is not { } found) return Refusal.NoSuchItem;
        if (!CanJoin(piece)) return Refusal.NotNow;
        PutAway(seat, found, piece);
        return Refusal.None;
    }

    private void PutOn(Seat seat, Item item, Piece piece)
    {
        seat.Items.Remove(item);
        piece.Items.Add(item);
        Watcher?.PutOn(seat, item, piece);
    }

    private void PutAway(Seat seat, Item item, Piece piece)
    {
        piece.Items.Remove(item);
        seat.Items.Add(item);
        Watcher?.TookOff(seat, item, piece);
    }

    // ---- Bids ----

    /// <summary>Bids for a hero, or raises the bid. Gold is only taken from who gets it.</summary>
    public Refusal Bid(Seat seat, uint offerId, int price)
    {
        if (Stage != Stage.Bid || Offers.Count == 0) return Refusal.NotNow;
        if (Offers.FirstOrDefault(offer => offer.Id == offerId) is not { } offer) return Refusal.NoSuchOffer;
        if (price < offer.LeastPrice) return Refusal.BidTooLow;
        if (price > seat.Gold) return Refusal.NoGold;

        // There is one bid for each player: it moves. A raised one comes behind its equals.
        if (Offers.FirstOrDefault(other => other.Withdraw(seat)) is { } before && before != offer) Watcher?.BidsChanged(before);
        offer.Bids.Add((seat, price));
        Watcher?.BidsChanged(offer);
        return Refusal.None;
    }

    public Refusal Unbid(Seat seat, uint offerId)
    {
        if (Stage != Stage.Bid) return Refusal.NotNow;
        if (Offers.FirstOrDefault(offer => offer.Id == offerId) is not { } offer || !offer.Withdraw(seat)) return Refusal.NoSuchOffer;
        Watcher?.BidsChanged(offer);
        return Refusal.None;
    }

    // ---- The end ----

    /// <summary>Ends the match for a player, at the lowest place still free.</summary>
    public void GiveUp(Seat seat) => Leave(seat, Living.Count());

    internal void Leave(Seat seat, int place)
    {
        (seat.Place, seat.LastRound) = (place, Round);
        Pool.Return(seat.Pieces);
        foreach (var card in seat.Cards) Pool.Return(card);
        Array.Clear(seat.Cards);
        foreach (var offer in Offers) offer.Withdraw(seat);
    }
}
