-- Events from the program to the scripts.
Events = {}

local listeners = {}

-- Calls method(self, data) for each event of a type. The same pair listens once.
function Events.add(type, self, method)
    local list = listeners[type] or {}
    listeners[type] = list
    for _, listener in ipairs(list) do
        if listener.self == self and listener.method == method then return end
    end
    table.insert(list, { self = self, method = method })
end

function Events.remove(type, self, method)
    for index, listener in ipairs(listeners[type] or {}) do
        if listener.self == self and listener.method == method then
            table.remove(listeners[type], index)
            return
        end
    end
end

-- Called by the program for each event that it shares with the scripts.
function luaReceiveEvent(type, data)
    -- A copy, because listeners come and go during the calls.
    for _, listener in ipairs({ table.unpack(listeners[type] or {}) }) do
        Guard.run(type, listener.method, listener.self, data)
    end
end

function luaRemoveEventListeners(type)
    listeners[type] = nil
end

-- Tells other scripts something. The program hears nothing of it: see LuaCallCS.dispatchEventToCs.
function Events.raise(type, data)
    luaReceiveEvent(type, data)
end
