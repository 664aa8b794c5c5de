-- Keeps the player's bench in order, if he likes that: the strongest first, equal heroes side by side.
Bench = {}

local FIRST_CELL = 64

local isDue = false

local function isBefore(one, other)
    if one.level ~= other.level then return one.level > other.level end
    if one.quality ~= other.quality then return one.quality > other.quality end
    if one.configId ~= other.configId then return one.configId < other.configId end
    return one.serverId < other.serverId
end

-- Whoever stands where a hero goes changes places with it, so the order comes out whatever has changed meanwhile.
local function sort()
    isDue = false
    local board = LuaCallCS.GetCopyUserData(User.info.uid)
    if not GetWaitSortState() or Store.dragged or not board then return end

    local heroes, isSorted = {}, true
    for _, role in pairs(board:getWaitRoleDatas()) do table.insert(heroes, role) end
    table.sort(heroes, isBefore)
    for place, role in ipairs(heroes) do isSorted = isSorted and role.initGridIndex == FIRST_CELL + place - 1 end
    if isSorted then return end
    for place, role in ipairs(heroes) do Link.ask("Fight/actionMoveWait", { nServerID = role.serverId, nPos = FIRST_CELL + place - 1 }) end
end

-- Soon: when a hero changes places with one on the board, the server tells of one after the other.
function Bench.sort()
    if isDue then return end
    isDue = true
    Tweens.After(nil, 0, sort)
end
