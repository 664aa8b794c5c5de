-- What heroes of one race or job give each other at each level, and which of them the player has.
FetterSheet = Panel.new("ui/FetterSheet")

local REACHED, MISSING = Colour.Parse("2F7D57"), Colour.Parse("B98F5640")
local ON_BOARD, ON_BENCH, NOWHERE = Colour.Parse("58B552"), Colours.BRASS_RING, 0.35

Events.add("matchBegan", FetterSheet, function() Load.ahead { FetterSheet.template } end)
Events.add("matchLeft", FetterSheet, FetterSheet.close)
Events.add("roundMessageChangedNotify", FetterSheet, FetterSheet.close)

function FetterSheet:onOpen(widgets)
    self.heroes = {}
    self:onClick(self.node:Child("close"), self.close)
    self:onEvent("ClickNotContainGameTipsItem", self.close)
    self:onEvent("fettersChanged", function() self:show(widgets) end)
    self:onEvent("storeChanged", function() self:show(widgets) end)
    Events.raise("fetterChosen", self.data)
end

function FetterSheet:onClose()
    Events.raise("fetterChosen", nil)
end

-- Opened with the id of a race or job.
function FetterSheet:show(widgets)
    local id, window = self.data, self.node:Child("window")
    local conf, part, fetter = GetConfData("GroupBuffConf")[id], Fetters.partOf(id), Fetters.mine(id)
    Pictures.show(widgets.fetterIcon, "pictures/" .. part .. "-" .. conf.icon)
    widgets.fetterName.Content, widgets.desc.Content = Texts.of(part .. "_" .. conf.icon), Texts.of("fetter_gain_" .. id)
    window:Child("head/count"):Get(RichText).Content = Fetters.countText(fetter, 14, Colours.PALE_INK)
    for level, percent in ipairs(conf.percents) do
        self:showLevel(window:Child("levels/" .. level), conf.upStarNumNeed[level], percent, level == fetter.level)
    end
    self:showHeroes(part, conf.icon)
end

function FetterSheet:showLevel(node, count, percent, isReached)
    local heroes, gain = node:Child("heroes"):Get(TextMulti), node:Child("gain"):Get(TextMulti)
    heroes.Content, gain.Content = tostring(count), "+" .. percent .. "%"
    heroes.Colour, gain.Colour = isReached and Colours.CREAM or Colours.PALE_INK, isReached and Colours.CREAM or Colours.INK
    node:Get(Image).Colour = isReached and REACHED or MISSING
end

function FetterSheet:showHeroes(part, key)
    for _, node in ipairs(self.heroes) do node:Destroy() end
    self.heroes = {}
    local places = self.placesOfHeroes()
    for _, hero in ipairs(Heroes.all()) do
        if hero[part] == key then table.insert(self.heroes, self:addHero(hero, places[hero.id])) end
    end
end

function FetterSheet:addHero(hero, ring)
    local example = self.widgets.roleList:Child("hero")
    local node = example:Copy(example.Parent)
    Pictures.showHead(node, hero.id)
    node:Child("ring"):Get(Image).Colour = ring or ON_BENCH
    node:Get(CanvasGroup).Alpha = ring and 1 or NOWHERE
    node:SetActive(true)
    return node
end

-- The colours for the heroes that the player has. One that stands on both counts as on the board.
function FetterSheet.placesOfHeroes()
    local board, places = LuaCallCS.GetCopyUserData(User.info.uid), {}
    for _, role in pairs(board and board:getMyRoleDatas() or {}) do
        places[role.configId] = not role.inWait and ON_BOARD or places[role.configId] or ON_BENCH
    end
    return places
end
