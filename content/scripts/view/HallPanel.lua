-- The hall: the player's hero, who else is here, the table for the next match, and the ways to the other rooms.
HallPanel = Panel.new("ui/HallPanel")
HallPanel.cover = Cover.FULL

-- As long as a room takes to appear.
local ROOM_SECONDS = 0.25
-- What the shelf's buttons open, by their numbers in the template: a panel, and which part of it.
local ROOMS = { { BookPanel }, { RecordPanel, "ranking" }, { RecordPanel, "matches" }, { AnnouncerPanel }, { HelpPanel }, { SettingsPanel } }

-- All that is seen at first comes at once.
function HallPanel:needs()
    local needs = { SettingsPanel.template, Toast.template, table.unpack(HallHero.needs()) }
    if User.info then table.insert(needs, Leagues.of(User.info.duanExp).icon) end
    for _, people in ipairs { User.people, GetConfData("MatchRules").computers } do
        for _, person in ipairs(people) do table.insert(needs, Pictures.headOf(person.icon)) end
    end
    return needs
end

-- The server tells of the player and of others while the hall is being loaded.
function HallPanel:loadMore()
    if self.isLoading then Load.ahead(self:needs(), Priority.FIRST, self.cover) end
end

Events.add("userChanged", HallPanel, HallPanel.loadMore)
Events.add("peopleChanged", HallPanel, HallPanel.loadMore)

function HallPanel:onOpen(widgets)
    self.hero = HallHero.new(widgets.playerGroup.Object, widgets.btnPlayer)
    self.people = PeopleList.new(widgets.FriendPanel, widgets.Object:Child("nobody"))
    self.seats = TableSeats.new(widgets.Object:Child("table"))

    for _, panel in ipairs { AnnouncerPanel, HelpPanel, InvitePanel, PasswordPanel, RecordPanel, BookPanel } do Load.ahead { panel.template } end
    -- The book opens with all its pictures.
    Load.ahead(BookPanel.pictures())

    self:onClick(widgets.Object:Child("touch"), function() self.hero:cheer() end)
    self:onClick(widgets.btnPlayer, function() self.hero:next() end)
    self:onClick(widgets.btnMatch, self.play)
    self:onClick(widgets.btnCancel, MyTable.stopSeeking)
    self:onClick(widgets.inviteCancel, MyTable.leave)

    self:onEvent("mainPanelButtonClick", self.enter)
    self:onEvent("userChanged", function() self:show(widgets) end)
    self:onEvent("peopleChanged", function() self.people:show() end)
    self:onEvent("tableChanged", function() self:showTable(widgets) end)
    self:onEvent("newsChanged", function() self:showNews(widgets) end)
    self:onEvent("matchAwaits", MyTable.goBack)
    MyTable.goBack()
end

function HallPanel:enter(number)
    local panel, part = table.unpack(ROOMS[number])
    panel:open(part)
end

function HallPanel:play()
    -- Pressed again while the guided match loads.
    if Guide.isRunning then return end
    LuaCallCS.dispatchEventToCs("requestSDK", "matchBtnClick")
    if Guide.isDue() then Guide.start() else MyTable.play() end
end

function HallPanel:appear(node)
    -- Only now, so that nothing lies between the two.
    LoginPanel:vanish()
    ResultPanel:close()
    Panel.appear(self, node)
end

function HallPanel:onClose()
    self.hero:remove()
end

function HallPanel:show(widgets)
    self.hero:show()
    self:showNews(widgets)
    if not User.info then return end
    -- Only now it is known whose way it counts for.
    LuaCallCS.dispatchEventToCs("requestSDK", "goGameMainView")
    self:showUser(widgets.userInfo)
    self:showTable(widgets)
end

-- Another room has taken the whole screen: nothing here needs to be drawn until it goes.
function HallPanel:sleep(room)
    self.drowsy = Tweens.After(room, ROOM_SECONDS, function() self.node:SetActive(false) end)
end

-- The room may be left before it has quite appeared.
function HallPanel:wake()
    self.drowsy:Kill()
    if self.node then self.node:SetActive(true) end
end

function HallPanel:showNews(widgets)
    widgets.btnAnnounce:Child("content/icon/new"):SetActive(AnnouncerPanel.hasNews())
end

function HallPanel:showUser(node)
    local user, info = node:Get(PanelBindle), User.info
    local league, next = Leagues.of(info.duanExp)
    user.txtName.Content = info.userName
    user.levelText.Content = Leagues.nameOf(league)
    Pictures.show(user.honorIcon:Get(Image), league.icon)
    Pictures.showHead(user.userIcon, info.headIcon)

    local gained, needed = info.duanExp - league.exp, next and next.exp - league.exp
    node:Child("exp"):Get(Slider).Value = needed and gained / needed or 1
    node:Child("count"):Get(TextMulti).Content = needed and gained .. "/" .. needed or tostring(gained)
end

function HallPanel:showTable(widgets)
    self.seats:show()
    self.people:show()
    -- Who leads the table may leave it too, rather than wait for somebody's match to end.
    local mayLeave = MyTable.isGuest() or MyTable.isWaiting()
    widgets.btnMatch:SetActive(not mayLeave and not MyTable.isSeeking)
    widgets.Object:Child("match glow"):SetActive(widgets.btnMatch.IsActive and Guide.isOver())
    widgets.btnCancel:SetActive(MyTable.isSeeking)
    widgets.inviteCancel:SetActive(mayLeave)
end
