using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the table of buffs, and knows what is played on whom they hurt.</summary>
public class BuffProxy : Proxy
{
    public const string NAME = "BuffProxy";

    public BuffProxy() : base(NAME)
    {
    }

    public BuffDataManager dataManager { get; private set; } = null!;

    public override void onRegister()
    {
        dataManager = new BuffDataManager();
        answer(HurtGetEffectType.HURT_BUFF_GET_EFFECT, id => dataManager.getEffectById((int)id));
    }
}
