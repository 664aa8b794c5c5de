-- The three star levels of each hero. Made from Heroes.lua. Fights go by health, attack, mana and range; what they
-- don't know is 0.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"

local STARS, GROWTH = 3, 1.8
local MANA = 100

local function round(number)
    return math.floor(number + 0.5)
end

local levels = {}
for _, hero in ipairs(heroes) do
    local job = kinds.jobs[hero.job]
    local model = "heroes/hero_" .. hero.race .. "_" .. hero.job
    levels[hero.id] = {}
    for star = 1, STARS do
        local strength = GROWTH ^ (star - 1)
        levels[hero.id][star] = {
            id = hero.id, lv = star, aiId = hero.id, maxHp = round(hero.health * strength), atk = round(hero.attack * strength),
            mp = 0, maxMp = MANA, atkSpeed = job.attackTime, attackRang = job.range, moveStep = 5,
            def = 0, mDef = 0, crit = 0, critDamage = 0, evasionRate = 0,
            battleModelId = model, showModelId = model, effectScale = 0.85 + 0.15 * star,
        }
    end
end

return levels
