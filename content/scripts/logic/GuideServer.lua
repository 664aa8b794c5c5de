-- Tells the program what the server would tell in a real match, for the guided one: two heroes of the player's kind, a rival
-- and two short fights, which the program decides by itself.
GuideServer = { ROWAN = 101, SECOND = 102, THIRD = 103, SWORD = 9001, swordCell = 20 }

local LINDEN = 201
local HERO, ENEMY = 10001, 10002
-- Not in Rowan's column: there he would stand behind him.
local LINDENS_CELL = 13
local RIVAL, RIVAL_NAME, RIVAL_ICON = "900000001", "Tobias", "10013"

local LIT_CELL = "xsyd_tx_01"
local SWORD_KIND = 11
-- Of a player's properties.
local HEALTH = 1
local FIRST_ON_BENCH = 64

-- What both bring to each fight: health, stars, damage of an attack and of the skill.
local FIGHTS = {
    { own = { 600, 1, 50, 120 }, other = { 300, 1, 20, 40 } },
    { own = { 900, 2, 90, 200 }, other = { 500, 1, 30, 60 } },
}

local function tell(type, data)
    LuaCallCS.dispatchEventToCs(type, data)
end

local function me()
    return User.info.uid
end

local function player(uid, name, icon, board)
    return {
        uid = uid, name = name, icon = icon, headFrame = 1, danExp = 0, flagIcon = 1, boardID = board, boardResID = 1, order = board,
        level = 1, sex = 1, smallDanLevel = 0, initHp = 100, crystal = 10, hp = 100, population = 3, contineWin = 0, gold = 0, takeGold = 0,
    }
end

local function fighter(id, hero, owner, cell, values)
    local health, star, attack, skill = table.unpack(values)
    return {
        roleId = id, configID = hero, ownerUserID = owner, gridIndex = cell, maxHp = health, hp = health, maxMp = 100, mp = 0, atk = 0, def = 0,
        level = star, atkNum = 1, atkDemageType = 1, atkDemage = attack, skillDemageType = 1, skillDemage = skill, hitTime = "",
        techSkillDmg = 0, isActiveTech = 0,
    }
end

-- The program loads the board, and says "loadCopySceneComplete".
function GuideServer.open()
    tell("guideSCBattleBasicInfo", {
        fightType = 10001, fightID = 1, playModeId = 1, battleSessionID = 1,
        playerList = { player(me(), User.info.userName, User.info.headIcon, 1), player(RIVAL, RIVAL_NAME, RIVAL_ICON, 2) },
    })
end

function GuideServer.begin()
    tell("guideSCBattleStart")
end

function GuideServer.enter(part, seconds, round)
    tell("guideSCBattleRoundStateChange", {
        roundType = 2, roundState = part, continueSec = seconds, roundNum = round, battleElapseSec = 0, needStateTick = 0, bFirstState = 0,
        stayTime = "0", expandData = {},
    })
end

-- ---- Heroes ----

-- A new hero on a place of the bench, from 0.
function GuideServer.bring(id, place)
    tell("guideSCBattleCreateRoles", { isDeleteAllRole = 0, listContext = { {
        serverID = id, configID = HERO, ownerUserID = me(), mp = 0, hp = 600, maxHp = 600, maxMp = 100, atk = 50, atkSpeedRate = 0, mpa = 0,
        def = 0, mdef = 0, star = 1, listEquip = {},
    } } })
    tell("guideSCBattleWaitChange", { nServerID = id, nType = 0, nIndex = FIRST_ON_BENCH + place, nUserID = me() })
end

-- Lights the cell that a hero is wanted on.
function GuideServer.light(cell)
    tell("guideShowGridEffect", { effects = { { index = cell, resId = LIT_CELL } } })
end

function GuideServer.unlight()
    tell("guideHideGridEffect")
end

function GuideServer.place(id, cell, count)
    tell("guideSCBattleActionUpRoles", { system = 0, listRoles = { { nServerID = id, nPos = cell, nCurNum = count, nUserID = me() } } })
end

-- All three become one with a star more.
function GuideServer.join()
    tell("guideSCBattleActionLevelUpRole", {
        srcSvrID = GuideServer.ROWAN, nStar = 2, userID = me(), listUseSvrID = { GuideServer.SECOND, GuideServer.THIRD },
        maxHp = 900, hp = 900, maxMp = 100, atk = 90, def = 0,
    })
end

-- ---- Fights ----

-- The enemy comes. The heroes begin after 5 seconds, and the program says "guideCSBattleRoundResult" at the end.
function GuideServer.meet(round, cell)
    local fight = FIGHTS[round]
    tell("guideSCRoundMatchInfo", { roundCombatList = { {
        modeType = 1, hostUid = me(), player_list = { { uid = me(), isRealPlayer = 1 }, { uid = RIVAL, isRealPlayer = 1 } },
    } } })
    GuideServer.enter(Stage.MEET, 3, round)
    tell("guideSCInitFightScene", { sceneInfos = { { sceneId = 1, roundNum = round, uIdUp = RIVAL, uIdDown = me(), roleDataList = {
        fighter(GuideServer.ROWAN, HERO, me(), cell, fight.own), fighter(LINDEN, ENEMY, RIVAL, LINDENS_CELL, fight.other),
    } } } })
end

function GuideServer.endFight()
    tell("guideSCBattleRoundEnd")
end

-- The player's figure strikes the rival's.
function GuideServer.strike(health, loss)
    tell("chessPlayerAttack", { hurter = RIVAL, hurtHp = loss })
    tell("guideSCRoundPlayerPropUpdate", {
        fightID = 1, propList = { { uid = RIVAL, propType = HEALTH, value = health, change = -loss, reason = 0 } },
    })
end

-- ---- The sword ----

function GuideServer.dropSword()
    tell("guideSCBattleTreasureBoxDrop", { {
        mapId = 1, pos = GuideServer.swordCell, goodsType = 1, goodsConfID = SWORD_KIND, goodsNum = 1, ownerUserId = me(), svrID = GuideServer.SWORD,
    } })
end

function GuideServer.pickUpSword()
    tell("guideSCBattleTreasureBoxPickup", { listPickInfo = { { mapID = 1, pos = GuideServer.swordCell, userID = me(), svrID = GuideServer.SWORD } } })
end

function GuideServer.wearSword()
    Equipment.pieces[GuideServer.SWORD] = { id = GuideServer.SWORD, kind = SWORD_KIND, wearer = GuideServer.ROWAN }
    tell("rolePutOnedEquipment", { userId = me(), roleServerId = GuideServer.ROWAN, equipServerId = GuideServer.SWORD, value = 0 })
end
