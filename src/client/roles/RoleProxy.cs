using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the tables of roles.</summary>
public class RoleProxy : Proxy
{
    public const string NAME = "RoleProxy";

    public RoleProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
