-- Changes the player's password.
PasswordPanel = Panel.new("ui/PasswordPanel", Layer.TIP)

function PasswordPanel:onOpen(widgets)
    self:onClick(widgets.closeBtn, self.close)
    self:onClick(widgets.confirmBtn, self.change)
    widgets.newPasswordInput.Submitted = function() widgets.confirmPasswordInput:Edit() end
    widgets.confirmPasswordInput.Submitted = function() self:change() end
end

function PasswordPanel:show(widgets)
    widgets.accountContent.Content = User.info.userName
end

function PasswordPanel:change()
    local password = self.widgets.newPasswordInput.Value
    if password == "" then return Toast.refuse(Texts.of("password_empty")) end
    if password ~= self.widgets.confirmPasswordInput.Value then return Toast.refuse(Texts.of("password_other")) end

    Link.ask("C//E//Login/editLoginPassWord", { account = User.info.userName, password = password }, self, function(_, result)
        if result.errorCode ~= 0 then return Toast.refuse(LuaGetErrorCodeText(result.errorCode)) end
        self:close()
        showTween(Texts.of("password_changed"))
        self:remember(password)
    end)
end

-- The program is in already, and stays; it takes the new one along for when it comes back after a lost connection.
function PasswordPanel:remember(password)
    local user, server = GameCommon.instance.myUserData, Servers.last()
    if user.account ~= "" then user.password = password end
    LuaCallCS.dispatchEventToCs("onLoginClick", { userName = User.info.userName, passWord = password, host = server.host, port = server.port })
end
