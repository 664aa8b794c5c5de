namespace Orveline.Client;

/// <summary>Makes and reuses the models of the roles.</summary>
public class RoleMediator : Mediator
{
    public const string NAME = "RoleMediator";

    public RoleMediator() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
