-- All sounds by their ids: which file, how loud, on which channel. Times are milliseconds.
local MUSIC, EFFECT, ROLE = 1, 2, 3

-- A channel plays one sound: a new one replaces the old. Only on OVERLAP sounds run side by side.
local CHANNEL = {
    MUSIC = 1, BUTTON = 2, OVERLAP = 3, BOARD = 4, BID = 5, CLOCK = 6,
    HIT = 10, HEAVY = 11, BLADE = 12, SHIELD = 13, DODGE = 14, BOW = 15, ARROW = 16, DEATH = 17,
    FIRE = 20, ICE = 21, LIGHTNING = 22, HEAL = 23, SHADOW = 24, ARCANE = 25,
}

local rows = {}

local function add(id, type, chanel, name, percent, more)
    local row = {
        id = id, type = type, chanel = chanel, audioName = "sound/" .. name, maxVolume = percent,
        delayPlay = 0, lifeTime = 0, delayLoopTime = 0, fadein = 0,
    }
    for key, value in pairs(more) do row[key] = value end
    rows[id] = row
end

-- Repeats without end.
local function music(id, name) add(id, MUSIC, CHANNEL.MUSIC, name, 45, { lifeTime = -1, fadein = 1 }) end

-- Tuned to the music: its pitch stays.
local function tuned(id, type, chanel, name, percent) add(id, type, chanel, name, percent, {}) end

-- A little different each time, as real things sound.
local function varied(id, type, chanel, name, percent) add(id, type, chanel, name, percent, { vary = 1 }) end

music(1001011, "music_hall")
music(1017011, "music_hall")
music(1014011, "music_hall")
music(1014021, "music_fight")

-- On the music's channel, so that it makes way.
tuned(1018011, EFFECT, CHANNEL.MUSIC, "win", 100)
tuned(1018021, EFFECT, CHANNEL.MUSIC, "lose", 90)

varied(5001021, EFFECT, CHANNEL.BUTTON, "click", 60)
varied(5001031, EFFECT, CHANNEL.BUTTON, "panel_open", 50)
varied(5001041, EFFECT, CHANNEL.BUTTON, "panel_close", 50)
varied(5001051, EFFECT, CHANNEL.BUTTON, "error", 60)
varied(5001061, EFFECT, CHANNEL.BUTTON, "card_flip", 60)

varied(5002011, EFFECT, CHANNEL.OVERLAP, "coin", 50)
varied(5002021, EFFECT, CHANNEL.OVERLAP, "sell", 60)
varied(5002031, EFFECT, CHANNEL.BID, "bid", 70)
varied(5002041, EFFECT, CHANNEL.BID, "bid_hammer", 100)

varied(5003011, EFFECT, CHANNEL.CLOCK, "tick", 50)
tuned(5003021, EFFECT, CHANNEL.OVERLAP, "tick_last", 70)
tuned(5003031, EFFECT, CHANNEL.OVERLAP, "round_start", 90)
tuned(5003041, EFFECT, CHANNEL.OVERLAP, "level_up", 80)

varied(3016011, ROLE, CHANNEL.BOARD, "drag_start", 50)
varied(3016021, ROLE, CHANNEL.BOARD, "place", 80)
varied(3016031, ROLE, CHANNEL.BOARD, "place_bench", 70)
tuned(3016041, ROLE, CHANNEL.OVERLAP, "star_up", 80)
varied(3016111, ROLE, CHANNEL.BOARD, "error", 60) -- more heroes on the board than allowed

varied(3017011, ROLE, CHANNEL.HIT, "hit_1", 60)
varied(3017012, ROLE, CHANNEL.HIT, "hit_2", 60)
varied(3017013, ROLE, CHANNEL.HIT, "hit_3", 60)
varied(3017021, ROLE, CHANNEL.HEAVY, "hit_heavy", 80)
varied(3017031, ROLE, CHANNEL.BLADE, "blade", 50)
varied(3017041, ROLE, CHANNEL.SHIELD, "shield", 50)
varied(3017051, ROLE, CHANNEL.DODGE, "dodge", 40)
varied(3017061, ROLE, CHANNEL.BOW, "arrow", 50)
varied(3017071, ROLE, CHANNEL.ARROW, "arrow_hit", 60)
varied(3017081, ROLE, CHANNEL.DEATH, "hero_death", 90)

varied(3018011, ROLE, CHANNEL.FIRE, "fire", 80)
varied(3018021, ROLE, CHANNEL.ICE, "ice", 60)
varied(3018031, ROLE, CHANNEL.LIGHTNING, "lightning", 80)
tuned(3018041, ROLE, CHANNEL.HEAL, "heal", 60)
varied(3018051, ROLE, CHANNEL.SHADOW, "shadow", 70)
tuned(3018061, ROLE, CHANNEL.ARCANE, "arcane", 60)

return rows
