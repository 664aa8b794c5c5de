-- The ranking and the player's last matches, two tabs of one window. It is opened with the name of a tab.
RecordPanel = Panel.new("ui/RecordPanel")

local TABS = { "ranking", "matches" }
-- Those who stand on the stage, and how many more are listed.
local PODIUM, LISTED = 3, 9
local BY_EXPERIENCE = 0
local TAB = Colour.Parse("F0DCB8")

-- Where the heroes of the first three have their feet on the stage, and how they turn.
local stands = {
    { place = Vector3(0, 1, -0.45), turn = 167 },
    { place = Vector3(-1.53, 0.62, -0.75), turn = 163 },
    { place = Vector3(1.53, 0.4, -0.75), turn = 173 },
}
local SCALE = 1.55

function RecordPanel:onOpen(widgets)
    HallPanel:sleep(self.node)
    self.window = widgets.Object:Child("window")
    self.tab = self.data or TABS[1]
    for _, tab in ipairs(TABS) do self:onClick(self.window:Child("tabs/" .. tab), self.choose, tab) end
    self:onClick(widgets.btnReturn, self.close)

    self.figures = {}
    for _, stand in ipairs(stands) do
        table.insert(self.figures, HeroFigure.new(widgets.Object:Child("figures"), { scale = SCALE, place = stand.place, turn = stand.turn }))
    end
    Link.ask("Rank/onGetRankData", { startPos = 1, endPos = PODIUM + LISTED, rankType = BY_EXPERIENCE }, self, self.onRanking)
end

function RecordPanel:onClose()
    HallPanel:wake()
    for _, figure in ipairs(self.figures) do figure:remove() end
    self.ranking, self.rows = nil, nil
end

function RecordPanel:choose(tab)
    self.tab = tab
    self:showTabs()
end

function RecordPanel:onRanking(ranking)
    self.ranking = ranking
    if self.widgets then self:show(self.widgets) end
end

function RecordPanel:show(widgets)
    for _, row in ipairs(self.rows or {}) do row:Destroy() end
    self.rows = {}
    self:showTabs()
    self:showMatches(self.window:Child("matches"):Get(PanelBindle))
    if self.ranking then self:showRanking(widgets, self.ranking) end
end

function RecordPanel:showTabs()
    for _, tab in ipairs(TABS) do
        local button, isChosen = self.window:Child("tabs/" .. tab), tab == self.tab
        self.window:Child(tab):SetActive(isChosen)
        button:Get(GameButton).select = isChosen
        for _, part in ipairs { "icon", "label" } do
            button:Child("content/" .. part):Get(Graphic).Colour = isChosen and Colours.DARK_WOOD or TAB
        end
    end
end

-- ---- The ranking ----

function RecordPanel:showRanking(widgets, ranking)
    local users = ranking.users
    for place, figure in ipairs(self.figures) do
        local user, name = users[place], widgets.Object:Child("names/" .. place)
        name:SetActive(user ~= nil)
        if user then
            figure:show(Heroes.find(user.HeadIcon), PODIUM + 1 - place)
            name:Child("name"):Get(TextMulti).Content = user.name
            name:Child("exp"):Get(TextMulti).Content = tostring(user.score - Leagues.of(user.score).exp)
        end
    end

    for place = PODIUM + 1, #users do
        -- The player closes the list when it ends above.
        local isLast = place == PODIUM + LISTED
        self:addUser(isLast and ranking.selfRank > place and self:me() or users[place])
    end

    local exp = GetConfData("MatchRules").rankExperience
    widgets.noneData:SetActive(#users == 0)
    widgets.obj_myscore:Get(TextMulti).Content = Texts.of("ranking_hint", exp[1], -exp[#exp])
end

function RecordPanel:me()
    local info = User.info
    return { rank = self.ranking.selfRank, uid = info.uid, name = info.userName, HeadIcon = info.headIcon, score = info.duanExp }
end

function RecordPanel:addUser(user)
    local row = self:addRow(self.window:Child("ranking/rows"), user.rank)
    local widgets, isMe, league = row:Get(PanelBindle), User.isMe(user.uid), Leagues.of(user.score)
    widgets.imgSelf:SetActive(isMe)
    widgets.rankText.Content, widgets.userName.Content = tostring(user.rank), user.name
    widgets.dabLabel.Content, widgets.txtScore.Content = Leagues.nameOf(league), tostring(user.score - league.exp)
    widgets.rankText.Colour, widgets.dabLabel.Colour = isMe and Colours.CREAM or Colours.PALE_INK, isMe and Colours.CREAM or Colours.PALE_INK
    widgets.userName.Colour, widgets.txtScore.Colour = isMe and Colours.CREAM or Colours.INK, isMe and Colours.CREAM or Colours.INK
    Pictures.showHead(widgets.userIcon, user.HeadIcon)
    Pictures.show(widgets.danIcon, league.icon)
end

-- ---- The last matches ----

function RecordPanel:showMatches(widgets)
    widgets.tipsNone:SetActive(#User.matches == 0)
    for number, match in ipairs(User.matches) do self:addMatch(widgets.content, number, match) end
end

function RecordPanel:addMatch(list, number, match)
    local row = self:addRow(list, number)
    local widgets, gain = row:Get(PanelBindle), match.gainDanExp
    for place = 1, 3 do row:Child("place/" .. place):SetActive(place == match.rank) end
    widgets.txtRank.Content = tostring(match.rank)
    widgets.txtRank.Colour = match.rank <= 3 and Colours.DARK_WOOD or Colours.PALE_INK
    widgets.txtType.Content, widgets.txtTime.Content = Texts.of("matches_table", match.modelID), Texts.time(match.startTime)
    widgets.txtHonor.Content = Texts.gain(gain)
    widgets.txtHonor.Colour = Colours.ofGain(gain)

    local example = widgets.groupInfo:Child("hero")
    for _, hero in ipairs(match.roleList) do
        local portrait = example:Copy(widgets.groupInfo)
        portrait:Child("ring"):Get(Image).Colour = Colours.STARS[hero.start]
        Pictures.showHead(portrait, hero.roleId)
        portrait:SetActive(true)
    end
end

-- Every second row lies on a darker stripe.
function RecordPanel:addRow(list, number)
    local row = list:Child("row"):Copy(list)
    row:Child("stripe"):SetActive(number % 2 == 0)
    row:SetActive(true)
    table.insert(self.rows, row)
    return row
end
