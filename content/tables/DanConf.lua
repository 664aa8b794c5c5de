-- Leagues with their steps: the experience that each begins with.
local rows = {}
for place, league in ipairs { "copper", "silver", "gold" } do
    for step = 1, 3 do
        table.insert(rows, { exp = ((place - 1) * 3 + step - 1) * 100, league = league, step = step, icon = "pictures/league-" .. league .. "-" .. step })
    end
end
return rows
