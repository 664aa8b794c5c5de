-- Loads what the scripts use. What the player asked for comes before what only decorates.
Load = {}

-- The lower number first.
Priority = { FIRST = -1, ASKED = 0, DECORATION = 1 }

-- What covers the screen meanwhile.
Cover = { NONE = 0, FULL = 2 }

local onTheWay = {}

local function areThere(ids)
    for _, id in ipairs(ids) do
        if not LuaCallCS.getAssetsById(id) then return false end
    end
    return true
end

-- Calls back when all are loaded: at once if they are.
function Load.all(ids, priority, cover, callBack)
    if areThere(ids) then return callBack() end

    for _, id in ipairs(ids) do onTheWay[id] = true end
    LuaCallCS.loadResourceByIds(function()
        for _, id in ipairs(ids) do onTheWay[id] = nil end
        callBack()
    end, Load, cover, priority, ids)
end

-- Loads what will be wanted soon, one by one: whatever the player asks for comes between.
function Load.ahead(ids, priority, cover)
    for _, id in ipairs(ids) do
        if not onTheWay[id] then Load.all({ id }, priority or Priority.DECORATION, cover or Cover.NONE, function() end) end
    end
end
