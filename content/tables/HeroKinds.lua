-- The races and jobs of the heroes, and what heroes of one kind give each other. RoleDataConf, RoleLevelDataConf,
-- SkillDataConf and GroupBuffConf are made from these and from Heroes.lua; the server's fights too.

-- A fetter grows with the number of different heroes of its kind on the board (FightRules.lua). At each level it adds so many percent of
-- "health", "attack" or "power" (what skills do): to the heroes of the kind, or to the whole team.
local function fetter(value, percent1, percent2, percent3, isForTeam)
    return { value = value, percents = { percent1, percent2, percent3 }, isForTeam = isForTeam or false }
end

-- Ids above 9.
local races = {
    human = { id = 11, fetter = fetter("power", 12, 34, 65, true) },
    elf = { id = 12, fetter = fetter("power", 25, 50, 80) },
    orc = { id = 13, fetter = fetter("health", 20, 36, 55) },
    fox = { id = 14, fetter = fetter("attack", 15, 28, 45) },
    bone = { id = 15, fetter = fetter("attack", 7, 15, 26, true) },
    dwarf = { id = 16, fetter = fetter("health", 8, 18, 32, true) },
}

-- Ids up to 9. "health" and "attack" are those of a hero of the first quality with one star. It reaches "range" cells with
-- its plain attack and takes "step" seconds from cell to cell. "plain" and "skill": how many seconds the clip and the rest
-- after it take, and when the blow falls; a plain shot then takes "flight" for each cell. Who "leaps" begins behind the
-- enemies. "place" is where such a hero stands best, "sound" what is heard when it has won.
local jobs = {
    knight = {
        id = 1, fetter = fetter("health", 18, 34, 55), place = "front", sound = "shield",
        health = 900, attack = 45, range = 1, step = 0.4, moveSpeed = 5, plain = { 1.0, 0.4 }, skill = { 1.2, 0.42 },
    },
    mage = {
        id = 2, fetter = fetter("power", 30, 60, 110), place = "back", sound = "arcane",
        health = 720, attack = 77, range = 3, step = 0.4, moveSpeed = 5, plain = { 1.2, 0.43 }, skill = { 1.4, 0.86 }, flight = 0.18,
    },
    hunter = {
        id = 3, fetter = fetter("attack", 12, 25, 42), place = "back", sound = "arrow",
        health = 635, attack = 60, range = 4, step = 0.4, moveSpeed = 5, plain = { 1.0, 0.5 }, skill = { 1.2, 0.56 }, flight = 0.11,
    },
    rogue = {
        id = 4, fetter = fetter("attack", 8, 12, 18), place = "behind", sound = "blade",
        health = 680, attack = 67, range = 1, step = 0.3, moveSpeed = 8, plain = { 0.8, 0.26 }, skill = { 1.1, 0.36 }, leaps = true,
    },
    priest = {
        id = 5, fetter = fetter("health", 9, 19, 35, true), place = "back", sound = "heal",
        health = 720, attack = 69, range = 3, step = 0.4, moveSpeed = 5, plain = { 1.1, 0.5 }, skill = { 1.5, 0.74 }, flight = 0.18,
    },
    berserk = {
        id = 6, fetter = fetter("attack", 18, 30, 48), place = "front", sound = "hit_heavy",
        health = 820, attack = 62, range = 1, step = 0.35, moveSpeed = 6, plain = { 1.0, 0.47 }, skill = { 1.3, 0.42 },
    },
}

return { races = races, jobs = jobs }
