-- What the heroes of the player's fight have done to others: for each player a list of { id, kind, star, hits, magic }, the
-- strongest first, with the server's id of the hero and that of its table. Tells "damageChanged".
Damage = {}

-- Numbers of HURT_TYPE: all others are magic.
local HITS = 0

local byPlayer = {}

function Damage.start()
    Events.add("matchBegan", Damage, Damage.clear)
    Events.add("roundMessageChangedNotify", Damage, Damage.onRound)
    Link.listen("Fight/hurtStatistics", Damage, Damage.onTold)
end

function Damage.of(uid)
    return byPlayer[uid] or {}
end

function Damage:clear()
    byPlayer = {}
end

function Damage:onRound(round)
    if round.stageValue == Stage.MEET then self:clear() end
end

local function read(role)
    local hero = { id = role.ServerID, kind = role.nConfigID, star = role.nStar, hits = 0, magic = 0 }
    for _, hurt in ipairs(role.hurtList) do
        local part = hurt.hurtType == HITS and "hits" or "magic"
        hero[part] = hero[part] + hurt.hurtValue
    end
    return hero
end

function Damage:onTold(fight)
    byPlayer = {}
    for _, player in ipairs(fight.listPlayerInfo) do
        local heroes = {}
        for _, role in ipairs(player.roleList) do table.insert(heroes, read(role)) end
        table.sort(heroes, function(a, b)
            local ofA, ofB = a.hits + a.magic, b.hits + b.magic
            if ofA ~= ofB then return ofA > ofB end
            return a.id < b.id
        end)
        byPlayer[player.userID] = heroes
    end
    Events.raise("damageChanged")
end
