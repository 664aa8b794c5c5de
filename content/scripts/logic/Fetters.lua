-- What the heroes on a board give each other: for each player a list of { groupID, roleNum, level, active }, with the id of
-- a race or job and how many different heroes of it stand there. Tells "fettersChanged" with the player's id.
Fetters = {}

local FIRST_RACE = 10

local byPlayer = {}

function Fetters.start()
    Events.add("matchBegan", Fetters, Fetters.clear)
    Link.listen("Fight/groupChangeRes", Fetters, Fetters.onChange)
    Link.listen("Fight/reconnectGroup", Fetters, Fetters.comeBack)
end

-- "race" or "job".
function Fetters.partOf(id)
    return id >= FIRST_RACE and "race" or "job"
end

function Fetters.of(uid)
    return byPlayer[uid] or {}
end

-- One of the player's own.
function Fetters.mine(id)
    for _, fetter in ipairs(Fetters.of(User.info.uid)) do
        if fetter.groupID == id then return fetter end
    end
    return { groupID = id, roleNum = 0, level = 0 }
end

-- How many heroes there are, of those that the next level needs.
function Fetters.countText(fetter, smallSize, smallColour)
    local steps = GetConfData("GroupBuffConf")[fetter.groupID].upStarNumNeed
    return ("%d<size=%d>%s</size>"):format(fetter.roleNum, smallSize, Colours.tag(smallColour, "/" .. steps[math.min(fetter.level + 1, #steps)]))
end

function Fetters:clear()
    byPlayer = {}
end

function Fetters:onChange(change)
    byPlayer[change.userID] = change.listGroup
    Events.raise("fettersChanged", change.userID)
end

function Fetters:comeBack(players)
    for _, player in ipairs(players.listGroup) do self:onChange(player) end
end

-- ---- For the program ----

-- A player's fetters with what their table says of them.
function GetFetterDataByUserId(uid)
    local rows = {}
    for _, fetter in ipairs(Fetters.of(uid)) do
        local row = { ownerId = tonumber(uid), id = fetter.groupID, level = fetter.level }
        for key, value in pairs(GetConfData("GroupBuffConf")[fetter.groupID]) do row[key] = value end
        table.insert(rows, row)
    end
    return rows
end

function GetFristFetterByUid(uid)
    return GetFetterDataByUserId(uid)[1]
end

-- Whether a fetter of the player works; the answer is a text.
function CheckMyFetterIsActive(id)
    for _, fetter in ipairs(Fetters.of(User.info.uid)) do
        if fetter.groupID == id then return { active = tostring(fetter.active), buffId = id } end
    end
    return { active = "false", buffId = id }
end
