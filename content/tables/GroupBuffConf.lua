-- The fetters by the ids of their race or job. Made from HeroKinds.lua.
local kinds = require "common.HeroKinds"
local rules = require "common.FightRules"

local OWN_KIND, WHOLE_TEAM = 1, 2

-- The server's numbers for what grows: the most health, the attack, what skills do.
local properties = { health = 2, attack = 5, power = 8 }

local rows = {}
for _, list in pairs(kinds) do
    for key, kind in pairs(list) do
        local target = { kind.fetter.isForTeam and WHOLE_TEAM or OWN_KIND }
        rows[kind.id] = {
            upStarNumNeed = rules.kin, lv1TargetType = target, lv2TargetType = target, lv3TargetType = target, icon = key,
            property = properties[kind.fetter.value], percents = kind.fetter.percents,
        }
    end
end

return rows
