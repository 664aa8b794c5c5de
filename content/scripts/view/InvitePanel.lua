-- Somebody asks the player to the own table. It is opened with the server's invitation.
InvitePanel = Panel.new("ui/InvitePanel", Layer.TIP)

function InvitePanel:onOpen(widgets)
    self:onClick(widgets.agreeBtn, self.answer, true)
    self:onClick(widgets.rejectBtn, self.answer, false)
end

function InvitePanel:show(widgets)
    local invitation = self.data
    local league = Leagues.of(invitation.duanweiExp)
    widgets.userName.Content = invitation.name
    widgets.rankText.Content = Leagues.nameOf(league)
    widgets.messageType.Content = Texts.of("invite_text", invitation.mode, Texts.of("table_" .. invitation.mode))
    Pictures.show(widgets.rankIcon, league.icon)
    local person = User.find(invitation.inviterID)
    Pictures.showHead(widgets.userIcon, person and person.icon)
end

function InvitePanel:answer(isAgreed)
    MyTable.answer(self.data, isAgreed)
    self:close()
end
