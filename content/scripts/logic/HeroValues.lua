-- What a hero in a match is worth in a fight, and what adds to it. The server counts the same way.
HeroValues = {}

-- The server's numbers for what grows: the most health, the attack, what skills do.
local HEALTH, ATTACK, POWER = 2, 5, 8
HeroValues.HEALTH, HeroValues.ATTACK, HeroValues.POWER = HEALTH, ATTACK, POWER

local ON_THE_BOARD = 2 -- GroupBuffConf: for the whole team, whatever their kind

-- Calls back with each fetter that helps the hero.
local function eachFetter(hero, owner, visit)
    local kinds = Heroes.kinds()
    local race, job = kinds.races[hero.race].id, kinds.jobs[hero.job].id
    for _, fetter in ipairs(Fetters.of(owner)) do
        local row = GetConfData("GroupBuffConf")[fetter.groupID]
        local isMeant = row.lv1TargetType[1] == ON_THE_BOARD or fetter.groupID == race or fetter.groupID == job
        if fetter.level > 0 and isMeant then visit(fetter, row) end
    end
end

-- hero: as Heroes.find gives it. role: the one in the match; without it, as it comes out of the store.
-- Returns { health, attack, skill, gains }. "skill" is how much it hurts, or else helps, each one; nil for neither. "gains" is a
-- list of { value, amount, isPercent, picture, quality }, where a piece of equipment has a quality.
function HeroValues.of(hero, star, role)
    local level = GetConfData("RoleLevelDataConf")[hero.id][star]
    local percents, added, gains = { [HEALTH] = 100, [ATTACK] = 100, [POWER] = 100 }, { [HEALTH] = 0, [ATTACK] = 0, [POWER] = 0 }, {}

    if role and not role.inWait then
        eachFetter(hero, role.ownerUserID, function(fetter, row)
            local amount = row.percents[fetter.level]
            percents[row.property] = percents[row.property] + amount
            table.insert(gains, { value = row.property, amount = amount, isPercent = true, picture = "pictures/" .. Fetters.partOf(fetter.groupID) .. "-" .. row.icon })
        end)
    end
    for _, id in pairs(role and role.equipIds or {}) do
        local piece = Equipment.pieces[id]
        local row = piece and GetConfData("EquipConf")[piece.kind]
        for place, property in ipairs(row and row.propid or {}) do
            local amount = row.propvalue[place]
            added[property] = added[property] + amount
            table.insert(gains, { value = property, amount = amount, isPercent = property == POWER, picture = row.icon1, quality = row.quality })
        end
    end

    local attack = level.atk * percents[ATTACK] // 100 + added[ATTACK]
    local skill = hero.skill
    local percent = skill.damage or skill.heal or skill.shield or skill.burn
    return {
        health = level.maxHp * percents[HEALTH] // 100 + added[HEALTH], attack = attack, gains = gains,
        skill = percent and attack * percent // 100 * (percents[POWER] + added[POWER]) // 100,
    }
end
