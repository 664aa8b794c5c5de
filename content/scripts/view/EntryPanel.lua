-- The players come to the table while the match loads. The program's own part of the panel reports how far this client is,
-- and ends it.
EntryPanel = Panel.new("ui/EntryPanel")
EntryPanel.record = LoaderCopyPanelBindle
EntryPanel.isAlone = true

-- More than 99 percent nobody is said to have loaded before all are there.
local SEATS, FULL = GetConfData("MatchRules").players, 99
-- Where the figures stand on the bench; the outer ones turn a little to the middle.
local FRONT, FLOOR, SCALE, TURN_EACH = -5.02, -0.06, 1.16, 3.4
-- Of a figure's model.
local HEIGHT = 1.7
-- The paint follows what has loaded.
local PAINT_SECONDS = 0.2

-- Who sits at most tables, so that the next match begins at once.
function EntryPanel.loadAhead()
    local wanted = { EntryPanel.template }
    for _, person in ipairs(GetConfData("MatchRules").computers) do
        table.insert(wanted, HeroFigure.modelOf(Heroes.find(person.icon)))
    end
    Load.ahead(wanted)
end

function EntryPanel:needs()
    local needs = {}
    for _, user in pairs(LuaCallCS.GetFightUserDataList()) do
        table.insert(needs, HeroFigure.modelOf(Heroes.find(user.headIcon)))
    end
    return needs
end

function EntryPanel:onOpen(widgets)
    self.places = {}
    local seat = 0
    for _, user in pairs(self:inOrder()) do
        self:seat(user, seat, widgets)
        seat = seat + 1
    end
    for empty = seat, SEATS - 1 do widgets.playerRootObject.Object:Child("MatchPlayer" .. empty):SetActive(false) end
    self:onEvent("playerLoadingUpdate", self.onProgress)
    self:onEvent("playerLoadingUpdateMax", self.onAllThere)
    self:onEvent("enterFightScene", self.close)
    widgets.Object:Get(LoaderCopyPanel):show()
end

-- Also while the panel is on its way.
Events.add("matchLeft", EntryPanel, EntryPanel.close)

function EntryPanel:onClose()
    for _, place in pairs(self.places) do place.figure:remove() end
end

function EntryPanel:show(widgets)
    widgets.Object:Child("title/text"):Get(TextMulti).Content = Texts.of("entry_title", MyTable.number, Texts.of("table_" .. MyTable.number))
end

-- By their seats at the table; the program sorts them by health.
function EntryPanel:inOrder()
    local users = {}
    for _, user in pairs(LuaCallCS.GetFightUserDataList()) do table.insert(users, user) end
    table.sort(users, function(a, b) return a.order < b.order end)
    return users
end

function EntryPanel:seat(user, number, widgets)
    local tag, fromMiddle = widgets.playerRootObject.Object:Child("MatchPlayer" .. number), number - (SEATS - 1) / 2
    tag:Child("name"):Get(TextMulti).Content = user.name
    tag:Child("own"):SetActive(User.isMe(user.uid))
    local figure = HeroFigure.new(widgets.Object:Child("figures"), {
        place = Vector3(fromMiddle, FLOOR, FRONT), scale = SCALE, turn = 180 + fromMiddle * TURN_EACH,
    })
    self.places[user.uid] = { tag = tag, figure = figure, painted = 0 }
    figure:show(Heroes.find(user.headIcon), 3)
    self:paint(self.places[user.uid], 0)
end

-- progress: from 0 to 100
function EntryPanel:onLoaded(uid, progress)
    local place = self.places[uid]
    if not place or place.wanted == progress then return end
    if place.painting then place.painting:Kill() end
    place.wanted = progress
    place.painting = Tweens.Value(self.node, place.painted, progress, PAINT_SECONDS, function(painted) self:paint(place, painted) end)
end

function EntryPanel:paint(place, progress)
    local isHere = progress >= FULL
    place.painted = progress
    place.tag:Child("bar"):SetActive(not isHere)
    place.tag:Child("here"):SetActive(isHere)
    place.tag:Child("bar"):Get(Slider).Value = progress / FULL
    place.figure:paintTo(isHere and math.huge or progress / FULL * HEIGHT)
end

function EntryPanel:onProgress(players)
    for _, player in pairs(players) do self:onLoaded(player[1], player[2]) end
end

function EntryPanel:onAllThere()
    for uid in pairs(self.places) do self:onLoaded(uid, FULL) end
end
