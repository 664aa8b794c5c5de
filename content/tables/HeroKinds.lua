-- The races and jobs of the heroes, and what heroes of one kind give each other. RoleDataConf, RoleLevelDataConf,
-- SkillDataConf and GroupBuffConf are made from these and from Heroes.lua.

-- A fetter grows with 2, 4 and 6 different heroes of its kind on the board. At each level it adds so many percent of
-- "health", "attack" or "power" (what skills do): to the heroes of the kind, or to the whole team.
local function fetter(value, percent1, percent2, percent3, isForTeam)
    return { value = value, percents = { percent1, percent2, percent3 }, isForTeam = isForTeam or false }
end

-- Ids above 9.
local races = {
    human = { id = 11, name = { "人族", "人族", "Human" }, fetter = fetter("power", 10, 20, 35, true) },
    elf = { id = 12, name = { "精灵", "精靈", "Elf" }, fetter = fetter("power", 25, 50, 90) },
    orc = { id = 13, name = { "兽人", "獸人", "Orc" }, fetter = fetter("health", 20, 45, 80) },
    fox = { id = 14, name = { "灵狐", "靈狐", "Fox" }, fetter = fetter("attack", 20, 45, 80) },
    bone = { id = 15, name = { "骸骨", "骸骨", "Bone" }, fetter = fetter("attack", 8, 18, 30, true) },
    dwarf = { id = 16, name = { "矮人", "矮人", "Dwarf" }, fetter = fetter("health", 8, 18, 30, true) },
}

-- Ids up to 9. "aim" is whom the plain attack seeks, "range" how many cells it reaches; attack and skill take so many
-- milliseconds. "place" is where such a hero stands best, "sound" what is heard when it has won.
local jobs = {
    knight = {
        id = 1, name = { "骑士", "騎士", "Knight" }, fetter = fetter("health", 25, 55, 100),
        place = "front", sound = "shield", moveSpeed = 5, aim = "nearest", range = 1, attackTime = 1000, skillTime = 1000,
    },
    mage = {
        id = 2, name = { "法师", "法師", "Mage" }, fetter = fetter("power", 30, 65, 120),
        place = "back", sound = "arcane", moveSpeed = 5, aim = "nearest", range = 3, attackTime = 1200, skillTime = 1400,
    },
    hunter = {
        id = 3, name = { "猎手", "獵手", "Hunter" }, fetter = fetter("attack", 20, 45, 80),
        place = "back", sound = "arrow", moveSpeed = 5, aim = "nearest", range = 4, attackTime = 1000, skillTime = 1200,
    },
    rogue = {
        id = 4, name = { "刺客", "刺客", "Rogue" }, fetter = fetter("attack", 25, 50, 90),
        place = "behind", sound = "blade", moveSpeed = 8, aim = "rearmost", range = 1, attackTime = 800, skillTime = 1100,
    },
    priest = {
        id = 5, name = { "祭司", "祭司", "Priest" }, fetter = fetter("health", 10, 20, 35, true),
        place = "back", sound = "heal", moveSpeed = 5, aim = "weakest", range = 3, attackTime = 1100, skillTime = 1500,
    },
    berserk = {
        id = 6, name = { "狂战", "狂戰", "Berserk" }, fetter = fetter("attack", 20, 45, 80),
        place = "front", sound = "hit_heavy", moveSpeed = 6, aim = "nearest", range = 1, attackTime = 1000, skillTime = 1300,
    },
}

return { races = races, jobs = jobs }
