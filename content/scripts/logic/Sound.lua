-- Plays what the table of sounds holds, by the names there.
Sound = {}

local ids = {}
for id, row in pairs(GetConfData("SoundConf")) do
    if row.name then ids[row.name] = id end
end

function Sound.play(name)
    LuaCallCS.dispatchEventToCs("playSound", ids[name] or error("there is no sound " .. name, 2))
end
