using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the tables of fetters: what several roles of one race or job give each other.</summary>
public class GroupBuffProxy : Proxy
{
    public const string NAME = "GroupBuffProxy";

    public GroupBuffProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
