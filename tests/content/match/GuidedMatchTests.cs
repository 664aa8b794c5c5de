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
    private const string Script = """
        ME, FOE, heard = User.info.uid, "900000001", {}
        for _, type in ipairs { "loadCopySceneComplete", "guideCSBattleActionUpRole", "guideCSBattleActionDownRole", "guideDragRoleUpResult",
            "guideUpgradeRoleResult", "guideCSBattleRoundResult", "guideCSBattleTreasureBoxPickup", "equipmentPickedUp", "displayGridEffect", "updateGuidePanel" } do
            Events.add(type, heard, function(self, data) self[type] = data == nil or data end)
        end

        function tell(type, data) LuaCallCS.dispatchEventToCs(type, data) end
        function player(uid, board)
            return { uid = uid, name = uid, icon = "10001", headFrame = 1, danExp = 0, flagIcon = 1, boardID = board, boardResID = 1,
                order = board, level = 1, sex = 1, smallDanLevel = 0, initHp = 100, crystal = 10, hp = 100, population = 3, contineWin = 0,
                gold = 0, takeGold = 0 }
        end
        function stage(stage, seconds, round)
            tell("guideSCBattleRoundStateChange", { roundType = 2, roundState = stage, continueSec = seconds, roundNum = round,
                battleElapseSec = 0, needStateTick = 0, bFirstState = 0, stayTime = "0", expandData = {} })
        end
        function bring(id, place)
            tell("guideSCBattleCreateRoles", { isDeleteAllRole = 0, listContext = { { serverID = id, configID = 10001, ownerUserID = ME,
                mp = 0, hp = 600, maxHp = 600, maxMp = 100, atk = 50, atkSpeedRate = 0, mpa = 0, def = 0, mdef = 0, star = 1, listEquip = {} } } })
            tell("guideSCBattleWaitChange", { nServerID = id, nType = 0, nIndex = place, nUserID = ME })
        end
        function fighter(id, hero, owner, cell, hp, level, attack, skill)
            return { roleId = id, configID = hero, ownerUserID = owner, gridIndex = cell, maxHp = hp, hp = hp, maxMp = 100, mp = 0, atk = 0,
                def = 0, level = level, atkNum = 1, atkDemageType = 1, atkDemage = attack, skillDemageType = 1, skillDemage = skill,
                hitTime = "", techSkillDmg = 0, isActiveTech = 0 }
        end
        -- The first one strikes first.
        function meet(round, ...)
            tell("guideSCRoundMatchInfo", { roundCombatList = { { modeType = 1, hostUid = ME,
                player_list = { { uid = ME, isRealPlayer = 1 }, { uid = FOE, isRealPlayer = 1 } } } } })
            stage(3, 3, round)
            tell("guideSCInitFightScene", { sceneInfos = { { sceneId = 1, roundNum = round, uIdUp = FOE, uIdDown = ME, roleDataList = { ... } } } })
        end
        function want(cell)
            Guide.drag = { endGridIndex = cell }
            tell("guideShowGridEffect", { effects = { { index = cell, resId = "GridEffect" } } })
        end
        function place(id, cell, count)
            tell("guideSCBattleActionUpRoles", { system = 0, listRoles = { { nServerID = id, nPos = cell, nCurNum = count, nUserID = ME } } })
            Guide.drag = nil
            tell("guideHideGridEffect")
        end
        function drop()
            tell("guideSCBattleTreasureBoxDrop", { { mapId = 1, pos = 20, goodsType = 1, goodsConfID = 11, goodsNum = 1, ownerUserId = ME, svrID = 9001 } })
        end
        function pickUp()
            tell("guideSCBattleTreasureBoxPickup", { listPickInfo = { { mapID = 1, pos = 20, userID = ME, svrID = 9001 } } })
        end
        function strike(health)
            tell("chessPlayerAttack", { hurter = FOE, hurtHp = 10 })
            tell("guideSCRoundPlayerPropUpdate", { fightID = 1, propList = { { uid = FOE, propType = 1, value = health, change = -10, reason = 0 } } })
        end
        function rise()
            tell("guideSCBattleActionLevelUpRole", { srcSvrID = 101, nStar = 2, userID = ME, listUseSvrID = { 102, 103 },
                maxHp = 900, hp = 900, maxMp = 100, atk = 90, def = 0 })
        end
        function begin()
            for type in pairs(heard) do heard[type] = nil end
            HallPanel:close()
            Guide.isRunning = true
            tell("guideSCBattleBasicInfo", { fightType = 10001, fightID = 1, playModeId = 1, battleSessionID = 1, playerList = { player(ME, 1), player(FOE, 2) } })
        end
        function leave()
            Guide.isRunning, Guide.drag = false, nil
            tell("onExitFight")
            tell("exitFightScene")
            Events.raise("matchLeft")
        end
        """;

    /// <summary>Again with the server gone for good in the first fight.</summary>
    [Fact]
    public void BothFightsGoAsPlannedTwiceAndWithoutAServer()
    {
        using var match = new PlayedMatch();
        match.ExpectError("on socket disconnected");
        match.Run(Script);

        foreach (var _ in Play(match)) Assert.True(match.IsOnline);
        match.Run("leave()");
        foreach (var step in Play(match))
        {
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
                if (step == last) break;
            }

            match.Run("leave()");
            match.Play(seconds: 1);
            Assert.Null(RobotMain.instance);
            Assert.Null(SceneObject.Find("UpTipsRoot"));
        }

        match.Run("heard.guideCSBattleActionUpRole = nil");
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        match.Run("Store.buy(1)");
        match.PlayUntil(() => match.MyBoard.getWaitRoleDatas().Count == 1);
        match.Play(seconds: 1);
        var hero = match.MyBoard.getWaitRoleDatas()[0];
        match.Drag(hero.serverId, 40);
        match.PlayUntil(() => hero.initGridIndex == 40);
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
        var meet = "meet(1, fighter(201, 10002, FOE, 12, 300, 1, 20, 40))";

        // A round that was ended says nothing more.
        match.Run(meet);
        match.Run("tell('guideSCBattleRoundEnd')");
        match.Play(seconds: 3);
        Assert.False(Heard(match, "guideCSBattleRoundResult"));

        match.Run(meet);
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        Assert.False(match.Ask<bool>("heard.guideCSBattleRoundResult"));
    }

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
        yield return Step.Loading;
        Enter(match);
        match.Run("bring(101, 64)");
        match.Play(seconds: 1);

        // Nothing is asked for yet: the hero stays.
        match.Drag(101, 36);
        Assert.False(Heard(match, "guideCSBattleActionUpRole"));
        match.Run("want(36)");
        Assert.NotNull(SceneObject.Find("UpTipsRoot/GridEffect"));
        var bench = LuaCallCS.onLuaGetRole(101)!.position;
        foreach (var wrong in new[] { 12, 37, 66 })
        {
            match.Drag(101, wrong);
            Assert.Equal(bench, LuaCallCS.onLuaGetRole(101)!.position);
        }

        Assert.False(Heard(match, "guideCSBattleActionUpRole"));
        yield return Step.Placing;
        match.Drag(101, 36);
        Assert.True(match.Ask<bool>("heard.guideCSBattleActionUpRole[1] == 101 and heard.guideCSBattleActionUpRole[2] == 36"));
        match.Run("place(101, 36, 1)");
        Assert.True(Heard(match, "guideDragRoleUpResult"));

        // From the board to the bench: the scripts answer, here with the old cell.
        match.Play(seconds: 1);
        var cell = LuaCallCS.onLuaGetRole(101)!.position;
        match.Run("want(37)");
        match.Drag(101, 66);
        Assert.True(match.Ask<bool>("heard.guideCSBattleActionDownRole[1] == 101 and heard.guideCSBattleActionDownRole[2] == 0"));
        match.Run("place(101, 36, 1)");
        match.Play(seconds: 1);
        Assert.Equal(cell, LuaCallCS.onLuaGetRole(101)!.position);

        var health = new List<int>();
        Facade.instance.addEventListener(ClientEvent.SC_ROLE_HURT, e => health.Add(((RobotWound)e.data!).hp), 0);
        match.Run("meet(1, fighter(101, 10001, ME, 36, 600, 1, 50, 120), fighter(201, 10002, FOE, 12, 300, 1, 20, 40))");
        yield return Step.Meeting;
        match.Play(seconds: 3);
        match.Run("stage(4, 30, 1)");
        match.PlayUntil(() => health.Count > 2);
        yield return Step.Fighting;
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        Assert.Equal([580, 560, 250, 540, 130, 500, 80, 480, 30, 460, 0], health);

        match.Play(seconds: 2);
        match.Run("strike(90)");
        yield return Step.Won;
        match.Play(seconds: 3);
        match.Run("tell('guideSCBattleRoundEnd') stage(5, 3, 1)");
        Assert.Equal(90u, LuaCallCS.GetFightUserDataByUId(match.Ask<string>("FOE"))!.hp);

        match.Run("drop() Equipment.pickUp(Equipment.drops[9001])");
        Assert.True(match.Ask<bool>("heard.guideCSBattleTreasureBoxPickup[1] == 1 and heard.guideCSBattleTreasureBoxPickup[2] == 20"));
        yield return Step.PickingUp;
        match.Run("pickUp()");
        Assert.Equal(9001, match.Ask<int>("heard.equipmentPickedUp"));

        match.Run("stage(2, 30, 2) bring(102, 65) bring(103, 66)");
        match.Play(seconds: 1);
        match.Run("rise()");
        yield return Step.Rising;
        Assert.True(Heard(match, "guideUpgradeRoleResult"));
        Assert.Equal((2u, 900), (match.MyBoard.getRoleDataBy(101)!.level, match.MyBoard.getRoleDataBy(101)!.hp));
        Assert.Equal([101u], match.MyBoard.roleDatas.Keys);

        match.Run("heard.guideCSBattleRoundResult = nil");
        match.Run("meet(2, fighter(101, 10001, ME, 36, 900, 2, 90, 200), fighter(201, 10002, FOE, 12, 500, 1, 30, 60))");
        match.Play(seconds: 3);
        match.Run("stage(4, 30, 2)");
        match.Play(seconds: 4);
        yield return Step.FightingAgain;
        match.PlayUntil(() => Heard(match, "guideCSBattleRoundResult"));
        Assert.Equal([690, 0], health[^2..]);
        yield return Step.Done;
    }

    private static void Enter(PlayedMatch match)
    {
        match.PlayUntil(() => Heard(match, "loadCopySceneComplete"));
        match.Run("tell('guideSCBattleStart') stage(2, 60, 1)");
    }

    private static bool Heard(PlayedMatch match, string type) => match.Ask<bool>($"heard.{type} ~= nil");
}
