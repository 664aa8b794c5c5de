-- Modules that scripts get with "require" and that Lua itself does best.
local pack, unpack, packsize = string.pack, string.unpack, string.packsize
local preload, require, pcall, type = package.preload, require, pcall, type

-- Whole numbers of 32 bits, with sign.
preload.bit = function()
    local bit = {}

    function bit.tobit(x)
        x = x & 0xFFFFFFFF
        return (x ~ 0x80000000) - 0x80000000
    end

    local tobit = bit.tobit

    local function fold(operation)
        return function(x, ...)
            for i = 1, select("#", ...) do x = operation(x, (select(i, ...))) end
            return tobit(x)
        end
    end

    bit.band = fold(function(x, y) return x & y end)
    bit.bor = fold(function(x, y) return x | y end)
    bit.bxor = fold(function(x, y) return x ~ y end)

    function bit.bnot(x) return tobit(~x) end
    function bit.lshift(x, n) return tobit(x << (n & 31)) end
    function bit.rshift(x, n) return tobit((x & 0xFFFFFFFF) >> (n & 31)) end
    function bit.arshift(x, n) return tobit(x) // (1 << (n & 31)) end
    function bit.rol(x, n)
        x, n = x & 0xFFFFFFFF, n & 31
        return tobit(x << n | x >> (32 - n))
    end
    function bit.ror(x, n) return bit.rol(x, -n) end
    function bit.bswap(x) return tobit((unpack(">I4", pack("<I4", x & 0xFFFFFFFF)))) end
    function bit.tohex(x, digits) return ("%08x"):format(x & 0xFFFFFFFF):sub(-(digits or 8)) end

    return bit
end

-- Binary records. The formats are those of "string.pack" but for two letters:
-- "s" is a text that ends with a zero, and "c0" one as long as the number before it says.
preload.struct = function()
    local struct = {}

    local function native(format) return (format:gsub("s", "z")) end

    function struct.pack(format, ...)
        local values, position = { ... }, 0
        format = native(format):gsub("(%a)(%d*)", function(letter, size)
            if letter == "x" then return end
            position = position + 1
            if letter == "c" and size == "0" then return "c" .. #values[position] end
        end)
        return pack(format, ...)
    end

    function struct.unpack(format, data, start)
        local results, position, order = {}, start or 1, ""
        -- "|" stands for a "c0": what comes before one has to be read first.
        for piece, ending in (native(format):gsub("c0", "|") .. "."):gmatch("([^|.]*)([|.])") do
            local values = { unpack(order .. piece, data, position) }
            position = table.remove(values)
            table.move(values, 1, #values, #results + 1, results)
            order = piece:match(".*([<>=])") or order
            if ending == "|" then
                local length = table.remove(results)
                results[#results + 1] = data:sub(position, position + length - 1)
                position = position + length
            end
        end
        results[#results + 1] = position
        return table.unpack(results)
    end

    function struct.size(format) return packsize(native(format)) end

    return struct
end

-- JSON whose functions answer nil and the problem instead of raising it.
preload["cjson.safe"] = function()
    local json, safe = require "cjson", {}
    for name, value in pairs(json) do
        safe[name] = type(value) ~= "function" and value or function(...)
            local done, result = pcall(value, ...)
            if done then return result end
            return nil, result
        end
    end
    return safe
end

-- What a JSON null becomes: nil would mean "no such key".
require("cjson").null = require("cjson").decode("null")
