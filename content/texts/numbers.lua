-- Numbers of the rules that stand in texts, by the names that the texts give them.
local match = require "common.MatchRules"
local fight = require "common.FightRules"

-- How many places bring rank experience, or cost some.
local bring, cost = 0, 0
for _, experience in ipairs(match.rankExperience) do
    if experience > 0 then bring = bring + 1 elseif experience < 0 then cost = cost + 1 end
end

local firstBids = math.huge
for round in pairs(match.bids) do firstBids = math.min(firstBids, round) end

local languages = 0
for _, language in ipairs(require "texts.languages") do
    if language.name then languages = languages + 1 end
end

return {
    heroes = #require "common.Heroes",
    languages = languages,

    computers = #match.computers,
    otherComputers = #match.computers - 1,
    tables = #match.tables,
    firstPlaces = bring, lastPlaces = cost,

    firstHeroes = match.startLevel,
    cards = match.cards,
    equipmentEach = match.equipmentEach,
    interestEach = match.interest.each, interestMost = match.interest.most,
    bidHeroes = match.bidHeroes, bidStars = match.bidStar,
    -- Gold for the cheapest hero of the first bids: a card costs its quality.
    bidLeast = match.bidLeast * match.bids[firstBids][1],

    fewKin = fight.kin[1], moreKin = fight.kin[2], mostKin = fight.kin[3],
    burns = fight.burns,
    courageTime = fight.courageTime,
}
