-- What the figures do in the guided match besides fighting: they hop, fall, walk and fly, one thing at a time.
GuideFigures = {}

local HOP_HEIGHT, HOP_SECONDS = 0.9, 0.35
local FALL_HEIGHT, FALL_SECONDS = 9, 0.45
local FLIGHT_HEIGHT, FLIGHT_SECONDS = 3, 0.35
local FACING_PLAYER = 180

-- The last tween of each hero.
local moving = {}

-- Where a hero's model is; nil as long as it is being loaded.
function GuideFigures.find(hero)
    local role = LuaCallCS.onLuaGetRole(hero)
    return role and role.transform
end

-- The tween that "start" makes of the hero's model and the place where it stands.
local function move(hero, start)
    local transform = GuideFigures.find(hero)
    if not transform or moving[hero] and moving[hero].IsRunning then return end
    moving[hero] = start(transform, transform.Position)
end

function GuideFigures.hop(hero)
    -- One that the player's hand has just lifted comes down.
    move(hero, function(transform, place) return Tweens.Jump(transform, Vector3(place.X, 0, place.Z), HOP_HEIGHT, HOP_SECONDS) end)
end

-- The hero comes from above.
function GuideFigures.fall(hero)
    move(hero, function(transform, place)
        transform.Position = Vector3(place.X, place.Y + FALL_HEIGHT, place.Z)
        return Tweens.Move(transform, place, FALL_SECONDS)
    end)
end

-- To another place of the board, with the face to the player.
function GuideFigures.walk(hero, to, seconds)
    move(hero, function(transform)
        transform.EulerAngles = Vector3(0, FACING_PLAYER, 0)
        return Tweens.Move(transform, to, seconds)
    end)
end

-- The player takes the hero.
function GuideFigures.stop(hero)
    if moving[hero] then moving[hero]:Kill() end
end

-- Some heroes fly to another; gives the seconds until they are there.
function GuideFigures.gather(heroes, target)
    local place = GuideFigures.find(target).Position
    for _, hero in ipairs(heroes) do
        move(hero, function(transform) return Tweens.Jump(transform, place, FLIGHT_HEIGHT, FLIGHT_SECONDS) end)
    end
    return FLIGHT_SECONDS
end
