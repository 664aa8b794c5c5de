using System.Text.RegularExpressions;
using Orveline.Content.Tests.Build;
using Orveline.Content.Tests.Match;
using Orveline.Protocol;
using Orveline.Server.Tests;
using Protobuf;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.UI;

/// <summary>All that the player can press, wherever the game leads: everything answers, nothing goes wrong, and every panel can be left.</summary>
public sealed class EveryControlTests
{
    private const string HallPanel = "Normal/HallPanel/";
    private const string GuidePanel = "Normal/GuidePanel/";
    private const string GiveUp = "Tips/SurrenderPanel/window/yes press";
    private const string Start = "Normal/LoginPanel/main/sheet/start press";

    // Nothing to press.
    private static readonly string[] _plain = ["EntryPanel", "FightEndPanel", "WaitingPanel"];

    // Only figures and things of the scene answer, a match has to load first, nobody may have or wear any equipment yet, and a price has its limits.
    private static readonly string[] _unseen =
    [
        HallPanel + "touch press", HallPanel + "match press", GuidePanel + "sword press", GuidePanel + "card press",
        "Normal/HeroCard/window/foot/# press", "Normal/MatchPanel/table/equipment/slots/# press",
        "Normal/BidPanel/bar/minus press", "Normal/BidPanel/bar/plus press",
    ];

    [Fact]
    public async Task EverythingAnswers()
    {
        using var match = new PlayedMatch();
        var player = new CuriousPlayer(match.Meet, match.Step);

        // The hall, alone and with others who ask the player to a table: who was refused doesn't ask again soon.
        player.TryAll("HallPanel", StaysInHall);
        foreach (var name in new[] { "bert", "carla" })
        {
            await using var other = await TestClient.Connect(match.Server);
            await other.LogIn(name);
            await other.Ask<Result>(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = long.Parse(match.MyUid), ModeID = 2 });
            match.PlayUntil(() => CuriousPlayer.Top == "InvitePanel");
            player.TryAll("HallPanel", StaysInHall);
        }

        // The guided match. Whoever was at the table has gone.
        match.PlayUntil(() => match.Ask<bool>("Guide.isDue()"));
        player.TryNext(name => name == HallPanel + "match press");
        match.PlayUntil(() => CuriousPlayer.Top == "GuidePanel");
        while (Find(Panels + "GuidePanel(Clone)/end/next") == null)
        {
            if (!player.TryNext(name => name != "Tips/GuideSkipPanel/window/leave press" && !IsOtherAnswer(name))) match.Step();
        }

        player.TryAll("GuidePanel", _ => false);
        player.TryNext(name => name == GuidePanel + "end/next press");

        // A real one, with gold left for the bids, until the player gives up.
        match.PlayUntil(() => CuriousPlayer.Top == "MatchPanel");
        while (match.Round!.roundNumber < 5)
        {
            var isSaving = match.Round.roundNumber > 2;
            if (!player.TryNext(name => !IsOtherAnswer(name) && !(name == GiveUp && Shows("surrender_ask")) && !(isSaving && Spends(name)))) match.Step();
        }

        match.Run("SurrenderPanel:open()");
        match.PlayUntil(() => player.TryNext(name => name == GiveUp));
        match.PlayUntil(() => player.TryNext(name => name == "Normal/ResultPanel/hall press"));

        // The login.
        match.PlayUntil(() => CuriousPlayer.Top == "HallPanel");
        match.Run("SettingsPanel:open()");
        match.PlayUntil(() => player.TryNext(name => name == "Tips/SettingsPanel/window/sign out press"));
        match.PlayUntil(() => CuriousPlayer.Top == "LoginPanel");
        player.TryAll("LoginPanel", name => name is not (Start or "LoginPanel key Enter"));
        player.TryNext(name => name == Start);
        match.PlayUntil(() => CuriousPlayer.Top == "HallPanel");

        var panels = Directory.GetFiles(BuiltContent.Source + "/ui", "*Panel.json").Select(file => Path.GetFileNameWithoutExtension(file));
        Assert.Empty(panels.Except(player.Known).Except(_plain));
        Assert.Empty(player.Unanswered.Except(_unseen));
        Assert.Empty(match.Warnings);
    }

    private static bool StaysInHall(string name) =>
        name is not (HallPanel + "match press" or "HallPanel key Enter" or "Tips/HelpPanel/window/again press" or "Tips/SettingsPanel/window/sign out press");

    /// <summary>Goes by key to the answer that isn't meant yet.</summary>
    private static bool IsOtherAnswer(string name) => Regex.IsMatch(name, "^(GuideSkip|Surrender)Panel key (Tab|Down)$");

    private static bool Spends(string name) => Regex.IsMatch(name, "table/store|train press|key (One|Five|R|T)$");
}
