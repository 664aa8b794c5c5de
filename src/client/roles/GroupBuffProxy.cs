using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Owns the tables of fetters: what several roles of one race or job give each other.</summary>
public class GroupBuffProxy : Proxy
{
    public const string NAME = "GroupBuffProxy";

    public GroupBuffProxy() : base(NAME)
    {
    }

    public GroupBuffDataManager dataManager { get; private set; } = null!;

    public override void onRegister()
    {
        dataManager = new GroupBuffDataManager();
        listen(SceneEventType.EXIT_FIGHT_SCENE, dataManager.onExitCopyScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, dataManager.onExitCopyScene);
        listen(RoleEventType.FETTER_LIST_CHANGED, dataManager.setCurrentFetter);
        answer(RoleEventType.GET_FETTER_DATA_BY_ID, id => dataManager.getGroupBuffById((int)id));
        answer(RoleEventType.GET_FETTER_ICON_BY_ID, id => dataManager.getGroupBuffById((int)id)?.icon);
        // The scripts know whether the player has it.
        answer(RoleEventType.CHECK_FETTER_IS_ACTIVE, id => CsCallLua.CheckMyFetterIsActive(id)?["active"] is "true" ? "true" : "false");
    }
}
