-- Asks whether the player really leaves the game in the middle of a match, and says what becomes of that.
QuitPanel = Panel.new("ui/SurrenderPanel", Layer.TIP)

function QuitPanel.isDue()
    return Match.isRunning and not Match.result
end

function QuitPanel:onOpen(widgets)
    self:onClick(widgets.btnNo, self.close)
    self:onClick(widgets.btnYes, function() LuaCallCS.quitGame() end)
    self:onEvent("matchEnded", self.close)
    self:onEvent("matchLeft", self.close)
end

function QuitPanel:show(widgets)
    local texts = {
        ["plaque/title"] = "quit", ["text"] = Servers.endsWithGame() and "quit_ends" or "quit_waits", ["yes/label"] = "quit", ["no/label"] = "surrender_no",
    }
    for node, text in pairs(texts) do widgets.Object:Child("window/" .. node):Get(TextMulti):setTextBy(text) end
end
