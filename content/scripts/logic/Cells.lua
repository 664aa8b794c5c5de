-- The cells of the player's board, by their numbers from 0.
Cells = {}

local places

-- In the world.
function Cells.placeOf(number)
    if not places then
        places = {}
        for x, z in GetConfData("BoardPlaces").board:gmatch("([^,;]+),([^,;]+)") do table.insert(places, Vector3(tonumber(x), 0, tonumber(z))) end
    end
    return places[number + 1]
end
