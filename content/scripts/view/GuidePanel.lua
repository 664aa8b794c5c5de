-- What the player sees of the guided match besides the board. GuideSteps says what comes when.
--
-- A place is a table: { hero = id }, { cell = number } or { thing = node of the panel }.
GuidePanel = Panel.new("ui/GuidePanel")
GuidePanel.isAlone = true

local FADE_SECONDS, SPEECH_SECONDS = 0.25, 0.22
-- Of the figures, in the world; and how far the speech stays from the head and the edges of the screen.
local BODY, HEAD = 1.4, 3.1
local BESIDE, ABOVE, EDGE, PLAQUE = 50, 78, 18, 74
-- Around the text of the speech; and the width of the tip that leads to the head.
local MARGIN, TIP_WIDTH = Vector2(48, 36), 34
-- The lights around a hero and a cell; a thing's is so much larger than itself.
local HERO_LIGHT, CELL_LIGHT, AROUND = Vector2(208, 224), Vector2(190, 150), 1.5
local STUDS = { "placed", "fought", "equipped", "star", "won" }

Events.add("matchLeft", GuidePanel, GuidePanel.close)

function GuidePanel:needs()
    return { GuideSkipPanel.template }
end

function GuidePanel:onOpen(widgets)
    self.hand, self.learnt = GuideHand.new(self, widgets), 0
    self.dark, self.lights, self.text, self.lastPlaces = widgets.Object:Child("dark"), nil, nil, {}
    self:onClick(widgets.guideOut, function() GuideSkipPanel:open() end)
    self:onClick(widgets.Object:Child("escape"), function()
        if not HeldPiece.emptyHand() then GuideSkipPanel:open() end
    end)
    self:onClick(widgets.Object:Child("settings"), function() SettingsPanel:open() end)
    self:onClick(widgets.tipCancelBtn, Guide.leave)
    self:onClick(widgets.tipOkBtn, function() MyTable.playOn(Guide.leave) end)
    GuideThings.start(self)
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

-- Where something of the world is seen on the panel, from its middle.
function GuidePanel:toPanel(place)
    return self.node.Transform:ToLocalPoint(BindlerCommon.instance:toInterface(place))
end

-- A hero's is at a height of the figure.
function GuidePanel:placeOf(place, height)
    if place.cell then return self:toPanel(Cells.placeOf(place.cell)) end
    if place.thing then
        local corners = self.widgets.Object:Child(place.thing).Rect:GetWorldCorners()
        local low, high = corners[1], corners[3]
        return self.node.Transform:ToLocalPoint(Vector3((low.X + high.X) / 2, (low.Y + high.Y) / 2, low.Z))
    end
    -- When another part of a round begins he may get another model.
    local transform = GuideFigures.find(place.hero)
    local at = transform and transform.Position or self.lastPlaces[place.hero] or Vector3(0, 0, 0)
    self.lastPlaces[place.hero] = at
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
        -- A thing may be gone before the next words come.
        local isThere = place ~= nil and (not place.thing or self.widgets.Object:Child(place.thing).IsActive)
        light:SetActive(isThere)
        if isThere then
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

    -- From behind the sheet's lower edge to the head; so deep that its foot stays hidden however it leans.
    local tip, foot = widgets.Object:Child("tip"), Vector2(math.max(left + 40, math.min(head.X, left + size.X - 40)), low + TIP_WIDTH / 2)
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
