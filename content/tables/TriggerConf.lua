-- What is seen when the server fires a trigger: rows by the trigger's id.
local RAGE = 6

return {
    -- Late in a fight every blow counts twice. The life of its effect is how long that is shown.
    [1] = { { triggerActionType = 0, triggerPropertyValue = "", effectID = { RAGE } } },
}
