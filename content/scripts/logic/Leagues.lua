-- The leagues, by the experience that a player has in them.
Leagues = {}

-- The row of DanConf that the experience reaches, and the next one, if there is any.
function Leagues.of(exp)
    local reached
    for _, row in ipairs(GetConfData("DanConf")) do
        if exp < row.exp then return reached, row end
        reached = row
    end
    return reached
end

function Leagues.nameOf(row)
    return Texts.of("league_" .. row.league, Texts.of("league_step_" .. row.step))
end

-- For the program: the picture of the border, the league's name and its picture.
function GetLevelByExp(exp)
    local row = Leagues.of(exp)
    return "pictures/portrait-ring", Leagues.nameOf(row), row.icon
end
