using System.Globalization;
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
        listen(SceneEventType.EXIT_FIGHT_SCENE, onExitCopyScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, onExitCopyScene);
        listen(RoleEventType.FETTER_LIST_CHANGED, onFetterListChanged);
        listen(RoleEventType.GET_FETTER_DATA_BY_ID, getFetterDataById);
        listen(RoleEventType.GET_FETTER_ICON_BY_ID, getFetterIconById);
        listen(RoleEventType.CHECK_FETTER_IS_ACTIVE, checkFetterIsActive);
    }

    private void onExitCopyScene(Event e) => dataManager.onExitCopyScene();

    private void onFetterListChanged(Event e) => dataManager.setCurrentFetter(toId(e.data));

    private void getFetterDataById(Event e) => e.callBackInvoke(dataManager.getGroupBuffById((int)toId(e.data)));

    private void getFetterIconById(Event e) => e.callBackInvoke(dataManager.getGroupBuffById((int)toId(e.data))?.icon);

    /// <summary>The scripts know whether the player has the fetter. The answer is a text, "true" or "false".</summary>
    private void checkFetterIsActive(Event e)
    {
        var fetter = CsCallLua.CheckMyFetterIsActive(toId(e.data));
        e.callBackInvoke(fetter?["active"] is "true" ? "true" : "false");
    }

    private static uint toId(object? data) => Convert.ToUInt32(data, CultureInfo.InvariantCulture);
}
