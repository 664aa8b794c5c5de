-- How the player's fight has ended, below the plaque for a while: the health it costs, and why it was lost.
FightEndPanel = Panel.new("ui/FightEndPanel")

local SECONDS = 6
local WON, LOST = Colour.Parse("2F7D3C"), Colour.Parse("B5392E")

Events.add("fightEnded", FightEndPanel, function(_, fight) FightEndPanel:open(fight) end)
Events.add("matchLeft", FightEndPanel, FightEndPanel.close)

function FightEndPanel:onOpen(widgets, fight)
    local own, other, sheet = fight.own, fight.other, widgets.Object:Child("sheet")
    local winner, loser = own, other
    if not fight.hasWon then winner, loser = other, own end
    local health = sheet:Child("health"):Get(TextMulti)
    health.Content, health.Colour = Texts.gain(-loser.hurtHP), fight.hasWon and WON or LOST
    sheet:Child("parts"):Get(TextMulti).Content = Texts.of("fight_parts", loser.chessHurtHP, winner.remainHeroNum)
    sheet:Child("text"):Get(TextMulti).Content = fight.hasWon
        and Texts.of("fight_won", LuaCallCS.GetFightUserDataByUId(other.uid).name)
        or LostFight.explain(own, other)
    Tweens.After(self.node, SECONDS, function() self:close() end)
end
