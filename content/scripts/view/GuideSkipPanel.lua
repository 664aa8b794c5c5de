-- Asks whether the player really leaves the guided match.
GuideSkipPanel = Panel.new("ui/GuideSkipPanel", Layer.TIP)

function GuideSkipPanel:onOpen(widgets)
    self:onClick(widgets.btnNo, self.close)
    self:onClick(widgets.btnYes, function()
        self:close()
        Guide.leave()
    end)
end
