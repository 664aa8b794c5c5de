-- The player's hero on the hall's pedestal, with its card. The player can go through all of them.
HallHero = {}
HallHero.__index = HallHero

local PEDESTAL = "models/pedestal"
local STARS = 3

local function current()
    return Heroes.find(User.info and User.info.headIcon)
end

-- What has to be loaded before it can be shown.
function HallHero.needs()
    return { PEDESTAL, HeroFigure.modelOf(current()), "pictures/race-" .. current().race, "pictures/job-" .. current().job }
end

function HallHero.new(view, card)
    return setmetatable({ figure = HeroFigure.new(view, { pedestal = PEDESTAL, hops = true }), card = card }, HallHero)
end

function HallHero:next()
    local _, place = Heroes.find(self.hero.id)
    User.showHero(Heroes.all()[place % #Heroes.all() + 1].id)
end

function HallHero:cheer()
    self.figure:cheer()
end

function HallHero:remove()
    self.figure:remove()
end

function HallHero:show()
    local hero = current()
    if hero ~= self.hero then
        self.hero = hero
        -- The card changes with the figure.
        self.described = self.described or hero
        self.figure:show(hero, STARS, function()
            self.described = hero
            self:describe(hero)
        end)
    end
    self:describe(self.described)
end

function HallHero:describe(hero)
    local card = self.card
    card:Child("name"):Get(TextMulti).Content = Texts.of("hero_" .. hero.id)
    card:Child("race name"):Get(TextMulti).Content = Texts.of("race_" .. hero.race)
    card:Child("job name"):Get(TextMulti).Content = Texts.of("job_" .. hero.job)
    Pictures.show(card:Child("race"):Get(Image), "pictures/race-" .. hero.race)
    Pictures.show(card:Child("job"):Get(Image), "pictures/job-" .. hero.job)
end
