-- The hero on the hall's pedestal, with its card. The player can go through all of them.
HallHero = {}
HallHero.__index = HallHero

local STORED = "hallHero"
local FIRST = "elf mage"
local SCALE, TURN = 1.75, 163
local PEDESTAL = "models/pedestal"
-- The rim of a hero with three stars.
local GOLD = Colour.Parse("FFCB3C")

-- All heroes, in the order of their table.
local function heroes()
    return require "common.Heroes"
end

function HallHero.new(view, card)
    local self = setmetatable({ stage = view.Object:Get(FigureView).stage, card = card, place = 1 }, HallHero)
    local wanted = LuaCallCS.getLocalString(STORED)
    if wanted == "" then wanted = FIRST end
    for place, hero in ipairs(heroes()) do
        if hero.race .. " " .. hero.job == wanted then self.place = place end
    end
    self:load(PEDESTAL)
    return self
end

function HallHero:next()
    self.place = self.place % #heroes() + 1
    local hero = heroes()[self.place]
    LuaCallCS.saveLocalString(STORED, hero.race .. " " .. hero.job)
    self:load()
    self:showCard()
end

-- A click on the hero makes it glad.
function HallHero:cheer()
    if not self.clips or self.isCheering then return end
    self.isCheering = true
    self.clips:Play("win", false, 0.2)
    Tweens.After(self.figure, self.clips:LengthOf("win"), function()
        self.isCheering = false
        self.clips:Play("idle_1", true, 0.25)
    end)
end

-- Loads the hero, and with it what else is wanted on the stage.
function HallHero:load(other)
    local hero = heroes()[self.place]
    local id = "models/hero_" .. hero.race .. "_" .. hero.job
    LuaCallCS.loadResourceByIds(function()
        if other then LuaCallCS.getAssetsById(other):CreateObject("pedestal", self.stage) end
        self:put(id)
    end, self, Cover.NONE, 0, { id, other })
end

function HallHero:put(id)
    if self.figure then self.figure:Destroy() end
    self.figure = LuaCallCS.getAssetsById(id):CreateObject("hero", self.stage)
    self.figure.Transform.LocalScale = Vector3(SCALE, SCALE, SCALE)
    self.figure.Transform.LocalEulerAngles = Vector3(0, TURN, 0)
    local body = self.figure:Child("body"):Get(SkinnedRenderer)
    body.Material:SetColour("_StarColor", GOLD)
    -- There is no floor around the pedestal that it could fall on.
    body.CastsShadow = false
    self.clips, self.isCheering = self.figure:Get(ClipPlayer), false
    self.clips:Play("idle_1", true)
end

function HallHero:showCard()
    local hero, card = heroes()[self.place], self.card
    card:Child("name"):Get(TextMulti).Content = Texts.of("hero_" .. hero.id)
    card:Child("race name"):Get(TextMulti).Content = Texts.of("race_" .. hero.race)
    card:Child("job name"):Get(TextMulti).Content = Texts.of("job_" .. hero.job)
    Pictures.show(card:Child("race"):Get(Image), "pictures/race-" .. hero.race)
    Pictures.show(card:Child("job"):Get(Image), "pictures/job-" .. hero.job)
end
