-- The hand that shows what to do: it carries a pale copy of a thing from one place to another, again and again, or taps.
GuideHand = {}
GuideHand.__index = GuideHand

local CARRY_SECONDS, REST_SECONDS, WAIT_SECONDS = 1.2, 0.5, 0.6
local TAP_SECONDS, TAPS, TAP_DEPTH = 0.35, 2, 14
local ARC = 110
-- Along the way, from 0 to 1; those beside the thing are hidden.
local DOTS, GAP = 11, 0.13
local THINGS = { "rowan", "sword" }
-- Where the finger touches the thing, from its middle.
local TOUCH = { rowan = { 14, 26 }, sword = { 4, 4 } }

function GuideHand.new(panel, widgets)
    local self = setmetatable({ panel = panel, hand = widgets.finger, thing = widgets.dragFinger, dots = {} }, GuideHand)
    local example = widgets.Object:Child("dots/dot")
    for number = 1, DOTS do self.dots[number] = example:Copy(example.Parent) end
    return self
end

-- way: "from" and "to" as the panel's places, and the "thing" to carry; without "to" it taps. nil sends the hand away.
function GuideHand:show(way)
    self.way, self.time = way, -WAIT_SECONDS
    self:hide()
end

function GuideHand:hide()
    self.hand:SetActive(false)
    self.thing:SetActive(false)
    for _, dot in ipairs(self.dots) do dot:SetActive(false) end
end

function GuideHand:step(seconds)
    if not self.way then return end
    if Input.IsPointerDown then
        self.time = -WAIT_SECONDS
        return self:hide()
    end

    self.time = self.time + seconds
    if self.time < 0 then return end
    if self.way.to then self:carry() else self:tap() end
end

function GuideHand:carry()
    local from, to = self.panel:placeOf(self.way.from), self.panel:placeOf(self.way.to)
    if self.time >= CARRY_SECONDS + REST_SECONDS then self.time = 0 end
    local progress = math.min(self.time / CARRY_SECONDS, 1)
    -- Slow at both ends.
    progress = progress * progress * (3 - 2 * progress)

    local function placeAt(share)
        return Vector2(from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share + ARC * 4 * share * (1 - share) * 0.5)
    end
    for number, dot in ipairs(self.dots) do
        local share = number / (DOTS + 1)
        dot:SetActive(math.abs(share - progress) > GAP)
        dot.Rect.AnchoredPosition = placeAt(share)
    end

    local place, touch = placeAt(progress), TOUCH[self.way.thing]
    for _, name in ipairs(THINGS) do self.thing:Child(name):SetActive(name == self.way.thing) end
    self.thing.Rect.AnchoredPosition = place
    self.hand.Rect.AnchoredPosition = Vector2(place.X + touch[1], place.Y + touch[2])
    self.thing:SetActive(true)
    self.hand:SetActive(true)
end

function GuideHand:tap()
    local place = self.panel:placeOf(self.way.from)
    if self.time >= TAPS * TAP_SECONDS + REST_SECONDS then self.time = 0 end
    local lift = self.time < TAPS * TAP_SECONDS and math.abs(math.cos(self.time / TAP_SECONDS * math.pi)) or 1
    self.hand.Rect.AnchoredPosition = Vector2(place.X + TAP_DEPTH * lift, place.Y - TAP_DEPTH * lift)
    self.hand:SetActive(true)
end
