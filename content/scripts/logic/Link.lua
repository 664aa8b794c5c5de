-- Messages of the game server as tables, by the schemas of their routes.
Link = {}

local pb = require "pb"

local function reader(self, method, message)
    return function(_, bytes) method(self, message and pb.decode(message, bytes)) end
end

-- Calls method(self, message) for each message that the server sends on a route.
function Link.listen(route, self, method)
    LuaCallCS.registMessage(route, reader(self, method, pb.route(route).message), Link)
end

-- Asks the server something; method(self, reply) is called with the answer, if there is one.
function Link.ask(route, message, self, method)
    local kinds = pb.route(route)
    local bytes = kinds.message and pb.encode(kinds.message, message or {}) or nil
    LuaCallCS.sendMessageByPb(route, bytes, method and reader(self, method, kinds.reply), Link)
end

-- Asks the server to do something, and tells the player why when it refuses. onDone, if given, is called when it does it.
function Link.act(route, message, onDone)
    Link.ask(route, message, Link, function(_, reply)
        if reply.errorCode ~= 0 then Toast.refuse(LuaGetErrorCodeText(reply.errorCode))
        elseif onDone then onDone() end
    end)
end
