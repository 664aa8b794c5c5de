using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Keeps the equipment that lies on the boards.</summary>
public class EquipProxy : Proxy
{
    public const string NAME = "EquipProxy";

    public EquipProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
