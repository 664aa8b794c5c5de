using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Will turn the fight messages of the server into match data and events; so far it only keeps the data for the parts that need it.</summary>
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
}
