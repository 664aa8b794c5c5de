-- The Lua half of the runtime. It takes away what reaches the machine, and puts the C# classes in.
-- Scripts can change every global, so all that is used later is kept in locals here.
local host = ...
local error, pairs, select, setmetatable, tostring, type = error, pairs, select, setmetatable, tostring, type
local concat, load, loadlib = table.concat, load, package.loadlib
local getinfo, sethook, traceback = debug.getinfo, debug.sethook, debug.traceback

-- ---- What scripts may not have ----

-- Precompiled code can break the machine it runs on, so only text is loaded.
function _G.load(chunk, name, _, ...)
    return load(chunk, name, "t", ...)
end

_G.print = function(...)
    local texts = {}
    for i = 1, select("#", ...) do
        texts[i] = tostring((select(i, ...)))
    end
    host.print(concat(texts, "\t"))
end

dofile, loadfile, io, string.dump = nil, nil, nil, nil
os = { clock = os.clock, date = os.date, difftime = os.difftime, time = os.time }
debug = { traceback = traceback }

local loaded, preload = package.loaded, package.preload
loaded.io, loaded.os, loaded.debug = nil, os, debug
package.loadlib, package.searchpath, package.path, package.cpath = nil, nil, nil, nil
package.searchers[2] = function(name)
    local chunk, problem = host.find(name)
    if problem then error(problem, 0) end
    return chunk, type(chunk) == "function" and name or nil
end
package.searchers[3], package.searchers[4] = nil, nil

-- ---- C# classes ----

-- A C# method answers with one value, or with nil and what went wrong:
-- an error may only be raised here, since it would jump over C# code without ending it.
local function method(call)
    return function(...)
        local value, problem = call(...)
        if problem then error(problem, 2) end
        return value
    end
end

local function methods(calls)
    local result = {}
    for name, call in pairs(calls) do
        result[name] = method(call)
    end
    return result
end

local function unknown(class, name)
    error(class .. " has no member '" .. tostring(name) .. "' that scripts can use", 3)
end

local function reader(class, known, getters)
    return function(object, name)
        local found = known[name]
        if found then return found end
        local get = getters[name]
        if not get then unknown(class, name) end
        local value, problem = get(object)
        if problem then error(problem, 2) end
        return value
    end
end

local function writer(class, setters)
    return function(object, name, value)
        local set = setters[name]
        if not set then unknown(class, name) end
        local _, problem = set(object, value)
        if problem then error(problem, 2) end
    end
end

-- Makes a list or dictionary of C# walk like a table.
local function walk(get, keys)
    return function(collection)
        local order, position = keys(collection), 0
        return function()
            position = position + 1
            local key = order[position]
            if key ~= nil then return key, (get(collection, key)) end
        end
    end
end

local bridge = {}

-- The metatable of a class's objects.
function bridge.objects(class, calls, getters, setters, operators, collect)
    local keys = operators.keys
    operators.keys = nil
    local meta = methods(operators)
    meta.__pairs = keys and walk(operators.__index, keys)
    meta.__index = meta.__index or reader(class, methods(calls), getters)
    meta.__newindex = meta.__newindex or writer(class, setters)
    meta.__gc = collect
    meta.__name = class
    meta.__metatable = class
    return meta
end

-- The global that stands for a class: its static members, and its constructor as a call.
function bridge.class(class, calls, getters, setters, create)
    local statics = methods(calls)
    local construct = create and method(create)
    return setmetatable(statics, {
        __index = reader(class, {}, getters),
        __newindex = writer(class, setters),
        __call = function(_, ...)
            if not construct then error(class .. " can't be created by scripts", 2) end
            return construct(...)
        end,
        __name = class,
        __metatable = class,
    })
end

function bridge.enum(class, values)
    return setmetatable(values, {
        __index = function(_, name) unknown(class, name) end,
        __metatable = class,
    })
end

-- ---- What C# asks of Lua ----

function bridge.get(table, key) return table[key] end
function bridge.set(table, key, value) table[key] = value end

function bridge.explain(problem)
    return traceback(tostring(problem), 2)
end

-- Ends the running call: the same error comes at each further instruction, whoever catches it.
function bridge.stop()
    local place = getinfo(2, "Sl")
    local problem = place.short_src .. ":" .. place.currentline .. ": the script took too long"
    sethook(function() error(problem, 0) end, "", 1)
end

function bridge.module(name, functions)
    local module = methods(functions)
    preload[name] = function() return module end
    return module
end

-- Takes a C module of the system. It looks for Lua's own functions among those that all can see,
-- so the library comes first.
function bridge.native(name, library, file)
    loadlib(library, "*")
    preload[name] = loadlib(file, "luaopen_" .. name:gsub("%.", "_"))
end

return bridge
