using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Keeps the data of the running match.</summary>
public class CopyProxy : Proxy
{
    public const string NAME = "CopyProxy";

    public CopyProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
