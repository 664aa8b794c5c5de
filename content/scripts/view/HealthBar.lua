-- A player's health: the bar falls at once, what was lost follows as a pale trail, and the number rolls.
HealthBar = {}
HealthBar.__index = HealthBar

local FALL, WAIT, FOLLOW = 0.12, 0.25, 0.4
local DIGIT, DIGITS = 8, 3

-- beginsLeft: numbers of any length begin at the same place; without it they end alike
function HealthBar.new(bar, number, beginsLeft)
    return setmetatable({
        life = bar:Child("life"):Get(Slider), trail = bar:Child("trail"):Get(Slider), tweens = {},
        number = number, place = number.Rect.AnchoredPosition, beginsLeft = beginsLeft,
    }, HealthBar)
end

-- For another player: nothing moves at first.
function HealthBar:reset()
    self.health = nil
end

function HealthBar:show(health, most)
    if health == self.health then return end

    local share, isFirst = health / math.max(most, 1), self.health == nil
    self.health = health
    self:write(health, isFirst)
    for _, tween in ipairs(self.tweens) do tween:Kill() end
    if isFirst then
        self.life.Value, self.trail.Value, self.tweens = share, share, {}
        return
    end

    self.tweens = {
        Tweens.Value(self.life, self.life.Value, share, FALL, function(value) self.life.Value = value end),
        Tweens.Value(self.trail, self.trail.Value, share, FOLLOW, function(value) self.trail.Value = value end):SetDelay(WAIT),
    }
end

-- The first digit stands at the left, whatever their count.
function HealthBar:write(health, isFirst)
    local number, shift = self.number:Get(TextAnim), self.beginsLeft and 0 or DIGITS - #tostring(health)
    self.number.Rect.AnchoredPosition = self.place + Vector2(shift * DIGIT, 0)
    if isFirst then number:ShowNum(health) else number:RefreshNum(health) end
end
