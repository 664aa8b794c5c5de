-- The hall: the player's hero on its pedestal, and the ways to everything else.
HallPanel = Panel.new("ui/HallPanel")
HallPanel.cover = Cover.FULL

-- Places that aren't open yet: widgets and the ids of their names.
local later = {
    btnRank = "hall_rank", btnSignIn = "hall_sign_in", btnQuestion = "hall_quiz", butNational = "hall_cup",
    btnTask = "hall_tasks", btnPack = "hall_pack", btnBook = "hall_heroes", btnGroup = "hall_lineups", btnSkin = "hall_looks",
    btnMall = "hall_shop", btnSeason = "hall_season", btnMail = "hall_mail", btnChat = "hall_talk", btnFriend = "hall_friends",
    btnInvite = "hall_invite", btnMode = "hall_mode", btnMatch = "hall_play",
}

function HallPanel:onOpen(widgets)
    for widget, name in pairs(later) do self:onClick(widgets[widget], self.explainLater, name) end
    self:onClick(widgets.btnAnnounce, function() AnnouncerPanel:open() end)
    self:onClick(widgets.btnSetting, function() SettingsPanel:open() end)

    local purses = widgets.topCoin:Get(PanelBindle)
    for _, purse in ipairs { "btnSliver", "btnAddSliver", "btnGold", "btnAddGold", "btnCoupon", "btnAddCoupon" } do
        self:onClick(purses[purse], function() showTween(Texts.of("hall_more")) end)
    end

    self.hero = HallHero.new(widgets.playerGroup, widgets.btnPlayer)
    self:onClick(widgets.Object:Child("touch"), function() self.hero:cheer() end)
    self:onClick(widgets.btnPlayer, function() self.hero:next() end)
    self:onEvent("userChanged", function() self:showUser(widgets) end)
    self:onEvent("friendsChanged", function() self:showFriends(widgets) end)
    self:onEvent("newsChanged", function() self:showNews(widgets) end)
end

function HallPanel:show(widgets)
    widgets.txtMode.Content = Texts.of("hall_mode")
    self.hero:showCard()
    self:showUser(widgets)
    self:showFriends(widgets)
    self:showNews(widgets)
end

function HallPanel:showNews(widgets)
    widgets.btnAnnounce:Child("new"):SetActive(AnnouncerPanel.hasNews())
end

function HallPanel:showUser(widgets)
    local info = User.info
    if not info then return end

    local user, league = widgets.userInfo:Get(PanelBindle), Leagues.of(info.duanExp)
    user.txtName.Content = info.userName
    user.levelText.Content = Texts.of("hall_level", info.level)
    widgets.userInfo:Child("exp"):Get(Slider).Value = User.levelPart()
    widgets.userInfo:Child("league"):Get(TextMulti).Content = Leagues.nameOf(league)
    Pictures.show(user.honorIcon:Get(Image), league.icon)
    if info.headIcon ~= "" then Pictures.show(user.userIcon:Child("head"):Get(CircleImage), info.headIcon) end

    local purses = widgets.topCoin:Get(PanelBindle)
    purses.txtSliver.Content = Texts.number(info.silver)
    purses.txtGold.Content = Texts.number(info.gold)
    purses.txtCoupon.Content = Texts.number(info.coupon)
end

function HallPanel:showFriends(widgets)
    for _, row in ipairs(self.friendRows or {}) do row:Destroy() end
    self.friendRows = {}

    local list = widgets.FriendPanel:Child("list")
    local here = 0
    for _, friend in ipairs(User.friends) do
        local row = FriendRow.add(list, friend)
        if FriendRow.isHere(friend) then here = here + 1 end
        table.insert(self.friendRows, row)
    end
    widgets.btnFriend:Child("count"):Get(TextMulti).Content = here .. "/" .. #User.friends
end

function HallPanel:onClose()
    self.friendRows = nil
end
