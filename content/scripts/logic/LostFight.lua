-- Why the player has lost a fight, as far as both armies tell, and what helps in the next.
LostFight = {}

local COLUMNS, LAST_ROW, FIRST_ROW, BACK_ROWS = 8, 7, 4, 6
-- From how many on a difference counts as the reason.
local STARS, FETTER_LEVELS, MISPLACED, WORTH, BETTER = 2, 3, 2, 5, 2
local LITTLE_HEALTH, MUCH_GOLD = 40, 20

local last
-- As the armies met: the rows in which the player's heroes stood, by their server ids, and how many places were free.
local rows, free = {}, 0

local function heroesOf(uid)
    local heroes, board = {}, LuaCallCS.GetCopyUserData(uid)
    for _, role in pairs(board and board:getFightRoleDatas() or {}) do table.insert(heroes, role) end
    return heroes
end

local function sum(list, valueOf)
    local total = 0
    for _, item in ipairs(list) do total = total + valueOf(item) end
    return total
end

local function starsOf(role) return role.level end
local function levelOf(fetter) return fetter.level end
local function worthOf(role) return Store.priceOf(Heroes.find(role.configId), role.level) end

-- Archers in the first row, and those who should shield them in the last two.
local function isMisplaced(role)
    local row, job = rows[role.serverId], Heroes.kinds().jobs[Heroes.find(role.configId).job]
    if not row then return false end
    return job.range > 1 and row == FIRST_ROW or job.place == "front" and row >= BACK_ROWS
end

local function hasUnusedEquipment(heroes)
    local worn = 0
    for _, piece in pairs(Equipment.pieces) do
        for _, role in ipairs(heroes) do
            if piece.wearer == role.serverId then worn = worn + 1 end
        end
    end
    return #Equipment.mine > 0 and worn < #heroes * GetConfData("MatchRules").equipmentEach
end

-- The worthiest hero on the bench and the least worthy on the board, if they should change places.
local function betterOnBench(heroes)
    local best, least
    for _, role in pairs(LuaCallCS.GetCopyUserData(User.info.uid):getWaitRoleDatas()) do
        if not best or worthOf(role) > worthOf(best) then best = role end
    end
    for _, role in ipairs(heroes) do
        if not least or worthOf(role) < worthOf(least) then least = role end
    end
    if best and least and worthOf(best) - worthOf(least) >= BETTER then return best, least end
end

local function nameOf(role) return role and Texts.of("hero_" .. Heroes.find(role.configId).id) end

-- The badge of what binds a player's heroes most.
local function bestBadge(uid)
    local best
    for _, fetter in ipairs(Fetters.of(uid)) do
        if not best or fetter.level > best.level then best = fetter end
    end
    return best and Fetters.partOf(best.groupID) .. "-" .. GetConfData("GroupBuffConf")[best.groupID].icon
end

local function rememberBoard(_, round)
    if round.stageValue ~= Stage.MEET then return end
    local heroes = heroesOf(User.info.uid)
    rows, free = {}, LuaCallCS.GetFightUserDataByUId(User.info.uid).population - #heroes
    for _, role in ipairs(heroes) do
        local row = role.initGridIndex // COLUMNS
        -- A guest stands on the far half, turned round.
        rows[role.serverId] = row < FIRST_ROW and LAST_ROW - row or row
    end
end

Events.add("roundMessageChangedNotify", nil, rememberBoard)

-- The first that holds, but not the same in two lost fights running unless nobody stood on the board: { text, values, icon },
-- with the id of its text, what is set into that, and a picture.
-- own, other: the server's results of the player and the rival
function LostFight.reason(own, other)
    local mine, theirs = heroesOf(own.uid), heroesOf(other.uid)
    local me, rival = LuaCallCS.GetFightUserDataByUId(own.uid), LuaCallCS.GetFightUserDataByUId(other.uid).name
    local better, worse = betterOnBench(mine)
    local reasons = {
        { "equipment", hasUnusedEquipment(mine), "icon-bag" },
        { "bench", better ~= nil, "icon-up", nameOf(better), nameOf(worse) },
        { free == 1 and "place_free" or "places_free", free > 0, "icon-people", free },
        { "heroes", #theirs > #mine and free == 0, "icon-people", rival, #theirs - #mine },
        { "stars", sum(theirs, starsOf) - sum(mine, starsOf) >= STARS, "icon-star", rival },
        { "kinds", sum(Fetters.of(other.uid), levelOf) - sum(Fetters.of(own.uid), levelOf) >= FETTER_LEVELS, bestBadge(other.uid), rival },
        { "places", sum(mine, function(role) return isMisplaced(role) and 1 or 0 end) >= MISPLACED, "icon-lineup" },
        { "worth", sum(theirs, worthOf) - sum(mine, worthOf) >= WORTH, "icon-up", rival },
        { "gold", me.hp < LITTLE_HEALTH and me.crystal >= MUCH_GOLD, "coin-gold", me.crystal },
    }
    local found = { "close", true, "icon-swords", other.remainHeroNum }
    for _, reason in ipairs(reasons) do
        if reason[2] and (reason[1] ~= last or #mine == 0) then
            found = reason
            break
        end
    end
    last = found[1]
    return { text = "lost_" .. found[1], values = { table.unpack(found, 4) }, icon = "pictures/" .. found[3] }
end
