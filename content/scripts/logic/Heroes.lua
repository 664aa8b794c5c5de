-- The heroes of the game.
Heroes = {}

local FIRST = 10008

-- In the order of their table.
function Heroes.all()
    return require "common.Heroes"
end

-- Their races and jobs.
function Heroes.kinds()
    return require "common.HeroKinds"
end

-- The hero of an id, a number or a text, and its place among all; for an unknown one, the hero that every player begins with.
function Heroes.find(id)
    local first
    for place, hero in ipairs(Heroes.all()) do
        if hero.id == tonumber(id) then return hero, place end
        if hero.id == FIRST then first = place end
    end
    return Heroes.all()[first], first
end

function Heroes.of(race, job)
    for _, hero in ipairs(Heroes.all()) do
        if hero.race == race and hero.job == job then return hero end
    end
end

function Heroes.kindsOf(hero)
    return Texts.of("race_" .. hero.race) .. " · " .. Texts.of("job_" .. hero.job)
end

-- The name of the hero's skill, and what it does.
function Heroes.skillTexts(hero)
    local text = Texts.of("hero_skill_" .. hero.id)
    for _, colon in ipairs { "：", ": " } do
        local from, to = text:find(colon, 1, true)
        if from then return text:sub(1, from - 1), (text:sub(to + 1):gsub("^%l", string.upper)) end
    end
    return "", text
end
