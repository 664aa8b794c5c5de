-- Who stands on the player's board beyond the places that he has. When the time to prepare is up, the server takes them down, and
-- the player is told whom.
Lineup = { leaving = {} }

-- The server takes them down, and lets the armies meet, in one go.
local AT_ONCE = 0.5

-- The heroes that the player had when the board was last looked at, by their server ids; and who has left it, when.
local heroes, gone = {}, {}

function Lineup.start()
    Events.add("matchBegan", Lineup, Lineup.clear)
    Events.add("roundMessageChangedNotify", Lineup, Lineup.onRound)
    Events.add("heroMoveDownResult", Lineup, Lineup.onDown)
    Events.add("roleSellSuccess", Lineup, Lineup.onSold)
end

function Lineup:clear()
    self.leaving, heroes, gone = {}, {}, {}
end

-- The cheapest leave, and of equal ones those who came last: as the server chooses.
local function mayStayBefore(one, other)
    local price, otherPrice = Store.priceOf(Heroes.find(one.configId), one.level), Store.priceOf(Heroes.find(other.configId), other.level)
    if price ~= otherPrice then return price > otherPrice end
    return one.serverId < other.serverId
end

-- Looks at the board anew. "leaving" are then the server ids of those who can't stay.
function Lineup.look()
    local user, board = LuaCallCS.GetFightUserDataByUId(User.info.uid), LuaCallCS.GetCopyUserData(User.info.uid)
    if not user or not board then return end

    Lineup.leaving = {}
    for _, role in pairs(board:getMyRoleDatas()) do heroes[role.serverId] = Heroes.find(role.configId) end
    if Stage.now() ~= Stage.PREPARE then return end

    local fighters = {}
    for _, role in pairs(board:getFightRoleDatas()) do table.insert(fighters, role) end
    table.sort(fighters, mayStayBefore)
    for place = user.population + 1, #fighters do table.insert(Lineup.leaving, fighters[place].serverId) end
end

local function contains(list, value)
    for _, item in ipairs(list) do
        if item == value then return true end
    end
    return false
end

local function remember(id, text)
    if heroes[id] then table.insert(gone, { hero = heroes[id], text = text, time = Time.Now }) end
end

-- change: the player's id, and the hero's
function Lineup:onDown(change)
    if contains(self.leaving, change[2]) then remember(change[2], "match_sent_down") end
end

-- There was no room on the bench.
-- sale: the hero's id, and whether the server has sold it by itself
function Lineup:onSold(sale)
    if sale[2] then remember(sale[1], "match_sent_away") end
end

function Lineup:onRound(round)
    if round.stageValue == Stage.MEET then
        for _, one in ipairs(gone) do
            if Time.Now - one.time < AT_ONCE then showTween(Texts.of(one.text, Texts.of("hero_" .. one.hero.id))) end
        end
    end
    gone = {}
end
