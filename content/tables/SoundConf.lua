-- All sounds. maxVolume is in percent; lifeTime -1 repeats without end. A new sound of a channel replaces the old
-- one, except on channel 3. Sounds that vary differ a little in pitch each time; those tuned to the music don't.
local function sound(id, type, channel, name, maxVolume, lifeTime, vary)
    return {
        id = id, type = type, chanel = channel, audioName = "sound/" .. name, maxVolume = maxVolume,
        delayPlay = 0, lifeTime = lifeTime, delayLoopTime = 0, fadein = 0, vary = vary,
    }
end

local MUSIC, EFFECT = 1, 2
local ONCE, ENDLESS = 0, -1

local rows = {
    -- Music: one piece at a time.
    sound(1017011, MUSIC, 1, "music_hall", 45, ENDLESS, 0),
    sound(1001011, MUSIC, 1, "music_hall", 45, ENDLESS, 0),
    sound(1014011, MUSIC, 1, "music_hall", 45, ENDLESS, 0),
    sound(1014021, MUSIC, 1, "music_fight", 45, ENDLESS, 0),
    sound(1014031, MUSIC, 1, "music_rage", 50, ENDLESS, 0),
    sound(1018011, MUSIC, 1, "win", 100, ONCE, 0),
    sound(1018021, MUSIC, 1, "lose", 90, ONCE, 0),
    -- Buttons and panels.
    sound(5001021, EFFECT, 2, "click", 60, ONCE, 1),
    sound(5001031, EFFECT, 2, "panel_open", 50, ONCE, 1),
    sound(5001041, EFFECT, 2, "panel_close", 50, ONCE, 1),
    sound(5001051, EFFECT, 2, "error", 60, ONCE, 1),
    sound(5001061, EFFECT, 2, "card_flip", 60, ONCE, 1),
    sound(5001071, EFFECT, 2, "tick", 50, ONCE, 0),
    sound(5001081, EFFECT, 2, "tick_last", 70, ONCE, 0),
    -- Coins and bells ring over each other.
    sound(5002011, EFFECT, 3, "coin", 60, ONCE, 1),
    sound(5002021, EFFECT, 3, "sell", 60, ONCE, 1),
    sound(5002031, EFFECT, 3, "bid", 60, ONCE, 1),
    sound(5002041, EFFECT, 3, "round_start", 90, ONCE, 0),
    sound(5002051, EFFECT, 3, "level_up", 80, ONCE, 0),
    sound(5002061, EFFECT, 3, "star_up", 80, ONCE, 0),
    -- Heroes in the player's hand, and the gavel.
    sound(5003011, EFFECT, 4, "drag_start", 50, ONCE, 1),
    sound(5003021, EFFECT, 4, "place", 80, ONCE, 1),
    sound(5003031, EFFECT, 4, "place_bench", 70, ONCE, 1),
    sound(5003041, EFFECT, 4, "bid_hammer", 100, ONCE, 1),
    sound(3016111, EFFECT, 4, "error", 60, ONCE, 0), -- one hero too many on the board
    -- The players' mice.
    sound(5004011, EFFECT, 3, "squeak", 60, ONCE, 1),
    sound(5004021, EFFECT, 3, "whistle", 60, ONCE, 1),
    -- Hits.
    sound(6001011, EFFECT, 5, "hit_1", 60, ONCE, 1),
    sound(6001021, EFFECT, 5, "hit_2", 60, ONCE, 1),
    sound(6001031, EFFECT, 5, "hit_3", 60, ONCE, 1),
    sound(6001041, EFFECT, 5, "hit_heavy", 60, ONCE, 1),
    -- Weapons.
    sound(6002011, EFFECT, 6, "blade", 60, ONCE, 1),
    sound(6002021, EFFECT, 6, "shield", 50, ONCE, 1),
    sound(6002031, EFFECT, 6, "dodge", 40, ONCE, 1),
    sound(6002041, EFFECT, 6, "arrow", 50, ONCE, 1),
    sound(6002051, EFFECT, 6, "arrow_hit", 60, ONCE, 1),
    -- Magic.
    sound(6003011, EFFECT, 7, "fire", 80, ONCE, 1),
    sound(6003021, EFFECT, 7, "ice", 60, ONCE, 1),
    sound(6003031, EFFECT, 7, "lightning", 80, ONCE, 1),
    sound(6003041, EFFECT, 7, "heal", 60, ONCE, 0),
    sound(6003051, EFFECT, 7, "shadow", 70, ONCE, 1),
    sound(6003061, EFFECT, 7, "arcane", 80, ONCE, 1),
    -- Deaths.
    sound(6004011, EFFECT, 8, "hero_death", 90, ONCE, 1),
}

-- Scripts play a sound by its name: the first row of those that have the same.
local byId, isNamed = {}, {}
for _, row in ipairs(rows) do
    local name = row.audioName:match("[^/]+$")
    if not isNamed[name] then row.name, isNamed[name] = name, true end
    byId[row.id] = row
end
return byId
