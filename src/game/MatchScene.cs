using Orveline.Client;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Server;
using Orveline.Server.Matches;

namespace Orveline.Game;

/// <summary>
/// A match to look at: logs in by itself, and comes to the middle of a match in which a computer plays for the player too. All
/// else is as in the game.
/// </summary>
internal sealed class MatchScene : Component
{
    private const string Name = "Watcher";
    private const string LoginSheet = "Canvas/Normal/LoginPanel(Clone)/main/sheet/";
    private const string Hall = "Canvas/Normal/HallPanel(Clone)";

    // Eight heroes on each side, most of them with two stars, and a bid round before.
    private const int RoundsBefore = 14;

    private GameServer _server = null!;
    private Action<MatchMaking, Player> _show = null!;
    private bool _hasLoggedIn;

    /// <param name="show">sets the match up; on the server's thread</param>
    public static void Build(GameServer server, Action<MatchMaking, Player> show)
    {
        var scene = new SceneObject("Match");
        scene.KeepAcrossScenes();
        scene.Add(new MatchScene { _server = server, _show = show });
        scene.Add<HttpListenTest>();
    }

    public static void ShowLateRound(MatchMaking matches, Player player) => matches.Show(player, RoundsBefore);

    protected override void OnFrame(float seconds)
    {
        if (!_hasLoggedIn && SceneObject.Find(LoginSheet + "start") is { IsActive: true })
        {
            _hasLoggedIn = true;
            SceneObject.Find(LoginSheet + "account")!.Get<InputField>()!.Value = Name;
            SceneObject.Find(LoginSheet + "password")!.Get<InputField>()!.Value = Name;
            ((LuaFunction)GameCommon.instance.luaMgr!.CallFunction("load", "LoginPanel:start()")![0]!).Call();
        }
        else if (SceneObject.Find(Hall) is { IsActive: true })
        {
            _server.Post(() => _show(_server.MatchMaking, _server.Accounts.Find(Name)!));
            Object.Destroy();
        }
    }
}
