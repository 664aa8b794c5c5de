/*
 * Looks for dead buttons under the canvas at three moments of one match: with the side panels
 * open, during the bids, and at the result. IdleButtons presses nothing; a button counts as idle
 * when it has neither a Clicked handler nor an onClick on its UIEventListener.
 */
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>All panels that can be open in a match.</summary>
public sealed class MatchButtonTests
{
    [Fact]
    public void NoButtonOfAMatchLeadsNowhere()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Panels + "MatchPanel(Clone)") != null);
        match.Run("for _, panel in ipairs { SettingsPanel, PasswordPanel, HelpPanel, SurrenderPanel, AnnouncerPanel } do panel:open() end");
        match.Run("InvitePanel:open({ inviterID = 1, teamID = 1, name = 'bert', mode = 1, duanweiExp = 0 })");
        // The chain is nil as long as one of the six nodes is missing, so the check waits for the
        // slowest panel.
        match.PlayUntil(() => match.Ask<bool>(
            "(SettingsPanel.node and PasswordPanel.node and HelpPanel.node and SurrenderPanel.node and AnnouncerPanel.node and InvitePanel.node) ~= nil"));
        Assert.Empty(IdleButtons());

        match.PlayUntil(() => Find(Panels + "BidPanel(Clone)") != null);
        Assert.Empty(IdleButtons());

        // Comes last, because it ends the match.
        match.Run("Match.surrender()");
        match.PlayUntil(() => match.Ask<bool>("ResultPanel.node ~= nil"));
        Assert.Empty(IdleButtons());
    }

    /// <summary>Buttons that do nothing when they are pressed, by their paths.</summary>
    private static IEnumerable<string> IdleButtons() => SceneObject.Find("Canvas")!.GetAllInChildren<Button>()
        .Where(button => button.Clicked == null && button.Object.Get<UIEventListener>()?.onClick == null).Select(button => button.Object.Path);
}
