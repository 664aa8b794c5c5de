-- All effects by their ids. Those of attacks and skills are made from SkillEffects.lua: ten times the id of the skill,
-- and 1 for its cast, 2 for its shot, 3 for its hit, 4 for what flows to the helped. Times are milliseconds.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"
local clips = require "common.HeroClips"
local skillEffects = require "common.SkillEffects"
local rules = require "common.FightRules"

local soundIds = {}
for id, row in pairs(require "common.SoundConf") do soundIds[row.audioName] = id end

-- Goes by the roles of a fight, or by nobody.
local FIGHT, SYSTEM = 1, 2

-- Of what flies: until it arrives. Of what stands: until the game ends it, and nothing does so later than after an hour.
local FLIGHT, HOUR = -1, 60 * 60 * 1000

local rows = {}

-- Templates that the game also loads by names of its own.
local named = { star_rise = "QZ_shengxing_02", population = "Population_Identification_1003" }

-- An effect on the ground below its hero, until its template says that it is over. "more" changes and adds cells.
local function add(id, template, sound, more)
    local row = {
        id = id, resourceId = named[template] or "effect/" .. template, type = SYSTEM, delay = 0, lifeTime = 0,
        containerType = "scene", containerPath = "zero", followTargetPoint = 0, showType = 0,
        link = 0, catapult = 0, catapultOffset = 0, catapultAim = 0, isHook = 0, isScale = 0, p2p = 0, hitStop = 0,
        attackRange = 0, attackNumber = 1, attackTimes = 1, delayHurt = 0, removeEffectAfterSkill = 0, isNormalLaser = 0,
    }
    if sound then
        local soundId = soundIds["sound/" .. sound] or error("SoundConf has no sound \"" .. sound .. "\"")
        row.sound = { tostring(soundId), "0" }
    end
    for key, value in pairs(more or {}) do row[key] = value end
    rows[id] = row
    return row
end

-- Lets a shot go on from one enemy to the next, by the rules of the server. It reaches one cell less than "attackRange".
local function spring(row, skill)
    row.catapult, row.catapultAim, row.attackNumber, row.attackRange = 1, 1, skill.count, rules.bounceRange + 1
end

local function addSkill(id, job, clip, skill)
    local seen = skillEffects[id] or error("SkillEffects has no row " .. id)
    if seen.cast then add(id * 10 + 1, seen.cast.effect, seen.cast.sound, { type = FIGHT, containerType = "self" }) end
    if seen.shot then
        local row = add(id * 10 + 2, seen.shot.effect, seen.shot.sound, {
            type = FIGHT, containerPath = "effect", p2p = 1, hitStop = 1, delay = clips[job][clip].hits[1], lifeTime = FLIGHT,
            selfMove = { 1, 0, 0, seen.shot.speed, 0 },
        })
        if skill and skill.spread == "bounce" then spring(row, skill) end
    end
    if seen.hit then add(id * 10 + 3, seen.hit.effect, seen.hit.sound) end
    if seen.flow then
        add(id * 10 + 4, seen.flow.effect, seen.flow.sound, { type = FIGHT, link = 1, containerType = "self", containerPath = "effect" })
    end
end

for name, job in pairs(kinds.jobs) do addSkill(job.id, name, "attack") end
for _, hero in ipairs(heroes) do addSkill(hero.id, hero.job, "skill_1", hero.skill) end

add(1, "death")
add(2, "star_up", "star_up")

-- At the head or at the feet for as long as the condition lasts.
local function addCondition(id, template, place)
    add(id, template, nil, { type = FIGHT, lifeTime = HOUR, containerType = "self", containerPath = place })
end
for id, template in pairs({ [3] = "stunned", [4] = "blind", [5] = "burning", [8] = "taunted" }) do addCondition(id, template, "headPos") end
for id, template in pairs({ [7] = "slowed", [9] = "brave" }) do addCondition(id, template, "zero") end
-- From rage to the end of the longest fight, which is told a little later.
add(6, "rage", nil, { lifeTime = 1000 * (rules.longest - rules.rage + 2) })
-- Scripts play it by its name.
add(10, "sold", nil, { name = "sold" })

-- What the game plays by ids of its own.
local GAME = 20000000

-- Where the player presses.
add(GAME + 47, "touch", nil, { containerType = "mainCanvas" })

-- The opening, in each language, and its last seconds.
for _, id in ipairs({ 4, 48, 49 }) do add(GAME + id, "opening", "round_start") end
add(GAME + 3, "countdown", "tick_last")

-- The players' mice. A nut flies from the spoon to the other's head, for half a second.
add(GAME + 1, "learn")
add(GAME + 2, "level_ring", "level_up")
add(GAME + 9, "flour", "place")
add(GAME + 10, "flour", "dodge")
add(GAME + 11, "flour", "place")
add(GAME + 12, "nut_hit", "hit_heavy", { containerPath = "hurt" })
add(GAME + 13, "footprint")
add(GAME + 15, "new_cards", "card_flip")
add(GAME + 23, "nut", "place", {
    containerPath = "effect", p2p = 1, hitStop = 1, delay = 600, lifeTime = FLIGHT, selfMove = { 1, 0, 0, 58, 5.5 },
})
add(GAME + 29, "struck_avatar", "hit_2")
add(GAME + 45, "white_flag", "lose")

-- Heroes in the player's hand.
local function mark(id, template)
    add(id, template, nil, { lifeTime = HOUR, containerType = "self" })
end

add(GAME + 19, "used_up")
add(GAME + 20, "star_light", nil, { lifeTime = HOUR })
add(GAME + 21, "star_rise", "star_up")
add(GAME + 35, "set_down", "place")
mark(GAME + 25, "carries_item")
add(GAME + 26, "refuses_item")

-- A shield, for as long as there is something left of it, and its end.
mark(GAME + 51, "shielded")
add(GAME + 52, "shield_breaks", "ice")

add(GAME + 42, "population", nil, { lifeTime = HOUR })
mark(GAME + 44, "advised")
mark(GAME + 50, "too_many")

-- The bid round: the merchant's entrance, and the hero that the player has chosen.
add(GAME + 32, "merchant_light")
add(GAME + 33, "merchant_knock", "bid_hammer")
mark(410005002, "chosen")

return rows
