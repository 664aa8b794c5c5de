-- Asks whether the player really gives the match up.
SurrenderPanel = Panel.new("ui/SurrenderPanel", Layer.TIP)

function SurrenderPanel:onOpen(widgets)
    self:onClick(widgets.btnNo, self.close)
    self:onClick(widgets.btnYes, self.surrender)
    self:onEvent("matchEnded", self.close)
end

function SurrenderPanel:surrender()
    self:close()
    Match.surrender()
end
