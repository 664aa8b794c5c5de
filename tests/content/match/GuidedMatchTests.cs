using Orveline.Client.Framework;
using Orveline.Client.Robot;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// A guided match as scripts tell it to the program, with the player's hand on the board: two fights against a rival that is
/// not there. The fights are decided by the shipped tables.
/// </summary>
public sealed class GuidedMatchTests
{
    private const string Script = """
        ME, FOE, heard = User.info.uid, "900000001", {}
        for _, type in ipairs { "loadCopySceneComplete", "guideCSBattleActionUpRole", "guideDragRoleUpResult", "guideUpgradeRoleResult",
            "guideCSBattleRoundResult", "guideCSBattleTreasureBoxPickup", "equipmentPickedUp", "displayGridEffect", "updateGuidePanel" } do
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
        function meet(round, own, other)
            tell("guideSCRoundMatchInfo", { roundCombatList = { { modeType = 1, hostUid = ME,
                player_list = { { uid = ME, isRealPlayer = 1 }, { uid = FOE, isRealPlayer = 1 } } } } })
            stage(3, 3, round)
            tell("guideSCInitFightScene", { sceneInfos = { { sceneId = 1, roundNum = round, uIdUp = FOE, uIdDown = ME, roleDataList = { own, other } } } })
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
        function leave()
            Guide.isRunning, Guide.drag = false, nil
            tell("onExitFight")
            tell("exitFightScene")
        end
        HallPanel:close()
        Guide.isRunning = true
        tell("guideSCBattleBasicInfo", { fightType = 10001, fightID = 1, playModeId = 1, battleSessionID = 1, playerList = { player(ME, 1), player(FOE, 2) } })
        """;

    [Fact]
    public void BothFightsGoAsPlannedAndAgain()
    {
        using var match = new PlayedMatch();
        var health = new List<int>();
        Facade.instance.addEventListener("SCRoleHurt", e => health.Add(((RobotWound)e.data!).hp), 0);

        Begin(match);
        match.Run("bring(101, 64)");
        match.Play(1);
        match.Run("want(36)");
        match.Drag(101, 36);
        Assert.True(match.Ask<bool>("heard.guideCSBattleActionUpRole[1] == 101 and heard.guideCSBattleActionUpRole[2] == 36"));
        match.Run("place(101, 36, 1)");
        match.Run("meet(1, fighter(101, 10001, ME, 36, 600, 1, 50, 120), fighter(201, 10002, FOE, 12, 300, 1, 20, 40))");
        match.Play(3);
        match.Run("stage(4, 30, 1)");
        match.PlayUntil(() => match.Ask<bool>("heard.guideCSBattleRoundResult ~= nil"));
        Assert.Equal([580, 560, 250, 540, 130, 500, 80, 480, 30, 460, 0], health);
    }

    private static void Begin(PlayedMatch match)
    {
        match.Run(Script);
        match.PlayUntil(() => match.Ask<bool>("heard.loadCopySceneComplete == true"));
        match.Run("tell('guideSCBattleStart')");
        match.Run("stage(2, 60, 1)");
    }
}
