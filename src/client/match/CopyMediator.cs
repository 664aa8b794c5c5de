namespace Orveline.Client;

/// <summary>Builds and clears the scene of a match.</summary>
public class CopyMediator : Mediator
{
    public const string NAME = "CopyMediator";

    public CopyMediator() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
