-- Loads what the scripts use. What the player asked for comes before what only decorates.
Load = {}

-- The lower number first.
Priority = { FIRST = -1, ASKED = 0, DECORATION = 1 }

-- What covers the screen meanwhile.
Cover = { NONE = 0, FULL = 2 }

local function areThere(ids)
    for _, id in ipairs(ids) do
        if not LuaCallCS.getAssetsById(id) then return false end
    end
    return true
end

-- Loads what will be wanted soon, one by one: whatever the player asks for comes between.
function Load.ahead(ids)
    for _, id in ipairs(ids) do Load.all({ id }, Priority.DECORATION, Cover.NONE, function() end) end
end

-- Calls back when all are loaded: at once if they are.
function Load.all(ids, priority, cover, callBack)
    if areThere(ids) then
        callBack()
    else
        LuaCallCS.loadResourceByIds(callBack, Load, cover, priority, ids)
    end
end
