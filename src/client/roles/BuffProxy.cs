using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the table of buffs.</summary>
public class BuffProxy : Proxy
{
    public const string NAME = "BuffProxy";

    public BuffProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
