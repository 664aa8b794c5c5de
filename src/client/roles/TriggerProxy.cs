using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the table of triggers and shows those that the server fires.</summary>
public class TriggerProxy : Proxy
{
    public const string NAME = "TriggerProxy";

    public TriggerProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
