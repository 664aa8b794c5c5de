-- Names and descriptions of heroes, races, jobs and fetters, put together so that they always say what the tables do.
-- Each text is { simplified Chinese, traditional Chinese, English }.
local heroes = require "common.Heroes"
local kinds = require "common.HeroKinds"
local rules = require "common.FightRules"

local places = {
    front = { "前排", "前排", "Front row" },
    back = { "后排", "後排", "Back row" },
    behind = { "切入敌后", "切入敵後", "Behind the enemy" },
}

local values = {
    health = { "生命", "生命", "health" },
    attack = { "攻击力", "攻擊力", "attack" },
    power = { "技能伤害", "技能傷害", "skill damage" },
}

-- The same without numbers, for where each level is shown beside them.
local gainTexts = {
    kind = { "{kind}英雄的{value}提高", "{kind}英雄的{value}提高", "{kind} heroes gain {value}" },
    team = { "全体友军的{value}提高", "全體友軍的{value}提高", "The whole team gains {value}" },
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
    add("hero_" .. hero.id, hero.name)
    add("hero_skill_" .. hero.id, fill(hero.text, setmetatable({}, { __index = function(_, name) return hero.skill[name] or rules[name] end })))
end

for list, prefix in pairs({ races = "race_", jobs = "job_" }) do
    for key, kind in pairs(kinds[list]) do
        local fetter = kind.fetter
        local form = fetter.isForTeam and "team" or "kind"
        local parts = { kind = kind.name, value = values[fetter.value], percents = table.concat(fetter.percents, "/") }
        add(prefix .. key, kind.name)
        add("fetter_" .. kind.id, fill(fetterTexts[form], parts))
        add("fetter_gain_" .. kind.id, fill(gainTexts[form], parts))
    end
end

return texts
