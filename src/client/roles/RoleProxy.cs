using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Owns the tables of roles, answers questions about them, and sells the roles that the player drops on the shop.</summary>
public class RoleProxy : Proxy
{
    public const string NAME = "RoleProxy";

    public RoleProxy() : base(NAME)
    {
    }

    public RoleDataManager dataManager { get; private set; } = null!;

    /// <summary>The roles take their skills from the <see cref="SkillProxy"/>, which read its tables when it woke.</summary>
    public override void onRegister()
    {
        dataManager = new RoleDataManager();
        listen(RoleEventType.AUTO_SELL_ROLE, onAutoSellRole);
        answer(RoleEventType.GET_BASE_ROLE_DATA_BY_CONFIG_ID, dataManager.getBaseRoleData);
        answer(RoleEventType.GET_AI_DATA_BY_ID, dataManager.getAiDataById);
    }

    // The result comes as a push to everybody.
    private void onAutoSellRole(uint hero)
    {
        var request = new Wire.BattleAction_SellRole_Req { ServerID = hero };
        ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_ACTION_SELL_ROLE, request.ToByteArray(), callBack: null);
    }
}
