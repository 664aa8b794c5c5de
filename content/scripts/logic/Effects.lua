-- Plays effects by the names that their table gives them.
Effects = {}

local ids = {}
for id, row in pairs(GetConfData("EffectDataConf")) do
    if row.name then ids[row.name] = id end
end

-- place: a point of the world
function Effects.playAt(name, place)
    LuaCallCS.PlayEffectOnPoint(ids[name] or error("there is no effect " .. name, 2), place.X, place.Y, place.Z)
end
