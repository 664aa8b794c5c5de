namespace Orveline.Client;

/// <summary>Will show the players' avatars beside the boards; so far it only has its place among the mediators.</summary>
public class ChessPlayerMediator : Mediator
{
    public const string NAME = "ChessPlayerMediator";

    public ChessPlayerMediator() : base(NAME)
    {
    }
}
