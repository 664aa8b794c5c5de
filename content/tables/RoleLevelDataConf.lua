-- The three star levels of each hero. Made from Heroes.lua, HeroKinds.lua and FightRules.lua. Fights go by health, attack,
-- mana and range; what they don't know is 0.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"
local rules = require "common.FightRules"

local STARS = 3

local levels = {}
for _, hero in ipairs(heroes) do
    local job = kinds.jobs[hero.job]
    local model = "heroes/hero_" .. hero.race .. "_" .. hero.job
    levels[hero.id] = {}
    for star = 1, STARS do
        local function grown(number)
            return math.floor(number * rules.qualities[hero.quality] * rules.star ^ (star - 1) + 0.5)
        end
        levels[hero.id][star] = {
            id = hero.id, lv = star, aiId = hero.id, maxHp = grown(job.health), atk = grown(job.attack),
            mp = 0, maxMp = rules.fullMana, atkSpeed = math.floor(1000 * job.plain[1]), attackRang = job.range, moveStep = 5,
            def = 0, mDef = 0, crit = 0, critDamage = 0, evasionRate = 0,
            battleModelId = model, showModelId = model, effectScale = 0.85 + 0.15 * star,
        }
    end
end

return levels
