-- A few hints in a player's first real match, one at a time. What the player has done already needs none.
FirstHints = Panel.new("ui/FirstHint")

-- So many heroes are enough for the beginning; who has none after these rounds knows why.
local HEROES, FIRST_ROUNDS = 3, 3
-- How the program calls a change of a player's experience.
local EXPERIENCE = 4
local AROUND, GAP = 24, 8
-- How long a hint has to stand to count as seen.
local SEEN_SECONDS = 1

local isTrained

local function me()
    return LuaCallCS.GetFightUserDataByUId(User.info.uid)
end

local function board()
    return LuaCallCS.GetCopyUserData(User.info.uid)
end

-- A card that would fit, and that the player can pay: it is worth more than a place.
local function canBuyAdvised()
    for _, id in ipairs(Store.cards) do
        if id ~= 0 and Heroes.find(id).quality <= me().crystal and Store.isAdvised(id) then return true end
    end
    return false
end

-- Heroes are for sale after this round's fight.
local function isBeforeBids(round)
    return GetConfData("MatchRules").bids[round + 1] ~= nil
end

local function isBenchFull()
    return #board():getWaitRoleDatas() >= GetConfData("MatchRules").bench
end

-- at: the control that it is about; the hint lies beside it, above it, or "below" another part. Both are parts of the match's
-- panel, or of that for bids. A hint is given once, or once in each round in which it is due.
local hints = {
    {
        text = "first_buy", at = "table/store/cards", below = "table/store", seconds = 15, isForEachRound = true,
        isDue = function(round) return round <= FIRST_ROUNDS and #Store.cards > 0 and #board():getFightRoleDatas() == 0 end,
        isDone = function() return #board():getMyRoleDatas() >= HEROES end,
    },
    {
        text = "first_save", at = "table/purse", isAbove = true, seconds = 12,
        isDue = isBeforeBids,
        isDone = function() return false end,
    },
    {
        text = "first_train", at = "table/level/train", seconds = 8,
        isDue = function(round)
            return round >= 2 and not isBeforeBids(round) and #board():getFightRoleDatas() >= me().population
                and me().crystal >= GetConfData("MatchRules").train.gold and not canBuyAdvised()
        end,
        isDone = function() return isTrained end,
    },
    {
        text = "first_full", at = "table/store/cards", below = "table/store", seconds = 8,
        isDue = isBenchFull,
        isDone = function() return not isBenchFull() end,
    },
    {
        text = "first_bid", stage = Stage.BIDDING, at = "bar", below = "about", seconds = 15,
        isDue = function() return true end,
        isDone = function() return Bids.mine ~= nil or Bids.sold ~= nil end,
    },
}

local function panelOf(hint)
    return hint.stage == Stage.BIDDING and BidPanel or MatchPanel
end

local function isItsTime(hint, round)
    return round.stageValue == (hint.stage or Stage.PREPARE) and panelOf(hint).widgets ~= nil
end

local function keyOf(hint, round)
    return hint.text .. (hint.isForEachRound and round.roundNumber or "") .. User.info.uid
end

local function isShown(hint, round)
    return LuaCallCS.getLocalBool(keyOf(hint, round))
end

-- Something has changed that a hint may wait for.
function FirstHints:check()
    local round = LuaCallCS.getCurrentRoundData()
    if Guide.isRunning or #User.matches > 0 or not round or not me() or not board() then return end

    if self.isWanted and (self.data.isDone() or not isItsTime(self.data, round)) then self:close() end
    if self.isWanted then return end
    for _, hint in ipairs(hints) do
        if isItsTime(hint, round) and not isShown(hint, round) and not hint.isDone() and hint.isDue(round.roundNumber)
            and panelOf(hint).widgets.Object:Child(hint.at).IsActive then
            return self:open(hint)
        end
    end
end

function FirstHints:onOpen(widgets, hint)
    -- Not sooner: a bench is also full for the moment before three heroes become one.
    local key = keyOf(hint, LuaCallCS.getCurrentRoundData())
    Tweens.After(self.node, SEEN_SECONDS, function() LuaCallCS.saveLocalBool(key, true) end)
    Tweens.After(self.node, hint.seconds, function() self:close() end)
    local low, high = self:cornersOf(hint.at)
    widgets.frame.Rect.AnchoredPosition = Vector2((low.X + high.X) / 2, (low.Y + high.Y) / 2)
    widgets.frame.Rect.Size = Vector2(high.X - low.X + 2 * AROUND, high.Y - low.Y + 2 * AROUND)

    local sheet = widgets.normalTipRoot.Rect
    local size = sheet.Size
    if hint.below then
        sheet.AnchoredPosition = Vector2((low.X + high.X) / 2, self:cornersOf(hint.below).Y - GAP - size.Y / 2)
    elseif hint.isAbove then
        sheet.AnchoredPosition = Vector2(high.X - size.X / 2, high.Y + AROUND + size.Y / 2)
    else
        sheet.AnchoredPosition = Vector2(high.X + AROUND + size.X / 2, (low.Y + high.Y) / 2)
    end
end

-- Lower left and upper right of a part of the other panel, as seen from the middle of this one.
function FirstHints:cornersOf(path)
    local corners = panelOf(self.data).widgets.Object:Child(path).Rect:GetWorldCorners()
    return self.node.Transform:ToLocalPoint(corners[1]), self.node.Transform:ToLocalPoint(corners[3])
end

-- The tooltip that the player reads lies at the same place.
function FirstHints:onTooltip(isShown)
    if self.widgets then self.widgets.normalTipRoot:SetActive(not isShown) end
end

function FirstHints:show(widgets)
    widgets.Object:Child("sheet/text"):Get(TextMulti).Content = Texts.of(self.data.text)
end

function FirstHints:onChange(changes)
    for _, change in pairs(changes) do
        if change == User.info.uid .. "," .. EXPERIENCE then isTrained = true end
    end
    self:check()
end

Events.add("matchBegan", FirstHints, function()
    isTrained = false
    Load.ahead { FirstHints.template }
end)
Events.add("PlayerPropUpdate", FirstHints, FirstHints.onChange)
for _, type in ipairs { "storeChanged", "storeOpened", "waitChange", "fettersChanged", "bidsChanged", "heroSold", "roundMessageChangedNotify" } do Events.add(type, FirstHints, FirstHints.check) end
Events.add("tooltipShown", FirstHints, FirstHints.onTooltip)
Events.add("matchLeft", FirstHints, FirstHints.close)
