-- What the program asks about the running match.
local playMode = 1

-- Called when a match begins.
local function onPlayMode(_, id)
    playMode = id
end

Events.add("setCurrentGameMode", nil, onPlayMode)

function GetCurrentGameMode()
    return GetConfData("PlayModeConf")[playMode]
end

-- Milliseconds of an attack at so many times its speed.
function CalculateAttackSpeed(milliseconds, rate)
    return milliseconds / rate
end
