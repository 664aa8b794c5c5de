namespace Orveline.Server.Matches;

/// <summary>Is told what happens in a match, in order and after it happened.</summary>
public interface IMatchWatcher
{
    /// <param name="seconds">how long it will last, if nobody ends it early</param>
    void StageBegan(Stage stage, double seconds);

    /// <summary>Health, gold, level or experience.</summary>
    void Changed(Seat seat);

    void CardsDealt(Seat seat);

    /// <summary>The cards stay for the next round, or not.</summary>
    void CardsKept(Seat seat);

    /// <param name="piece">what the card has become: with a full bench, one that was there before</param>
    void Bought(Seat seat, int card, Piece piece);

    /// <summary>A new hero stands on its cell.</summary>
    void Joined(Seat seat, Piece piece);

    void Moved(Seat seat, Piece piece, int from);

    /// <summary>Has a star more; the others have become part of it.</summary>
    void Rose(Seat seat, Piece piece, IReadOnlyList<Piece> used);

    /// <param name="byItself">there was no room for it</param>
    void Sold(Seat seat, Piece piece, bool byItself);

    /// <summary>Equipment lies on the board of everybody who is still in.</summary>
    void Dropped();

    void PickedUp(Seat seat, int cell, Item item);

    void PutOn(Seat seat, Item item, Piece piece);

    void TookOff(Seat seat, Item item, Piece piece);

    /// <summary>Somebody bid for this hero, or doesn't any more.</summary>
    void BidsChanged(Offer offer);

    /// <param name="piece">the hero that the buyer has now</param>
    void BidWon(Offer offer, Seat buyer, Piece piece);

    /// <summary>Nobody wanted it.</summary>
    void BidPassed(Offer offer);

    void FightEnded(Pairing pairing);

    void KnockedOut(Seat seat, Seat by);
}
