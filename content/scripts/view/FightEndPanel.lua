-- How the player's fight has ended, below the plaque for a while: the health it costs, and why it was lost.
FightEndPanel = Panel.new("ui/FightEndPanel")

-- It is gone before the next round's store opens.
local SECONDS = 4.5
local SLIDE, SLIDE_SECONDS = 40, 0.22

Events.add("matchBegan", FightEndPanel, function() Load.ahead { FightEndPanel.template } end)
Events.add("fightEnded", FightEndPanel, function(_, fight) FightEndPanel:open(fight) end)
Events.add("matchLeft", FightEndPanel, FightEndPanel.close)

function FightEndPanel:onOpen(widgets, fight)
    self:onEvent("roundMessageChangedNotify", self.onRound)
    Tweens.After(self.node, SECONDS, function() self:close() end)
    local sheet = widgets.Object:Child("sheet").Rect
    local place = sheet.AnchoredPosition
    Tweens.Value(self.node, SLIDE, 0, SLIDE_SECONDS, function(way) sheet.AnchoredPosition = Vector2(place.X, place.Y + way) end)
end

function FightEndPanel:onRound()
    if not Match.rival() then self:close() end
end

function FightEndPanel:show(widgets)
    local fight, sheet = self.data, widgets.Object:Child("sheet")
    local own, other = fight.own, fight.other
    local winner, loser = own, other
    if not fight.hasWon then winner, loser = other, own end

    -- Nobody is hurt when a copy loses.
    local isHurt, health = loser.realPlayer, sheet:Child("health"):Get(TextMulti)
    health.Content, health.Colour = isHurt and Texts.gain(-loser.hurtHP) or "0", fight.hasWon and Colours.WON or Colours.LOST
    sheet:Child("parts"):Get(TextMulti).Content = isHurt
        and Texts.of("fight_parts", loser.chessHurtHP, winner.remainHeroNum) or Texts.of("fight_copy")

    fight.reason = fight.reason or not fight.hasWon and LostFight.reason(own, other) or nil
    local text, icon = Texts.of("fight_won", LuaCallCS.GetFightUserDataByUId(other.uid).name), "pictures/icon-swords"
    if fight.reason then text, icon = Texts.of(fight.reason.text, table.unpack(fight.reason.values)), fight.reason.icon end
    local sign = sheet:Child("icon"):Get(Image)
    Pictures.show(sign, icon)
    -- The plain signs are white; badges and coins have their own colours.
    sign.Colour = icon:find("icon-", 1, true) and Colours.LIGHT_WOOD or Colour.White

    -- What happened, and below it what helps.
    local what, help = Texts.split(text)
    sheet:Child("texts/text"):Get(TextMulti).Content = what
    sheet:Child("texts/help"):SetActive(help ~= "")
    sheet:Child("texts/help"):Get(TextMulti).Content = help
end
