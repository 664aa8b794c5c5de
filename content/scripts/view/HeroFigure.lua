-- A hero as a picture of the interface.
HeroFigure = {}
HeroFigure.__index = HeroFigure

local SCALE, TURN = 1.75, 163
local MIDDLE = Vector3(0, 0, 0)
-- The next hero comes from behind the edge of the picture.
local FAR, HOP_HEIGHT, HOP_SECONDS = 1.4, 0.5, 0.38

-- view: the node with the FigureView
-- look: the id of a "pedestal", if it has one, what differs from the usual "scale", "turn" and "place", and whether
-- the next hero "hops" in
function HeroFigure.new(view, look)
    return setmetatable({ stage = view:Get(FigureView).stage, look = look }, HeroFigure)
end

function HeroFigure.modelOf(hero)
    return "models/hero_" .. hero.race .. "_" .. hero.job .. "_fine"
end

-- Loads the hero, and puts it up with so many stars. Until it is there, the one before stays; then onShown is called, if
-- there is one.
function HeroFigure:show(hero, star, onShown)
    self.hero, self.star = hero, star
    local id = HeroFigure.modelOf(hero)
    Load.all({ id, self.look.pedestal }, Priority.ASKED, Cover.NONE, function()
        -- The player may have gone on, or away, meanwhile.
        if self.hero ~= hero or self.star ~= star or self.isGone then return end
        local hops = self.look.hops and self.figure
        self:put(id)
        if hops then self:hopIn() end
        if onShown then onShown() end
    end)
end

-- Leaves the figure bare wood above a height of the model.
function HeroFigure:paintTo(height)
    self.paintedTo = height
    if self.figure then self.figure:Child("body"):Get(SkinnedRenderer).Material:SetFloat("_PaintedTo", height) end
end

function HeroFigure:remove()
    self.isGone = true
end

-- A click on the hero makes it glad.
function HeroFigure:cheer()
    if not self.clips or self.isCheering then return end
    self.isCheering = true
    self.clips:Play("win", false, 0.2)
    Tweens.After(self.figure, self.clips:LengthOf("win"), function()
        self.isCheering = false
        self.clips:Play("idle_1", true, 0.25)
    end)
end

function HeroFigure:hopIn()
    local transform = self.figure.Transform
    local place = transform.Position
    transform.Position = Vector3(place.X + FAR, place.Y, place.Z)
    Tweens.Jump(transform, place, HOP_HEIGHT, HOP_SECONDS)
end

function HeroFigure:put(id)
    local look = self.look
    if self.figure then
        self.figure:Destroy()
    elseif look.pedestal then
        LuaCallCS.getAssetsById(look.pedestal):CreateObject("pedestal", self.stage)
    end

    self.figure = LuaCallCS.getAssetsById(id):CreateObject("hero", self.stage)
    local transform, scale = self.figure.Transform, look.scale or SCALE
    transform.LocalPosition = look.place or MIDDLE
    transform.LocalScale = Vector3(scale, scale, scale)
    transform.LocalEulerAngles = Vector3(0, look.turn or TURN, 0)
    local body = self.figure:Child("body"):Get(SkinnedRenderer)
    body.Material:SetColour("_StarColor", Colours.STARS[self.star])
    -- There is no floor around the pedestal that it could fall on.
    body.CastsShadow = false
    if self.paintedTo then self:paintTo(self.paintedTo) end
    self.clips, self.isCheering = self.figure:Get(ClipPlayer), false
    self.clips:Play("idle_1", true)
end
