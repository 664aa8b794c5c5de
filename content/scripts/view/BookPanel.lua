-- The book of heroes. Pressing a race or a job greys all others; again frees them.
BookPanel = Panel.new("ui/BookPanel")

local STAND, TILE = "models/stand", "pictures/tile-"
local QUALITIES = #GetConfData("MatchRules").copies
local FIRST_STAR, STARS = 2, 3
local ROW, COLUMN = 84, 69
local GREYED = 0.3

-- The keys of all races or jobs, in the order of their ids.
local function inOrder(kinds)
    local keys = {}
    for key in pairs(kinds) do table.insert(keys, key) end
    table.sort(keys, function(a, b) return kinds[a].id < kinds[b].id end)
    return keys
end

local function placeOf(key, list)
    for place, other in ipairs(list) do
        if other == key then return place end
    end
end

-- All that the book shows of the heroes at once.
function BookPanel.pictures()
    local pictures = {}
    for quality = 1, QUALITIES do table.insert(pictures, TILE .. quality) end
    for _, hero in ipairs(Heroes.all()) do table.insert(pictures, Pictures.bustOf(hero)) end
    return pictures
end

function BookPanel:onOpen(widgets)
    HallPanel:sleep(self.node)
    self.races, self.jobs = inOrder(Heroes.kinds().races), inOrder(Heroes.kinds().jobs)
    self.book, self.page = widgets.Object:Child("book"), widgets.Object:Child("hero")
    self.figure = HeroFigure.new(widgets.Object:Child("figure"), { pedestal = STAND })
    self.star, self.kind, self.tiles = FIRST_STAR, nil, {}

    for _, race in ipairs(self.races) do self:addKind(widgets.raceListRoot, widgets.raceItemPrefab, "race", race) end
    for _, job in ipairs(self.jobs) do self:addKind(widgets.jobListRoot, widgets.jobItemPrefab, "job", job) end
    for _, race in ipairs(self.races) do
        for _, job in ipairs(self.jobs) do self:addHero(Heroes.of(race, job)) end
    end
    for star = 1, STARS do self:onClick(self.page:Child("stars/" .. star), self.chooseStar, star) end
    self:onClick(self.page:Child("close"), self.close)
    self.hero = Heroes.find(User.info.headIcon)
end

function BookPanel:onClose()
    HallPanel:wake()
    self.figure:remove()
end

function BookPanel:addKind(list, example, part, key)
    local button = example:Copy(list)
    Pictures.show(button:Get(Image), "pictures/" .. part .. "-" .. key)
    self:onClick(button, self.chooseKind, key)
    button:SetActive(true)
end

function BookPanel:addHero(hero)
    local example = self.book:Child("heroes/hero")
    local tile = example:Copy(example.Parent)
    Pictures.show(tile:Child("tile"):Get(Image), TILE .. hero.quality)
    Pictures.show(tile:Child("tile/window/bust"):Get(Image), Pictures.bustOf(hero))
    self:onClick(tile, self.choose, hero)
    tile:SetActive(true)
    self.tiles[hero] = tile
end

function BookPanel:chooseKind(key)
    self.kind = self.kind ~= key and key or nil
    self:showHeroes()
end

function BookPanel:choose(hero)
    self.hero = hero
    self:show()
end

function BookPanel:chooseStar(star)
    self.star = star
    self:show()
end

function BookPanel:show()
    self:showHeroes()
    self:showPage()
    self.figure:show(self.hero, self.star)
end

function BookPanel:showHeroes()
    local chosen = self.hero
    for hero, tile in pairs(self.tiles) do
        local isKin = hero.race == chosen.race or hero.job == chosen.job
        local name = tile:Child("name"):Get(TextMulti)
        name.Content = Texts.of("hero_" .. hero.id)
        name.Colour = hero == chosen and Colours.BLUE_INK or isKin and Colours.INK or Colours.PALE_INK
        tile:Child("chosen"):SetActive(hero == chosen)
        tile:Get(CanvasGroup).Alpha = (not self.kind or hero.race == self.kind or hero.job == self.kind) and 1 or GREYED
    end

    -- The row and the column of the chosen hero.
    local row, column = self.book:Child("row").Rect, self.book:Child("column").Rect
    self.rowTop = self.rowTop or row.AnchoredPosition.Y
    self.columnLeft = self.columnLeft or column.AnchoredPosition.X
    row.AnchoredPosition = Vector2(row.AnchoredPosition.X, self.rowTop - (placeOf(chosen.race, self.races) - 1) * ROW)
    column.AnchoredPosition = Vector2(self.columnLeft + (placeOf(chosen.job, self.jobs) - 1) * COLUMN, column.AnchoredPosition.Y)
end

function BookPanel:showPage()
    local page, hero, kinds = self.page:Get(PanelBindle), self.hero, Heroes.kinds()
    local level = GetConfData("RoleLevelDataConf")[hero.id][self.star]
    page.nameText.Content = Texts.of("hero_" .. hero.id)
    page.desText.Content = Texts.of("place_" .. kinds.jobs[hero.job].place)
    page.hpText.Content, page.attackText.Content = tostring(level.maxHp), tostring(level.atk)
    page.skillNameText.Content, page.skillDesText.Content = Heroes.skillTexts(hero)
    self.page:Child("price"):Get(TextMulti).Content = tostring(hero.quality)
    for star = 1, STARS do Choice.show(self.page:Child("stars/" .. star), star == self.star) end
    self:showKind("race", hero.race, kinds.races[hero.race])
    self:showKind("job", hero.job, kinds.jobs[hero.job])
end

-- part: "race" or "job"
function BookPanel:showKind(part, key, kind)
    Pictures.show(self.page:Child(part):Get(Image), "pictures/" .. part .. "-" .. key)
    self.page:Child(part .. " name"):Get(TextMulti).Content = Texts.of(part .. "_" .. key)

    local fetter, row = self.page:Child(part .. " fetter"), GetConfData("GroupBuffConf")[kind.id]
    Pictures.show(fetter:Child("kind"):Get(Image), "pictures/" .. part .. "-" .. key)
    fetter:Child("text"):Get(TextMulti).Content = Texts.of("fetter_gain_" .. kind.id)
    for level, percent in ipairs(kind.fetter.percents) do
        fetter:Child("levels/" .. level .. "/text"):Get(TextMulti).Content = Texts.of("book_level", row.upStarNumNeed[level], percent)
    end
end
