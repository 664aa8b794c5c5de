using System.Globalization;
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
        listen(RoleEventType.GET_BASE_ROLE_DATA_BY_CONFIG_ID, getBaseRoleDataByConfigId);
        listen(RoleEventType.GET_AI_DATA_BY_ID, getAIDataById);
    }

    // The result comes as a push to everybody.
    private void onAutoSellRole(Event e)
    {
        var request = new Wire.BattleAction_SellRole_Req { ServerID = Convert.ToUInt32(e.data, CultureInfo.InvariantCulture) };
        ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_ACTION_SELL_ROLE, request.ToByteArray(), callBack: null);
    }

    private void getBaseRoleDataByConfigId(Event e)
    {
        e.callBackInvoke(dataManager.getBaseRoleData(Convert.ToUInt32(e.data, CultureInfo.InvariantCulture)));
    }

    private void getAIDataById(Event e)
    {
        e.callBackInvoke(dataManager.getAiDataById(Convert.ToInt32(e.data, CultureInfo.InvariantCulture)));
    }
}
