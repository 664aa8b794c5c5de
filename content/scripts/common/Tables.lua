-- The configuration tables. Each is a file of the content's folder "tables" that returns its rows by their ids.

-- Rows of a table; nil when there is no such table.
function GetConfData(name)
    local module = "common." .. name
    local isLoaded, rows = pcall(require, module)
    if isLoaded then return rows end
    if string.find(rows, "module '" .. module .. "' not found", 1, true) then return nil end
    error(rows, 0)
end

-- Where the asset of a resource id lies; nil for an unknown id.
function LuaGetResourcePath(id)
    local row = GetConfData("ResPath")[id]
    return row and row.url
end
