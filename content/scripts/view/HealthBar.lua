-- A player's health: the bar falls at once, what was lost fades after it, and the number rolls.
HealthBar = {}
HealthBar.__index = HealthBar

local FALL, WAIT, FOLLOW = 0.12, 0.25, 0.4
local DIGIT, DIGITS = 8, 3

function HealthBar.new(bar, number)
    return setmetatable({
        bar = bar:Get(Slider), lost = bar:Child("lost"):Get(Slider), number = number, right = number.Rect.AnchoredPosition, tweens = {},
    }, HealthBar)
end

function HealthBar:show(health, most)
    if health == self.health then return end

    local share, isFirst = health / math.max(most, 1), self.health == nil
    self.health = health
    self:write(health, isFirst)
    if isFirst then
        self.bar.Value, self.lost.Value = share, share
        return
    end

    for _, tween in ipairs(self.tweens) do tween:Kill() end
    self.tweens = {
        Tweens.Value(self.bar, self.bar.Value, share, FALL, function(value) self.bar.Value = value end),
        Tweens.Value(self.lost, self.lost.Value, share, FOLLOW, function(value) self.lost.Value = value end):SetDelay(WAIT),
    }
end

-- The digits begin at the left: fewer of them stand further to the right, so that all numbers of a list end alike.
function HealthBar:write(health, isFirst)
    local number = self.number:Get(TextAnim)
    self.number.Rect.AnchoredPosition = self.right + Vector2((DIGITS - #tostring(health)) * DIGIT, 0)
    if isFirst then number:ShowNum(health) else number:RefreshNum(health) end
end
