-- The players' mice, one for each seat of a table. The lists say which clips show what.
local names = { "thimble", "acorncup", "paperboat", "cork", "bow", "walnutshell", "nightcap", "button" }

local rows = {}
for seat, name in ipairs(names) do
    rows[10100 + seat] = {
        model = "avatars/mouse_" .. name .. "_hd", -- the one on the board has "low" in place of the last part
        star = 1,
        idleAction = { "idle_1" }, runAction = { "run" }, attackAction = { "attack_1" }, hitAction = { "hit_1" },
        tauntAction = { "taunt_1" }, commandFrontAction = { "command_front" }, commandAction = { "command_1" },
        commandEndAction = { "command_end" }, winAction = { "win_1" }, loseAction = { "lose_1" }, deathAction = { "death_1" },
        loseVoice = { 5004011 }, upgradeVoice = { 5004021 },
    }
end

return rows
