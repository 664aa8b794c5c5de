-- Three hints in a player's first real match, one at a time. What the player has done already needs none.
FirstHints = Panel.new("ui/FirstHint")

local PREPARE = 2
local HEROES = 3
-- How the program calls a change of a player's experience.
local EXPERIENCE = 4
local AROUND = 24

local isTrained, isKept

local function me()
    return LuaCallCS.GetFightUserDataByUId(User.info.uid)
end

local function board()
    return LuaCallCS.GetCopyUserData(User.info.uid)
end

-- A card that would fit and costs more than the player has.
local function isLongedFor()
    for _, id in ipairs(Store.cards) do
        if id ~= 0 and Heroes.find(id).quality > me().crystal and Store.isAdvised(id) then return true end
    end
    return false
end

-- at: the control that it is about
local hints = {
    {
        text = "first_buy", at = "table/store/cards", seconds = 15,
        isDue = function(round) return round == 1 and #Store.cards > 0 end,
        isDone = function() return #board():getMyRoleDatas() >= HEROES end,
    },
    {
        text = "first_train", at = "table/level/train", seconds = 8,
        isDue = function(round)
            return round >= 2 and #board():getFightRoleDatas() >= me().population and me().crystal >= GetConfData("MatchRules").train.gold
        end,
        isDone = function() return isTrained end,
    },
    {
        text = "first_keep", at = "table/store/keep", seconds = 8,
        isDue = function(round) return round >= 5 or round >= 3 and isLongedFor() end,
        isDone = function() return isKept end,
    },
}

local function keyOf(hint)
    return hint.text .. User.info.uid
end

local function isShown(hint)
    return LuaCallCS.getLocalBool(keyOf(hint))
end

-- Something has changed that a hint may wait for.
function FirstHints:check()
    local round = LuaCallCS.getCurrentRoundData()
    if Guide.isRunning or #User.matches > 0 or not round or not MatchPanel.widgets or not me() or not board() then return end

    isKept = isKept or Store.isKept
    if self.data and (self.data.isDone() or round.stageValue ~= PREPARE) then self:close() end
    if self.data or round.stageValue ~= PREPARE then return end
    for _, hint in ipairs(hints) do
        if not isShown(hint) and not hint.isDone() and hint.isDue(round.roundNumber) and MatchPanel.widgets.Object:Child(hint.at).IsActive then
            LuaCallCS.saveLocalBool(keyOf(hint), true)
            return self:open(hint)
        end
    end
end

function FirstHints:onOpen(widgets, hint)
    Tweens.After(self.node, hint.seconds, function() self:close() end)
    local target, glow = MatchPanel.widgets.Object:Child(hint.at), widgets.frame
    Hint.new(widgets.normalTipRoot):show(target, Texts.of("hero_10001"), Texts.of(hint.text))
    local corners = target.Rect:GetWorldCorners()
    local low, high = corners[1], corners[3]
    glow.Rect.Position = Vector3((low.X + high.X) / 2, (low.Y + high.Y) / 2, low.Z)
    glow.Rect.Size = Vector2(target.Rect.Size.X + 2 * AROUND, target.Rect.Size.Y + 2 * AROUND)
end

function FirstHints:onClose()
    self.data = nil
end

function FirstHints:onChange(changes)
    for _, change in pairs(changes) do
        if change == User.info.uid .. "," .. EXPERIENCE then isTrained = true end
    end
    self:check()
end

Events.add("matchBegan", FirstHints, function() isTrained, isKept = false, false end)
Events.add("PlayerPropUpdate", FirstHints, FirstHints.onChange)
for _, type in ipairs { "storeChanged", "fettersChanged", "roundMessageChangedNotify" } do Events.add(type, FirstHints, FirstHints.check) end
Events.add("matchLeft", FirstHints, FirstHints.close)
