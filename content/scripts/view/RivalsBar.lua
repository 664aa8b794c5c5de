-- The player and the rival above the board, from the meeting of their armies to the end of the fight. What a side loses
-- stays a moment as a pale trail.
RivalsBar = {}
RivalsBar.__index = RivalsBar

local FALL_SECONDS, TRAIL_DELAY, TRAIL_SECONDS = 0.12, 0.25, 0.4

function RivalsBar.new(node)
    return setmetatable({ node = node, sides = {} }, RivalsBar)
end

-- Whether there is a fight with a rival to show.
function RivalsBar:show()
    local rival, isCopy = Match.rival()
    self.node:SetActive(rival ~= nil)
    if not rival then
        self.sides = {}
        return false
    end
    self.node:Child("plaque/round"):Get(TextMulti).Content = Texts.of("match_round", LuaCallCS.getCurrentRoundData().roundNumber)
    self:showSide("own", LuaCallCS.GetFightUserDataByUId(User.info.uid), false)
    self:showSide("rival", LuaCallCS.GetFightUserDataByUId(rival), isCopy)
    return true
end

function RivalsBar:showSeconds(seconds)
    self.node:Child("plaque/seconds"):Get(TextMulti).Content = tostring(seconds)
end

function RivalsBar:showSide(name, user, isCopy)
    local side, health = self.node:Child(name), user.hp / math.max(user.maxHp, 1)
    local life, trail = side:Child("bar/life"):Get(Slider), side:Child("bar/trail"):Get(Slider)
    side:Child("health"):Get(TextMulti).Content = tostring(user.hp)
    if self.sides[name] == health then return end

    if self.sides[name] then
        Tweens.Value(side, life.Value, health, FALL_SECONDS, function(value) life.Value = value end)
        Tweens.Value(side, trail.Value, health, TRAIL_SECONDS, function(value) trail.Value = value end):SetDelay(TRAIL_DELAY)
    else
        Pictures.showHead(side:Child("portrait"), user.headIcon)
        side:Child("name"):Get(TextMulti).Content = isCopy and Texts.of("match_copy", user.name) or user.name
        life.Value, trail.Value = health, health
    end
    self.sides[name] = health
end
