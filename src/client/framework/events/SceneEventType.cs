using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The ways into a fight and out of it.</summary>
public static class SceneEventType
{
    public static readonly Event<LoadPanelType> LOAD_FIGHT_SCENE = new("loadFightScene");
    public static readonly Signal ENTER_FIGHT_SCENE = new("enterFightScene");

    /// <summary>The camera goes to another place.</summary>
    public static readonly Signal CHANGE_SCENE_RESET_CAMERA = new("changeSceneResetScene");

    public static readonly Signal EXIT_FIGHT_SCENE = new("exitFightScene");
    public static readonly Signal ENTER_RESULT_WAITING_SCENE = new("enterResultWaitingScene");
}
