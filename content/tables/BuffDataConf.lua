-- What is seen of each condition in a fight. The server tells them by these ids.
local effectIds = {}
for id, row in pairs(require "common.EffectDataConf") do effectIds[row.resourceId] = id end

local STANDS_STILL = 1

-- Only ice covers a hero: in all others one must see at once who it is.
local conditions = {
    { shader = "Ice", type = 5, stopAction = STANDS_STILL },       -- frozen
    { effect = "stunned", stopAction = STANDS_STILL },
    { effect = "slowed" },
    { effect = "taunted" },
    { effect = "blind" },
    { effect = "burning" },                                        -- also poisoned or bleeding
    { effect = "brave" },
    { model = "heroes/hero_bone_rogue" },                        -- somebody else until the fight is over
}

local rows = {}
for id, condition in ipairs(conditions) do
    rows[id] = {
        type = 0, typevalue = "", delay = 0, effectID = condition.effect and effectIds["effect/" .. condition.effect] or 0,
        changeModel = condition.model and { condition.model } or nil,
        changeShader = condition.shader and "Custom/Effects/" .. condition.shader or "", shaderType = condition.type or 0,
        stopAction = condition.stopAction or 0,
    }
end

return rows
