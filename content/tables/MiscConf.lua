-- Single settings by their names. All values are texts; lists stand between commas.
local places = require "common.BoardPlaces"

local function negated(places)
    return (string.gsub(places, "%-?[%d.]+", function(number) return string.format("%.14g", -tonumber(number)) end))
end

local settings = {
    -- x,z of the 64 cells; those of the bench stand with the other sign.
    { "gridPosition", places.board },
    { "waitGridPosition", negated(places.bench) },

    { "chessHp", "zd_bar_xing{0}" }, -- the stars of a health bar

    -- Around the loser's figure: most and least x, most and least z; first ring, distance between rings, degrees.
    { "attackChessRange", "10,-10,14,-14" },
    { "attackChessParameter", "1.8,1.4,45" },
    { "attackPlayerDelayTime", "600" }, -- milliseconds
}

local rows = {}
for id, setting in ipairs(settings) do rows[id] = { property = setting[1], value = setting[2] } end
return rows
