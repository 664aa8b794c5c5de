using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Turns the fight messages of the server into match data and events, and the moves of the player into requests.</summary>
public class FightProxy : Proxy
{
    public const string NAME = "FightProxy";

    public FightProxy() : base(NAME)
    {
    }

    public FightDataManager dataManager { get; private set; } = null!;

    public override void onRegister()
    {
        dataManager = new FightDataManager();
    }

    public override void onRemove()
    {
    }
}
