-- The equipment: six kinds, each in the five qualities of the heroes. A piece adds to the hero that carries it.
-- The server's numbers for what grows: the most health, the attack, what skills do.
local HEALTH, ATTACK, POWER = 2, 5, 8

-- Per quality; "power" is in percent.
local kinds = {
    { id = 1, icon = "sword", gains = { [ATTACK] = 8 } },
    { id = 2, icon = "armour", gains = { [HEALTH] = 150 } },
    { id = 3, icon = "staff", gains = { [POWER] = 15 } },
    { id = 4, icon = "ring", gains = { [ATTACK] = 4, [POWER] = 7 } },
    { id = 5, icon = "boots", gains = { [HEALTH] = 75, [ATTACK] = 4 } },
    { id = 6, icon = "potion", gains = { [HEALTH] = 75, [POWER] = 7 } },
}

local QUALITIES = 5

local rows = {}
for _, kind in ipairs(kinds) do
    for quality = 1, QUALITIES do
        local properties, values = {}, {}
        for _, property in ipairs({ HEALTH, ATTACK, POWER }) do
            if kind.gains[property] then
                table.insert(properties, property)
                table.insert(values, kind.gains[property] * quality)
            end
        end

        rows[kind.id * 10 + quality] = {
            groupid = kind.id, name = "equip_" .. kind.icon, desc = "equip_desc_" .. kind.icon, quality = quality,
            icon1 = "pictures/raised-" .. kind.icon, propid = properties, propvalue = values,
        }
    end
end

return rows
