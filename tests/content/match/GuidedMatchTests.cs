/*
 * Runs a guided match by sending the Lua commands that the guide would send, and checks what the
 * program reports back. The script installs listeners that note each report in the Lua table
 * "heard", which Heard reads. Play is the whole course as an iterator: it stops at each Step, so a
 * test can cut the server or leave at that point, and it resumes when the next step is asked for.
 * The script must have been run before Play or Enter, since both use its functions or its table.
 */
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// A guided match as scripts tell it to the program, with the player's hand on the board: two fights against a rival that is
/// not there. The fights are decided by the shipped tables.
/// </summary>
public sealed class GuidedMatchTests
{
    /// <summary>
    /// The same id is written out inside the script text of WhoeverHasNoHeroesLoses, so the two
    /// must change together.
    /// </summary>
    private const string Rival = "900000001";

    /// <summary>
    /// Each listener stores the data of its event under the event's name, or true if there is none.
    /// A false is stored as false, so "heard" means not nil. The function begin empties the table,
    /// which lets a later run wait for the same events anew. With want, one cell is lit and becomes
    /// the one allowed target; place answers a drop by putting the hero on a cell and takes the
    /// light and the permission away.
    /// </summary>
    private const string Script = """
        heard = {}
        for _, type in ipairs { "loadCopySceneComplete", "guideCSBattleActionUpRole", "guideCSBattleActionDownRole", "guideDragRoleUpResult",
            "guideUpgradeRoleResult", "guideCSBattleRoundResult", "guideCSBattleTreasureBoxPickup", "equipmentPickedUp" } do
            Events.add(type, heard, function(self, data) self[type] = data == nil or data end)
        end

        function begin()
            for type in pairs(heard) do heard[type] = nil end
            HallPanel:close()
            Guide.isRunning = true
            GuideServer.open()
        end
        function want(cell)
            Guide.drag = { endGridIndex = cell }
            GuideServer.light(cell)
        end
        function place(id, cell, count)
            GuideServer.place(id, cell, count)
            Guide.drag = nil
            GuideServer.unlight()
        end
        """;

    /// <summary>Again with the server gone for good in the first fight.</summary>
    [Fact]
    public void BothFightsGoAsPlannedTwiceAndWithoutAServer()
    {
        using var match = new PlayedMatch();
        match.ExpectError("on socket disconnected");
        match.Run(Script);

        // The check runs at each stop of the course, so a connection lost on the way is noticed at
        // the next step.
        foreach (var _ in Play(match)) Assert.True(match.IsOnline);
        match.Run("Guide.leave()");
        foreach (var step in Play(match))
        {
            // Fighting is reached after three wounds, so the server goes in the middle of the
            // fight and all later steps are played without it.
            if (step == Step.Fighting) match.StopServer();
        }

        match.WaitForError("connect to server fauilt");
        Assert.False(match.IsOnline);
    }

    /// <summary>Nothing of it is left in the next match, wherever the player leaves.</summary>
    [Fact]
    public void ItCanBeLeftAtAnyMoment()
    {
        using var match = new PlayedMatch();
        match.Run(Script);
        foreach (var last in Enum.GetValues<Step>())
        {
            foreach (var step in Play(match))
            {
                // Breaking off abandons the iterator there, and nothing after that step is run.
                // This needs each member of Step to be yielded by Play.
                if (step == last) break;
            }

            match.Run("Guide.leave()");
            match.Play(seconds: 1);
            Assert.Null(RobotMain.instance);
            Assert.Null(SceneObject.Find("UpTipsRoot"));
        }

        // Emptied by hand because a real match doesn't call begin, and the last guided run has
        // left its entry.
        match.Run("heard.guideCSBattleActionUpRole = nil");
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        match.Run("Store.buy(1)");
        match.PlayUntil(() => match.MyBoard.getWaitRoleDatas().Count == 1);
        match.Play(seconds: 1);
        var hero = match.MyBoard.getWaitRoleDatas()[0];
        match.Drag(hero.serverId, 40);
        match.PlayUntil(() => hero.initGridIndex == 40);
        // The hero was put on cell 40 by the server's answer, and the guided match's report wasn't
        // sent.
        Assert.False(match.Ask<bool>("heard.guideCSBattleActionUpRole ~= nil"));
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTENDSTAGE);
    }

    [Fact]
    public void WhoeverHasNoHeroesLoses()
    {
        using var match = new PlayedMatch();
        match.Run(Script);
        match.Run("begin()");
        Enter(match);
        const string meet = """
            local hero = { roleId = 201, configID = 10002, ownerUserID = "900000001", gridIndex = 12, maxHp = 300, hp = 300, maxMp = 100, mp = 0, atk = 0,
                def = 0, level = 1, atkNum = 1, atkDemageType = 1, atkDemage = 20, skillDemageType = 1, skillDemage = 40, hitTime = "",
                techSkillDmg = 0, isActiveTech = 0 }
            GuideServer.enter(Stage.MEET, 3, 1)
            LuaCallCS.dispatchEventToCs("guideSCInitFightScene", { sceneInfos = {
                { sceneId = 1, roundNum = 1, uIdUp = "900000001", uIdDown = User.info.uid, roleDataList = { hero } } } })
            """;

        // A round that was ended says nothing more.
        match.Run(meet);
        // Ended right after it was set up, the round must stay silent for three seconds, although
        // the player has no hero in it.
        match.Run("GuideServer.endFight()");
        match.Play(seconds: 3);
        Assert.False(Heard(match, "guideCSBattleRoundResult"));

        match.Run(meet);
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        // The same round left alone reports false, which is the player's defeat. Heard takes that
        // for an answer, as it compares with nil.
        Assert.False(match.Ask<bool>("heard.guideCSBattleRoundResult"));
    }

    /// <summary>
    /// The points at which Play hands control back, in the order in which it reaches them. A new
    /// member needs its own yield there.
    /// </summary>
    private enum Step
    {
        Loading,
        Placing,
        Meeting,
        Fighting,
        Won,
        PickingUp,
        Rising,
        FightingAgain,
        Done,
    }

    private static IEnumerable<Step> Play(PlayedMatch match)
    {
        match.Run("begin()");
        // Comes before the wait in Enter, so whoever leaves here does so while the scene is still
        // loading.
        yield return Step.Loading;
        Enter(match);
        match.Run("GuideServer.bring(101, 0)");
        match.Play(seconds: 1);

        // Nothing is asked for yet: the hero stays.
        match.Drag(101, 36);
        Assert.False(Heard(match, "guideCSBattleActionUpRole"));
        match.Run("want(36)");
        Assert.NotNull(SceneObject.Find("UpTipsRoot/xsyd_tx_01"));
        var bench = LuaCallCS.onLuaGetRole(101)!.position;
        // With 36 asked for, these are a cell beyond the line, the neighbour of the right one and
        // a place on the bench. The hero must be back after each, and no report may be sent.
        foreach (var wrong in new[] { 12, 37, 66 })
        {
            match.Drag(101, wrong);
            Assert.Equal(bench, LuaCallCS.onLuaGetRole(101)!.position);
        }

        Assert.False(Heard(match, "guideCSBattleActionUpRole"));
        yield return Step.Placing;
        // The drop just sends a request with hero and cell. The hero is settled by the place call
        // that follows, as the scripts play the server's part.
        match.Drag(101, 36);
        Assert.True(match.Ask<bool>("heard.guideCSBattleActionUpRole[1] == 101 and heard.guideCSBattleActionUpRole[2] == 36"));
        match.Run("place(101, 36, 1)");
        Assert.True(Heard(match, "guideDragRoleUpResult"));

        // From the board to the bench: the scripts answer, here with the old cell.
        match.Play(seconds: 1);
        var cell = LuaCallCS.onLuaGetRole(101)!.position;
        match.Run("want(37)");
        match.Drag(101, 66);
        // The bench is told by its own count: cell 66 is place 0.
        Assert.True(match.Ask<bool>("heard.guideCSBattleActionDownRole[1] == 101 and heard.guideCSBattleActionDownRole[2] == 0"));
        match.Run("place(101, 36, 1)");
        match.Play(seconds: 1);
        Assert.Equal(cell, LuaCallCS.onLuaGetRole(101)!.position);

        // Each run has a list of its own, so wounds from an earlier run in the same game can't get
        // into the numbers below.
        var health = new List<int>();
        Facade.instance.listen(ClientEvent.SC_ROLE_HURT, wound => health.Add(wound.hp));
        match.Run("GuideServer.meet(1, 36)");
        yield return Step.Meeting;
        match.Play(seconds: 3);
        match.Run("GuideServer.enter(Stage.FIGHT, 30, 1)");
        // Waits for three wounds, so that the step is certain to lie within the fight.
        match.PlayUntil(() => health.Count > 2);
        yield return Step.Fighting;
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        // The health left after each wound, both sides mixed in the order of the blows. It reads
        // as two falling rows: 580, 560, 540, 500, 480, 460 and 250, 130, 80, 30, 0. Any change to
        // the shipped tables that alters a blow or its timing shows up here.
        Assert.Equal([580, 560, 250, 540, 130, 500, 80, 480, 30, 460, 0], health);

        match.Play(seconds: 2);
        match.Run("GuideServer.strike(90, 10)");
        yield return Step.Won;
        match.Play(seconds: 3);
        match.Run("GuideServer.endFight() GuideServer.enter(Stage.FIGHT_END, 3, 1)");
        Assert.Equal(90u, LuaCallCS.GetFightUserDataByUId(Rival)!.hp);

        match.Run("GuideServer.dropSword() Equipment.pickUp(Equipment.drops[9001])");
        // Picking up is a request too; the sword is had after pickUpSword has answered it.
        Assert.True(match.Ask<bool>("heard.guideCSBattleTreasureBoxPickup[1] == 1 and heard.guideCSBattleTreasureBoxPickup[2] == 20"));
        yield return Step.PickingUp;
        match.Run("GuideServer.pickUpSword()");
        Assert.Equal(9001, match.Ask<int>("heard.equipmentPickedUp"));

        match.Run("GuideServer.enter(Stage.PREPARE, 30, 2) GuideServer.bring(102, 1) GuideServer.bring(103, 2)");
        match.Play(seconds: 1);
        match.Run("GuideServer.join()");
        yield return Step.Rising;
        Assert.True(Heard(match, "guideUpgradeRoleResult"));
        // Heroes 102 and 103 are gone into 101, which rises to level 2 with 900 health.
        Assert.Equal((2u, 900), (match.MyBoard.getRoleDataBy(101)!.level, match.MyBoard.getRoleDataBy(101)!.hp));
        Assert.Equal([101u], match.MyBoard.roleDatas.Keys);

        // Without this the wait for the second result would be over at once, on the result of the
        // first fight.
        match.Run("heard.guideCSBattleRoundResult = nil");
        match.Run("GuideServer.meet(2, 36)");
        match.Play(seconds: 3);
        match.Run("GuideServer.enter(Stage.FIGHT, 30, 2)");
        match.Play(seconds: 4);
        yield return Step.FightingAgain;
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        // The list still holds the first fight, so just its end is compared: 690 left on one side
        // and 0 on the other.
        Assert.Equal([690, 0], health[^2..]);
        yield return Step.Done;
    }

    private static void Enter(PlayedMatch match)
    {
        // Needs begin to have emptied the table, or the report of an earlier loading would end the
        // wait too soon.
        match.PlayUntil(() => Heard(match, "loadCopySceneComplete"));
        match.Run("GuideServer.begin() GuideServer.enter(Stage.PREPARE, 60, 1)");
    }

    private static bool Heard(PlayedMatch match, string type) => match.Ask<bool>($"heard.{type} ~= nil");
}
