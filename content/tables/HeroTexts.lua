-- Names and descriptions of heroes, races, jobs and fetters, put together so that they always say what the tables do.
-- Each text is { simplified Chinese, traditional Chinese, English }.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"

local EVERYWHERE = -1

local places = {
    front = { "前排", "前排", "Front row" },
    back = { "后排", "後排", "Back row" },
    behind = { "切入敌后", "切入敵後", "Behind the enemy" },
}

local aims = {
    nearest = { "最近的敌人", "最近的敵人", "the nearest enemy" },
    farthest = { "最远的敌人", "最遠的敵人", "the farthest enemy" },
    rearmost = { "最后排的敌人", "最後排的敵人", "the enemy in the rearmost row" },
    weakest = { "生命最低的敌人", "生命最低的敵人", "the enemy with the least health" },
    strongest = { "生命最高的敌人", "生命最高的敵人", "the enemy with the most health" },
    brightest = { "法力最高的敌人", "法力最高的敵人", "the enemy with the most mana" },
    random = { "一名随机敌人", "一名隨機敵人", "a random enemy" },
}

local skillTexts = {
    one = {
        "{name}：对{aim}造成攻击力{power}%的伤害。",
        "{name}：對{aim}造成攻擊力{power}%的傷害。",
        "{name}: hits {aim} for {power}% of the attack.",
    },
    some = {
        "{name}：对{aim}和身边最多{others}名敌人造成攻击力{power}%的伤害。",
        "{name}：對{aim}和身邊最多{others}名敵人造成攻擊力{power}%的傷害。",
        "{name}: hits {aim} and up to {others} more nearby for {power}% of the attack.",
    },
    all = {
        "{name}：对所有敌人造成攻击力{power}%的伤害。",
        "{name}：對所有敵人造成攻擊力{power}%的傷害。",
        "{name}: hits all enemies for {power}% of the attack.",
    },
}

local values = {
    health = { "生命", "生命", "health" },
    attack = { "攻击力", "攻擊力", "attack" },
    power = { "技能伤害", "技能傷害", "skill damage" },
}

local fetterTexts = {
    kind = { "{kind}英雄的{value}提高{percents}%。", "{kind}英雄的{value}提高{percents}%。", "{kind} heroes gain {percents}% more {value}." },
    team = { "全体友军的{value}提高{percents}%。", "全體友軍的{value}提高{percents}%。", "The whole team gains {percents}% more {value}." },
}

local texts = {}

local function add(id, text)
    texts[id] = { CN = text[1], TW = text[2], HK = text[2], EN = text[3] }
end

-- Fills the places of a text in each language. What is put in has three languages itself, or is a number.
local function fill(text, parts)
    local filled = {}
    for language = 1, 3 do
        filled[language] = string.gsub(text[language], "{(%a+)}", function(name)
            local part = parts[name]
            return type(part) == "table" and part[language] or tostring(part)
        end)
    end
    return filled
end

for key, place in pairs(places) do add("place_" .. key, place) end

for _, hero in ipairs(heroes) do
    local skill = hero.skill
    local form = skill.targets == 1 and "one" or skill.range == EVERYWHERE and "all" or "some"
    add("hero_" .. hero.id, hero.name)
    add("hero_skill_" .. hero.id, fill(skillTexts[form], {
        name = skill.name, aim = aims[skill.aim], power = skill.power, others = skill.targets - 1,
    }))
end

for list, prefix in pairs({ races = "race_", jobs = "job_" }) do
    for key, kind in pairs(kinds[list]) do
        local fetter = kind.fetter
        add(prefix .. key, kind.name)
        add("fetter_" .. kind.id, fill(fetter.isForTeam and fetterTexts.team or fetterTexts.kind, {
            kind = kind.name, value = values[fetter.value], percents = table.concat(fetter.percents, "/"),
        }))
    end
end

return texts
