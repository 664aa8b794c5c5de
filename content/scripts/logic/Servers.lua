-- The game servers that the player can choose.
Servers = {}

local LAST, ACCOUNT = "lastServer", "accountServer"

-- Whether it starts and ends with the program.
local function isOwn(server)
    return AppConst.IsOwnServer and server.host == AppConst.SocketAddress
end

-- The own one has another port each time.
local function addressOf(server)
    return isOwn(server) and "" or server.host .. ":" .. server.port
end

-- All servers; those without an address of their own are where the program was started for.
function Servers.all()
    local servers = {}
    for id, row in ipairs(GetConfData("ServerConf")) do
        servers[id] = {
            id = id, name = row.name, state = row.state,
            host = row.host or AppConst.SocketAddress, port = row.port or AppConst.SocketPort,
        }
    end
    return servers
end

-- The one of the last login, or the first.
function Servers.last()
    local servers = Servers.all()
    return servers[LuaCallCS.getLocalInt(LAST)] or servers[1]
end

-- Whether the player's matches end with the program.
function Servers.endsWithGame()
    return isOwn(Servers.last())
end

-- Whether the account that is kept on this machine is one of this server: no other is told its password.
function Servers.knowsPlayer(server)
    return LuaCallCS.getLocalString(ACCOUNT) == addressOf(server)
end

function Servers.rememberPlayer(server)
    LuaCallCS.saveLocalString(ACCOUNT, addressOf(server))
end

function Servers.remember(server)
    LuaCallCS.saveLocalInt(LAST, server.id)
end

-- Calls method(self, text) with how far away a server is, as "23 ms"; never when it doesn't say.
function Servers.measure(server, self, method)
    LuaCallCS.measureLatency(server.host, function(_, milliseconds)
        method(self, Texts.of("login_latency", milliseconds < 1 and "< 1" or milliseconds))
    end, Servers)
end
