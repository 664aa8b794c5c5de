namespace Orveline.Client;

/// <summary>Shows the players' avatars beside the boards.</summary>
public class ChessPlayerMediator : Mediator
{
    public const string NAME = "ChessPlayerMediator";

    public ChessPlayerMediator() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
