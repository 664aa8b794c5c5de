-- What the player sees of the guided match besides the board. GuideSteps says what comes when.
--
-- A place is a table: { hero = id }, { cell = number } or { thing = node of the panel }.
GuidePanel = Panel.new("ui/GuidePanel")

local FADE_SECONDS, SPEECH_SECONDS = 0.25, 0.22
local FLY_SECONDS, GLIDE_SECONDS = 0.45, 0.2
-- Of the figures, in the world; and how far the speech stays from the head and the edges of the screen.
local BODY, HEAD = 1.4, 3.1
local BESIDE, ABOVE, EDGE, PLAQUE = 50, 78, 18, 74
-- Around the text of the speech; and the width of the tip that leads to the head.
local MARGIN, TIP_WIDTH = Vector2(48, 36), 34
-- How near a sword has to be to the hero who shall take it.
local REACH = 60
-- The lights around a hero and a cell; a thing's is so much larger than itself.
local HERO_LIGHT, CELL_LIGHT, AROUND = Vector2(208, 224), Vector2(190, 150), 1.5
local STUDS = { "placed", "fought", "equipped", "star", "won" }
local PAPER = "effect/guide_paper"
local PAPER_PLACE, PAPER_SECONDS = Vector3(0, 8, 0), 4
local TURN_SECONDS = 3

local cells

Events.add("matchLeft", GuidePanel, GuidePanel.close)

function GuidePanel:needs()
    return { GuideSkipPanel.template, PAPER }
end

function GuidePanel:onOpen(widgets)
    Panel.closeOthers(self)
    self.hand, self.learnt = GuideHand.new(self, widgets), 0
    self.dark, self.lights, self.text, self.cardPlace = widgets.Object:Child("dark"), nil, nil, nil
    self.bag, self.card, self.sword = widgets.Object:Child("bag"), widgets.Object:Child("card"), widgets.Object:Child("sword")
    self:onClick(widgets.guideOut, function() GuideSkipPanel:open() end)
    self:onClick(widgets.Object:Child("settings"), function() SettingsPanel:open() end)
    self:onClick(self.sword, function() GuideSteps.hear("sword") end)
    self:onClick(self.card, function() GuideSteps.hear("card") end)
    self:onClick(widgets.tipCancelBtn, Guide.leave)
    self:onClick(widgets.tipOkBtn, function()
        Guide.leave()
        MyTable.play()
    end)
    self:handlePiece(self.bag:Child("piece"))
    self:showStuds()
end

function GuidePanel:show()
    -- Another language needs another width.
    if self.text then self:say(self.text) end
end

-- Once a frame: all that belongs to a figure or cell follows it.
function GuidePanel:step(seconds)
    if not self.widgets then return end
    self:followLights()
    self:followSpeech()
    self.hand:step(seconds)
end

-- ---- Places ----

-- In the world.
function GuidePanel.cellPlace(number)
    if not cells then
        cells = {}
        for x, z in GetConfData("BoardPlaces").board:gmatch("([^,;]+),([^,;]+)") do table.insert(cells, Vector3(tonumber(x), 0, tonumber(z))) end
    end
    return cells[number + 1]
end

-- Where something of the world is seen on the panel, from its middle.
function GuidePanel:toPanel(place)
    return self.node.Transform:ToLocalPoint(BindlerCommon.instance:toInterface(place))
end

-- A hero's is at a height of the figure.
function GuidePanel:placeOf(place, height)
    if place.cell then return self:toPanel(GuidePanel.cellPlace(place.cell)) end
    if place.thing then
        local corners = self.widgets.Object:Child(place.thing).Rect:GetWorldCorners()
        local low, high = corners[1], corners[3]
        return self.node.Transform:ToLocalPoint(Vector3((low.X + high.X) / 2, (low.Y + high.Y) / 2, low.Z))
    end
    local transform = GuideFigures.find(place.hero)
    if not transform then return Vector2(0, 0) end
    local at = transform.Position
    return self:toPanel(Vector3(at.X, at.Y + (height or BODY), at.Z))
end

-- ---- Light ----

-- Leaves only these places in light; nil brings all light back.
function GuidePanel:light(places)
    local group = self.dark:Get(CanvasGroup)
    if places then self.lights = places end
    Tweens.KillAllOf(self.dark)
    Tweens.Value(self.dark, group.Alpha, places and 1 or 0, FADE_SECONDS, function(alpha) group.Alpha = alpha end)
end

function GuidePanel:followLights()
    for number = 1, 2 do
        local light, place = self.dark:Child(tostring(number)), self.lights and self.lights[number]
        light:SetActive(place ~= nil)
        if place then
            local at = self:placeOf(place)
            light.Rect.AnchoredPosition = Vector2(at.X, at.Y)
            light.Rect.Size = self:lightOf(place)
        end
    end
end

function GuidePanel:lightOf(place)
    local times = place.size or 1
    if place.cell then return CELL_LIGHT end
    if place.hero then return Vector2(HERO_LIGHT.X * times, HERO_LIGHT.Y * times) end
    local size = self.widgets.Object:Child(place.thing).Rect.Size
    return Vector2(size.X * AROUND, size.Y * AROUND)
end

-- ---- Speech ----

-- Rowan says something; nil lets him be silent.
function GuidePanel:say(text)
    local widgets = self.widgets
    local speech = widgets.tipRoot
    for _, name in ipairs { "speech", "name", "tip" } do widgets.Object:Child(name):SetActive(text ~= nil) end
    self.text = text
    if not text then return end

    local label = speech:Child("text"):Get(TextMulti)
    label.Content = Texts.of(text)
    local size = label.PreferredSize
    speech.Rect.Size = Vector2(size.X + MARGIN.X, size.Y + MARGIN.Y)
    speech.Transform.LocalScale = Vector3(0.9, 0.9, 1)
    Tweens.KillAllOf(speech.Transform)
    Tweens.Scale(speech.Transform, Vector3(1, 1, 1), SPEECH_SECONDS)
    self:followSpeech()
end

-- Beside his head, to the left and above, as far as the screen allows.
function GuidePanel:followSpeech()
    if not self.text then return end
    local widgets, speech = self.widgets, self.widgets.tipRoot.Rect
    local head, size, screen = self:placeOf({ hero = GuideServer.ROWAN }, HEAD), speech.Size, self.node.Rect.Size
    local left = math.max(head.X - BESIDE - size.X, EDGE - screen.X / 2)
    local low = math.min(head.Y + ABOVE, screen.Y / 2 - PLAQUE - size.Y)
    speech.AnchoredPosition = Vector2(left + size.X / 2, low + size.Y / 2)
    widgets.Object:Child("name").Rect.AnchoredPosition = Vector2(left + 54, low + size.Y + 2)

    -- From the sheet's lower edge to the head.
    local tip, foot = widgets.Object:Child("tip"), Vector2(math.max(left + 40, math.min(head.X, left + size.X - 40)), low + 4)
    local x, y = head.X - foot.X, head.Y - foot.Y
    tip.Rect.AnchoredPosition, tip.Rect.Size = foot, Vector2(TIP_WIDTH, math.sqrt(x * x + y * y))
    tip.Transform.LocalEulerAngles = Vector3(0, 0, math.deg(math.atan(-x, y)))
end

function GuidePanel:showWay(way)
    self.hand:show(way)
end

-- ---- What was learnt ----

function GuidePanel:learn(what)
    for number, name in ipairs(STUDS) do
        if name == what then self.learnt = number end
    end
    self:showStuds()
end

function GuidePanel:showStuds()
    for number in ipairs(STUDS) do
        local stud, isNext = self.widgets.Object:Child("plaque/studs/" .. number), number == self.learnt + 1
        stud:Child("done"):SetActive(number <= self.learnt)
        stud:Child("glow"):SetActive(isNext)
        stud:Child("ring"):SetActive(isNext)
    end
end

-- ---- The sword ----

-- On its cell, slowly turning.
function GuidePanel:showSword()
    local at, picture = self:placeOf { cell = GuideServer.swordCell }, self.sword:Child("picture").Transform
    self.sword.Rect.AnchoredPosition = Vector2(at.X, at.Y + 20)
    self.sword:SetActive(true)
    Tweens.Value(picture, 0, 2 * math.pi, TURN_SECONDS, function(angle) picture.LocalScale = Vector3(math.cos(angle), 1, 1) end)
        :SetEase(Ease.Linear):SetLoops(-1)
end

-- It flies into the bag.
function GuidePanel:takeSword()
    self.bag:SetActive(true)
    local at = self:placeOf { thing = "bag/slot" }
    Tweens.AnchoredMove(self.sword.Rect, Vector2(at.X, at.Y), FLY_SECONDS):OnComplete(function()
        self.sword:SetActive(false)
        self.bag:Child("piece"):SetActive(true)
    end)
end

-- The player drags it to Rowan, or clicks on it and then on him.
function GuidePanel:handlePiece(piece)
    local listener, home, isChosen, isDragged = UIEventListener.Get(piece), piece.Rect.AnchoredPosition, false, false
    local function choose(isNow)
        isChosen = isNow
        piece:Child("chosen"):SetActive(isNow)
    end

    -- The end of a drag is a click too.
    listener.onDown = function() isDragged = false end
    listener.onDrag = function() isDragged = true end
    listener.onClick = function() choose(not isDragged and not isChosen) end
    listener.onEndDrag = function()
        local sword, rowan = self:placeOf { thing = "bag/piece" }, self:placeOf { hero = GuideServer.ROWAN }
        if Vector2.Distance(Vector2(sword.X, sword.Y), Vector2(rowan.X, rowan.Y)) <= REACH then return GuideSteps.hear("worn") end
        Tweens.AnchoredMove(piece.Rect, home, GLIDE_SECONDS)
        GuideSteps.hear("missed")
    end
    self:onEvent("giveServerId2Lua", function(_, hero)
        -- The press was for the sword, or for nothing; it begins no move.
        LuaCallCS.dispatchEventToCs("putRoleDown")
        if isChosen and hero.serverId == GuideServer.ROWAN then GuideSteps.hear("worn") end
    end)
end

function GuidePanel:giveSword()
    self.bag:SetActive(false)
end

-- ---- Cards ----

function GuidePanel:deal()
    local rect = self.card.Rect
    self.cardPlace = self.cardPlace or rect.AnchoredPosition
    rect.AnchoredPosition = Vector2(self.cardPlace.X, self.cardPlace.Y + 260)
    self.card.Transform.LocalScale = Vector3(1, 1, 1)
    self.card:SetActive(true)
    Tweens.AnchoredMove(rect, self.cardPlace, FLY_SECONDS)
end

function GuidePanel:giveCard()
    Tweens.Scale(self.card.Transform, Vector3(0, 0, 1), FADE_SECONDS):OnComplete(function() self.card:SetActive(false) end)
end

-- ---- The end ----

function GuidePanel:celebrate()
    local paper = LuaCallCS.getAssetsById(PAPER):Create(nil)
    paper.Transform.Position = PAPER_PLACE
    Tweens.After(paper, PAPER_SECONDS, function() paper:Destroy() end)
end

-- A coin falls beside Rowan, and below him the player chooses.
function GuidePanel:offerNext()
    local at, coin, choice = self:placeOf({ hero = GuideServer.ROWAN }, 0), self.widgets.Object:Child("coin"), self.widgets.Object:Child("end")
    coin:SetActive(true)
    coin.Rect.AnchoredPosition = Vector2(at.X + 72, at.Y + 300)
    Tweens.AnchoredMove(coin.Rect, Vector2(at.X + 72, at.Y), FLY_SECONDS)
    choice:SetActive(true)
    choice.Rect.AnchoredPosition = Vector2(at.X, at.Y - 110)
end
