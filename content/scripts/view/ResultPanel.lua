-- The end of a match: the player's place, what it did for the rank, and all who played. It is opened with the server's result.
ResultPanel = Panel.new("ui/ResultPanel")
ResultPanel.isAlone = true

local PEDESTAL, STARS = "models/pedestal", 3
-- The upper half of the table has won something.
local GOOD = 4
-- As many heroes as a row has room for.
local MOST_HEROES = 9
-- The first places have colours of their own: those of stars.
local MEDALS = #Colours.STARS

local POP_SECONDS, POP_SIZE = 0.28, 1.6
local ROW_DELAY, ROW_SECONDS = 0.05, 0.2
local GAIN_DELAY, GAIN_SECONDS = 0.5, 0.9

function ResultPanel:needs()
    return { PEDESTAL, HeroFigure.modelOf(Heroes.find(User.info.headIcon)) }
end

function ResultPanel:onOpen(widgets, result)
    self.figure = HeroFigure.new(widgets.Object:Child("figure"), { pedestal = PEDESTAL })
    self.figure:show(Heroes.find(User.info.headIcon), STARS)
    self:onClick(widgets.Object:Child("hall"), Match.leave)
    self:onClick(widgets.Object:Child("again"), function() MyTable.playOn(Match.leave) end)

    Sound.play(result.rank <= GOOD and "win" or "lose")
    local place = widgets.rankText.Transform
    place.LocalScale = Vector3(POP_SIZE, POP_SIZE, 1)
    Tweens.Scale(place, Vector3(1, 1, 1), POP_SECONDS)
    if result.rank <= GOOD then PaperBits.rain(widgets.Object:Child("paper")) end
    self.isNew = true
end

function ResultPanel:onClose()
    self.figure:remove()
    self.rows = nil
end

-- The match is over: without its result the player would never leave it.
function ResultPanel:onFailed()
    Match.leave()
end

function ResultPanel:show(widgets)
    local result = self.data
    widgets.rankText.Content = Texts.of("result_place_" .. result.rank)
    widgets.rankText.Colour = Colours.STARS[MEDALS + 1 - result.rank] or Colours.CREAM
    widgets.Object:Child("window/plaque/title"):Get(TextMulti).Content = Texts.of("matches_table", Match.table)

    for _, row in ipairs(self.rows or {}) do row:Destroy() end
    self.rows = {}
    self:addPlaying(widgets.awardRoot)
    for _, player in ipairs(result.resultList) do
        if User.isMe(player.uid) then self:showLeague(widgets, player.danExp, player.gainDanExp) end
        self:addPlayer(widgets.awardRoot, player)
    end
    self.isNew = false
end

function ResultPanel:showLeague(widgets, exp, gain)
    local league, next = Leagues.of(exp)
    local reached, needed = exp - league.exp, next and next.exp - league.exp
    Pictures.show(widgets.danIconObj:Get(Image), league.icon)
    widgets.duanNameText.Content = Leagues.nameOf(league)
    local bar, gained, before = widgets.duanSlider, widgets.Object:Child("window/gained"):Get(Slider), math.max(reached - gain, 0)
    local function show(count)
        count = math.floor(count + 0.5)
        widgets.duanPercentText.Content = needed and count .. "/" .. needed or tostring(count)
        gained.Value = needed and count / needed or 1
    end
    bar.Value = needed and math.min(before, reached) / needed or 1
    if self.isNew then
        show(before)
        Tweens.Value(self.node, before, reached, GAIN_SECONDS, show):SetDelay(GAIN_DELAY)
    else
        show(reached)
    end
    widgets.duanAddText.Content = Texts.gain(gain)
    widgets.duanAddText.Colour = Colours.ofGain(gain)
end

-- The match goes on for those who have no place yet, the healthiest first.
function ResultPanel:addPlaying(list)
    local hasPlace, users, playing = {}, LuaCallCS.GetFightUserDataList(), {}
    for _, player in ipairs(self.data.resultList) do hasPlace[player.uid] = true end
    for number = 1, #users do
        if not hasPlace[users[number].uid] then table.insert(playing, users[number]) end
    end
    table.sort(playing, function(a, b) return a.hp > b.hp end)

    for _, user in ipairs(playing) do
        local row = self:addRow(list, user)
        row:Child("playing"):SetActive(true)
        row:Child("playing/health"):Get(TextMulti).Content = tostring(user.hp)
    end
end

function ResultPanel:addPlayer(list, player)
    local row, isMe = self:addRow(list, LuaCallCS.GetFightUserDataByUId(player.uid)), User.isMe(player.uid)
    row:Child("me"):SetActive(isMe)
    for place = 1, MEDALS do row:Child("place/" .. place):SetActive(place == player.rank) end
    local number = row:Child("place/number"):Get(TextMulti)
    number.Content = tostring(player.rank)
    number.Colour = player.rank <= MEDALS and Colours.DARK_WOOD or isMe and Colours.CREAM or Colours.PALE_INK
    row:Child("name"):Get(TextMulti).Colour = isMe and Colours.CREAM or Colours.INK
    self:addTeam(row:Child("team"), LuaCallCS.GetCopyUserData(player.uid))
end

function ResultPanel:addRow(list, user)
    local row = list:Child("player"):Copy(list)
    table.insert(self.rows, row)
    row:Child("stripe"):SetActive(#self.rows % 2 == 1)
    row:Child("name"):Get(TextMulti).Content = user.name
    Pictures.showHead(row:Child("portrait"), user.headIcon)
    row:SetActive(true)
    if self.isNew then Motion.fadeIn(row, ROW_SECONDS):SetDelay(ROW_DELAY * #self.rows) end
    return row
end

function ResultPanel:addTeam(list, board)
    if not board then return end
    local count = 0
    for _, hero in pairs(board:getFightRoleDatas()) do
        count = count + 1
        if count > MOST_HEROES then return end
        local portrait = list:Child("hero"):Copy(list)
        portrait:Child("ring"):Get(Image).Colour = Colours.STARS[hero.level]
        Pictures.showHead(portrait, hero.configId)
        portrait:SetActive(true)
    end
end
