-- The player's gold, and what the next round adds. Coins that come fly in from the pile on the table.
Purse = {}
Purse.__index = Purse

local FLIGHT, APART, MOST_COINS = 0.45, 0.05, 5
local PILE, ARC = Vector2(10, 130), 46

function Purse.new(node, hint)
    local rules = GetConfData("MatchRules")
    local function explain(part, title, ...)
        local text = Texts.of(title .. "_help", ...)
        hint:explain(node:Child("income/" .. part), function() return Texts.of(title), text end, node)
    end
    explain("interest", "match_interest", rules.interest.each, rules.interest.most)
    explain("streak", "match_streak", rules.win, rules.run[#rules.run])
    explain("round", "match_round_gold", rules.income[2], rules.income[#rules.income])
    return setmetatable({ node = node, number = node:Child("gold"):Get(TextAnim), gold = nil }, Purse)
end

function Purse:show(gold)
    if gold == self.number.number and self.gold then return end
    if self.gold then
        self.number:RefreshNum(gold)
        self:flyIn(gold - self.gold)
    else
        self.number:ShowNum(gold)
    end
    self.gold = gold
end

function Purse:flyIn(count)
    if count <= 0 or not self.node.IsActive then return end
    Sound.play("coin")
    for place = 1, math.min(count, MOST_COINS) do self:fly((place - 1) * APART) end
end

function Purse:fly(delay)
    local coin = self.node:Child("flying"):Copy(self.node)
    local home = coin.Rect.AnchoredPosition
    Tweens.Value(coin, 0, 1, FLIGHT, function(way)
        coin.Rect.AnchoredPosition = home + PILE * (1 - way) + Vector2(0, ARC * 4 * way * (1 - way))
    end):SetDelay(delay):OnStart(function() coin:SetActive(true) end):OnComplete(function() coin:Destroy() end)
end

function Purse:showIncome(income)
    local node = self.node:Child("income")
    node:SetActive(income ~= nil)
    if not income then return end
    node:Child("interest/gold"):Get(TextMulti).Content = "+" .. income.interestCrystal
    node:Child("streak/gold"):Get(TextMulti).Content = "+" .. (income.winCrystal + income.continueCrystal)
    node:Child("round/gold"):Get(TextMulti).Content = "+" .. income.baseCrystal
end
