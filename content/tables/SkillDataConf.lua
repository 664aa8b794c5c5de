-- All skills: the plain attacks by the ids of their jobs, the heroes' own by the ids of the heroes. Made from
-- HeroKinds.lua, Heroes.lua and SkillEffects.lua. The cells on aims, targets and damage are for the guided fights, which
-- know nothing but damage; what a skill does in a match is decided by the server.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"
local rules = require "common.FightRules"
local skillEffects = require "common.SkillEffects"

local ATTACK, SKILL = 1, 2
local ENEMY, PHYSICAL = 2, 1
local SHAKES_ON_HIT = 2

local aims = { weakest = 2, strongest = 3, brightest = 5, nearest = 6, farthest = 7 }

local rows = {}

-- EffectDataConf tells how the ids are made.
local function effectOf(id, part, number)
    return skillEffects[id][part] and { id * 10 + number } or nil
end

local function hitsOf(id)
    return skillEffects[id].flow and { id * 10 + 3, id * 10 + 4 } or effectOf(id, "hit", 3)
end

local function wayOf(speeds)
    return speeds and { 1, 0, 0, speeds[1], speeds[2] } or nil
end

local function add(id, skillType, clip, seconds, cells)
    local seen = skillEffects[id]
    rows[id] = {
        id = id, skillType = skillType, consumeValue = cells.mana, actionName = { clip }, attackSpeed = math.floor(1000 * seconds),
        attackType = ENEMY, attackDistance = cells.range, checkType = aims[cells.aim or "nearest"], checkFail = 0,
        attackNumber = cells.number, hurtType = PHYSICAL, hurtBaseValue = 0, attackAdd = cells.damage or 100, magicAdd = 0, hitRate = 100,
        ignoreDodge = 0, ignoreDefense = 0, cd = 0, hitTime = 0, nextSkill = 0, hideSelf = seen.hides and 1 or 0, effectEndStopSelf = 0,
        shakeCamera = cells.shakes and { SHAKES_ON_HIT, 0 } or nil,
        selfMove = wayOf(seen.goes), targetMove = wayOf(seen.throws),
        actionEffectsId = effectOf(id, "cast", 1), effectIds = effectOf(id, "shot", 2), targetEffectIds = hitsOf(id),
    }
end

for _, job in pairs(kinds.jobs) do
    add(job.id, ATTACK, "attack", job.plain[1], { mana = 0, range = job.range, number = 1 })
end

-- A guided fight stops one short of the number when it hits several: three.
local ONE, SOME = 1, 4

for _, hero in ipairs(heroes) do
    local job, skill = kinds.jobs[hero.job], hero.skill
    add(hero.id, SKILL, "skill_1", job.skill[1], {
        mana = rules.fullMana, range = skill.range or job.range, aim = skill.aim, number = skill.spread and SOME or ONE, damage = skill.damage,
        shakes = skill.spread == "all",
    })
end

return rows
