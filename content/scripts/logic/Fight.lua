-- What the program asks about the running match and its players.
local playMode = 1

-- The number by which the program knows the match's main panel.
local MATCH_PANEL = 4001

local BOARD = "scene_daqipan01"

-- Called when a match begins.
local function onPlayMode(_, id)
    playMode = id
end

Events.add("setCurrentGameMode", nil, onPlayMode)

function GetCurrentGameMode()
    return GetConfData("PlayModeConf")[playMode]
end

-- Milliseconds of an attack at so many times its speed.
function CalculateAttackSpeed(milliseconds, rate)
    return milliseconds / rate
end

-- Whether the last login led back into a match.
function GetIsReconnect()
    return LuaCallCS.IsReconnect()
end

function GetPanelActiveStatusFromUIManager(panel)
    return panel == MATCH_PANEL and Match.isRunning
end

-- ---- The player ----

function GetUserData()
    return User.info
end

function GetMainUserData()
    return User.info
end

-- The player's values in the match; nil outside of one.
function GetFightUserData()
    local user = User.info and LuaCallCS.GetFightUserDataByUId(User.info.uid)
    return user and { uid = user.uid, hp = user.hp, level = user.level, population = user.population, exp = user.exp, crystal = user.crystal }
end

-- ---- How players look ----

function GetHeadIconById(id)
    return Pictures.headOf(id)
end

function GetHeadFrameIconById()
    return "pictures/portrait-ring"
end

-- Nobody shows a flag.
function GetNationSpriteById()
    return ""
end

-- All boards look alike.
function GetSkinConfBattle()
    return BOARD
end

-- The avatar of a seat.
function GetPlayerConfById(id)
    return GetConfData("ChessPlayerConf")[id]
end

-- Settings of the bid stage: no avatar has a place there.
function GetMicfConfByType()
    return ""
end

-- ---- Heroes ----

-- Whether nobody among the roles has more attack. Of equals it is the first.
function CheckRoleAttackMax(_, id, roles)
    local best
    for _, role in pairs(roles) do
        if role.roleData and (not best or role.roleData.attack > best.attack) then best = role.roleData end
    end
    return best ~= nil and best.serverId == id
end

-- Whether a hero gets the mark of advice below its feet. Only those on offer do: the player has chosen the others already.
function CheckRoleIsRecommoned(id)
    return Stage.now() == Stage.BIDDING and not Match.watched() and Store.isAdvised(id)
end

function GetCurrentBidRole()
    return Bids.mine and Bids.mine.hero or 0
end

-- A hero that is let go over the store is sold by Store, and not set down.
function GetRoleDragState()
    return Store.isPointedAt == true
end

-- The store isn't a point, so the program itself sells nothing.
function GetShopIconPosition()
    return nil
end
