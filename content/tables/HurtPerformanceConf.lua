-- How the heroes of the winner hit the loser's figure after a fight. Who reaches far stays where it is; the others jump
-- to it first.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"

local STAYS, JUMPS = 1, 0

local rows = {}
for _, hero in ipairs(heroes) do
    rows[hero.id] = { targetDistance = kinds.jobs[hero.job].range > 1 and STAYS or JUMPS, attackEffect = 0, actionName = "attack" }
end

return rows
