-- What the player sets on this machine: language, sound, picture and how a match behaves.
SettingsPanel = Panel.new("ui/SettingsPanel", Layer.TIP)

function SettingsPanel:onOpen(widgets)
    self:onClick(widgets.closeBtn, self.close)
    self:onClick(widgets.exitLogin, self.signOut)
    self:onClick(widgets.exitGame, self.quit)
    self:onClick(widgets.passwordSettingBtn, function() PasswordPanel:open() end)
    self:onClick(widgets.Object:Child("window/surrender"), self.surrender)
    self:onEvent("matchBegan", self.close)

    local sound, match = widgets.voice:Get(PanelBindle), widgets.option:Get(PanelBindle)
    self:bindSlider(sound.gameVoiceSlider, "music")
    self:bindSlider(sound.soundEffectSlider, "effects")
    self:bindSwitch(match.waitSortOpen, "sortsBench")
    self:bindSwitch(match.chessMoveOpen, "walks")
    self:bindSwitch(widgets.option:Child("shake/switch"), "shakes")

    local picture = widgets.frames:Get(PanelBindle)
    self:onClick(picture.normalQuelity, self.chooseQuality, false)
    self:onClick(picture.maxQuetily, self.chooseQuality, true)

    self.fullScreen = widgets.Object:Child("window/full screen/switch"):Get(Toggle)
    self.fullScreen.Changed = function(isOn) Window.IsFullScreen = isOn end
    self:onEvent("screenChanged", self.showScreen)
end

function SettingsPanel:show(widgets)
    LanguageChoice.show(widgets.languageObj)
    local isInHall = not Match.isRunning and not Guide.isRunning
    widgets.passwordSettingBtn:SetActive(isInHall)
    widgets.exitLogin:SetActive(isInHall)
    widgets.Object:Child("window/surrender"):SetActive(Match.isRunning)
    self:showQuality()
    self:showScreen()
end

-- Keys change it too.
function SettingsPanel:showScreen()
    self.fullScreen.IsOn = Window.IsFullScreen
end

function SettingsPanel:bindSlider(slider, name)
    slider.Value = Settings.get(name)
    slider.Changed = function(value) Settings.set(name, value) end
end

function SettingsPanel:bindSwitch(node, name)
    local toggle = node:Get(Toggle)
    toggle.IsOn = Settings.get(name)
    toggle.Changed = function(isOn) Settings.set(name, isOn) end
end

function SettingsPanel:chooseQuality(isFinest)
    Settings.set("isFinest", isFinest)
    self:showQuality()
end

function SettingsPanel:showQuality()
    local picture, isFinest = self.widgets.frames:Get(PanelBindle), Settings.get("isFinest")
    Choice.show(picture.normalQuelity, not isFinest)
    Choice.show(picture.maxQuetily, isFinest)
end

function SettingsPanel:signOut()
    self:close()
    Events.raise("signOut")
end

function SettingsPanel:surrender()
    self:close()
    SurrenderPanel:open()
end

function SettingsPanel:quit()
    if not QuitPanel.isDue() then return LuaCallCS.quitGame() end
    self:close()
    QuitPanel:open()
end
