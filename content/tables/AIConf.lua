-- Each hero's skills: the plain attack of its job first, then its own.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"

local rows = {}
for _, hero in ipairs(heroes) do
    rows[hero.id] = { type = 1, skillIds = { kinds.jobs[hero.job].id, hero.id }, aiFrequency = 0 }
end

return rows
