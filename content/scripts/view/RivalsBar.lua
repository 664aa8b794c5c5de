-- The player and the rival above the board, from the meeting of their armies to the end of the fight.
RivalsBar = {}
RivalsBar.__index = RivalsBar

function RivalsBar.new(node)
    local function bar(side, beginsLeft) return HealthBar.new(node:Child(side .. "/bar"), node:Child(side .. "/health"), beginsLeft) end
    return setmetatable({ node = node, bars = { own = bar("own", false), rival = bar("rival", true) } }, RivalsBar)
end

-- Whether there is a fight with a rival to show.
function RivalsBar:show()
    local rival, isCopy = Match.rival()
    self.node:SetActive(rival ~= nil)
    if not rival then
        for _, bar in pairs(self.bars) do bar:reset() end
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
    local side, bar = self.node:Child(name), self.bars[name]
    if not bar.health then
        Pictures.showHead(side:Child("portrait"), user.headIcon)
        side:Child("name"):Get(TextMulti).Content = isCopy and Texts.of("match_copy", user.name) or user.name
    end
    bar:show(user.hp, user.maxHp)
end
