-- Short answers to what newcomers ask.
HelpPanel = Panel.new("ui/HelpPanel", Layer.TIP)

local subjects = { "win", "hands", "stars", "kinds", "gold", "equipment", "bids", "tables", "rank", "keys" }

function HelpPanel:onOpen(widgets)
    self:onClick(widgets.yesBtn, self.close)
    local again = widgets.Object:Child("window/again")
    again:SetActive(User.info ~= nil and Guide.isPossible())
    self:onClick(again, function()
        self:close()
        Guide.start()
    end)
end

function HelpPanel:show(widgets)
    for _, item in ipairs(self.items or {}) do item:Destroy() end
    self.items = {}
    for _, subject in ipairs(subjects) do
        AnnouncerPanel.add(self, widgets, Texts.of("help_" .. subject), Texts.of("help_" .. subject .. "_text"))
    end
end

function HelpPanel:onClose()
    self.items = nil
end
