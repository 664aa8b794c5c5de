-- All skills: the plain attacks by the ids of their jobs, the heroes' own by the ids of the heroes. Made from
-- HeroKinds.lua, Heroes.lua and SkillEffects.lua.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"
local skillEffects = require "common.SkillEffects"

local ATTACK, SKILL = 1, 2
local ENEMY, PHYSICAL = 2, 1
local EVERYWHERE = -1
local SHAKES_ON_HIT = 2
local MANA = 100

local aims = { random = 1, weakest = 2, strongest = 3, brightest = 5, nearest = 6, farthest = 7, rearmost = 8 }

local rows = {}

-- EffectDataConf tells how the ids are made.
local function effectOf(id, part, number)
    return skillEffects[id][part] and { id * 10 + number } or nil
end

local function add(id, skillType, job, cells)
    rows[id] = {
        id = id, skillType = skillType, consumeValue = cells.mana, actionName = { cells.clip }, attackSpeed = cells.time,
        attackType = ENEMY, attackDistance = cells.range, checkType = aims[cells.aim], checkFail = 0,
        -- A fight stops one short of the number when it hits several.
        attackNumber = cells.targets == 1 and 1 or cells.targets + 1,
        hurtType = PHYSICAL, hurtBaseValue = 0, attackAdd = cells.power, magicAdd = 0, hitRate = 100,
        ignoreDodge = 0, ignoreDefense = 0, cd = 0, hitTime = 0, nextSkill = 0, hideSelf = 0, effectEndStopSelf = 0,
        shakeCamera = cells.shakes and { SHAKES_ON_HIT, 0 } or nil,
        actionEffectsId = effectOf(id, "cast", 1), effectIds = effectOf(id, "shot", 2), targetEffectIds = effectOf(id, "hit", 3),
    }
end

for _, job in pairs(kinds.jobs) do
    add(job.id, ATTACK, job, { mana = 0, clip = "attack", time = job.attackTime, range = job.range, aim = job.aim, targets = 1, power = 100 })
end

for _, hero in ipairs(heroes) do
    local job, skill = kinds.jobs[hero.job], hero.skill
    add(hero.id, SKILL, job, {
        mana = MANA, clip = "skill_1", time = job.skillTime, range = skill.range, aim = skill.aim, targets = skill.targets,
        power = skill.power, shakes = skill.range == EVERYWHERE and skill.targets > 1,
    })
end

return rows
