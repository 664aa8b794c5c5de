-- Who the heroes are, grouped by quality. Made from Heroes.lua.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"

local soundIds = {}
for id, row in pairs(require "common.SoundConf") do soundIds[row.audioName] = id end

local function sound(name)
    return soundIds["sound/" .. name] or error("SoundConf has no sound \"" .. name .. "\"")
end

local groups = {}
for _, hero in ipairs(heroes) do
    local race, job = kinds.races[hero.race], kinds.jobs[hero.job]
    groups[hero.quality] = groups[hero.quality] or {}
    groups[hero.quality][hero.id] = {
        id = hero.id, quality = hero.quality, race = { race.id }, job = { job.id }, moveSpeed = job.moveSpeed,
        nameId = "hero_" .. hero.id, HeroDesc = "hero_skill_" .. hero.id, heroLocation = "place_" .. job.place,
        raceNameId = { "race_" .. hero.race }, jobNameId = { "job_" .. hero.job }, icon = hero.id,
        buySoundId = sound("place_bench"), winSoundId = sound(job.sound), deathSoundId = sound("hero_death"), deathEffectId = 1,
    }
end

return groups
