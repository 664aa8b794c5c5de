-- The first screen: account, password and server.
LoginPanel = Panel.new("ui/LoginPanel")
-- The screen stays covered until this panel is there.
LoginPanel.cover = Cover.FULL

function LoginPanel:needs()
    return { ServerPanel.template, AnnouncerPanel.template, HelpPanel.template, Toast.template, WaitingPanel.template }
end

function LoginPanel:onOpen(widgets)
    local sheet = widgets.Object:Child("main/sheet")
    self.account = widgets.AccountInputField
    self.password = sheet:Child("password"):Get(InputField)
    self.stay = sheet:Child("stay"):Get(Toggle)
    self.server = Servers.last()

    local user = GameCommon.instance.myUserData
    local known = Servers.knowsPlayer(self.server) and user.account or ""
    self.account.Value, self.password.Value = known, known ~= "" and user.password or ""
    self.stay.IsOn = known ~= ""

    -- Who is remembered has written the password already.
    self.account.Submitted = function()
        if known ~= "" and self.account.Value == known then self:start() else self.password:Edit() end
    end
    self.password.Submitted = function() self:start() end
    self.written = self.account
    for _, field in ipairs { self.account, self.password } do
        field.Ended = function() self.written = field end
    end
    self:onClick(sheet:Child("password/eye"), self.switchPassword)
    self:onClick(sheet:Child("new"), self.explainNewAccount)
    self:onClick(widgets.SelectServerBtn, self.chooseServer)
    self:onClick(widgets.StartGameBtn, self.start)
    self:onClick(widgets.NoticeBtn, self.readNews)
    self:onClick(widgets.HelpBtn, self.help)
    self:onEvent("loginSuccessed", self.onLoggedIn)
    LuaCallCS.dispatchEventToCs("requestSDK", "goLoginView")
end

-- What it lies on was seen before: only the rest comes anew.
function LoginPanel:appear(node)
    node:Add(CanvasGroup)
    Panel.appear(self, node:Child("main"))
end

function LoginPanel:onClose()
    -- Its choice has nowhere to go any more.
    ServerPanel:close()
end

function LoginPanel:show(widgets)
    widgets.VersionBtn:Get(TextMulti).Content = GameCommon.totalVersion:match("^%d+%.%d+%.%d+")
    widgets.SelectServerText.Content = Texts.of(self.server.name)
    widgets.SelectServerBtn:Child("state"):Get(TextMulti).Content = Texts.of(self.server.state)
    widgets.NoticeBtn:Child("new"):SetActive(AnnouncerPanel.hasNews())
    LanguageChoice.show(widgets.Object:Child("main/languages"))
    self:showLatency(widgets.SelectServerBtn:Child("latency"):Get(TextMulti))
end

-- Says how far away the chosen server is.
function LoginPanel:showLatency(label)
    local server = self.server
    label.Content = ""
    Servers.measure(server, self, function(_, latency)
        if self.widgets and self.server == server then label.Content = latency end
    end)
end

-- What opens above gives the keys back to where the player was writing.
function LoginPanel:help()
    self.written:GoOn()
    HelpPanel:open()
end

function LoginPanel:readNews()
    self.written:GoOn()
    AnnouncerPanel:open()
    self.widgets.NoticeBtn:Child("new"):SetActive(false)
end

function LoginPanel:switchPassword()
    self.password.IsPassword = not self.password.IsPassword
    self.password:GoOn()
end

function LoginPanel:explainNewAccount()
    self.written:GoOn()
    showTween(Texts.of("login_new_help"))
end

function LoginPanel:chooseServer()
    ServerPanel:open(function(server)
        self.server = server
        self:show(self.widgets)
    end)
end

function LoginPanel:start()
    local name = self.account.Value
    if name == "" then
        Toast.refuse(Texts.of("login_no_name"))
        self.account:Edit()
        return
    end

    Servers.remember(self.server)
    showConnecting()
    LuaCallCS.dispatchEventToCs("requestSDK", "clickLogin")
    LuaCallCS.dispatchEventToCs("onLoginClick", {
        userName = name, passWord = self.password.Value, host = self.server.host, port = self.server.port,
    })
end

function LoginPanel:onLoggedIn()
    local user, isKept = GameCommon.instance.myUserData, self.stay.IsOn
    -- The account of another server stays as it is.
    if not isKept and not Servers.knowsPlayer(self.server) then return end
    Servers.rememberPlayer(self.server)
    user.account, user.password = isKept and self.account.Value or "", isKept and self.password.Value or ""
end
