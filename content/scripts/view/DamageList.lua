-- What the player's heroes do in a fight, the strongest first. It takes the place of the equipment as long as they fight.
DamageList = {}
DamageList.__index = DamageList

local MOST, ROW, EDGE = 6, 33, 40

function DamageList.new(node)
    return setmetatable({ node = node, rows = {} }, DamageList)
end

-- Whether there is anything to see.
function DamageList:show(isFight)
    local heroes = isFight and Damage.of(User.info.uid) or {}
    local most = heroes[1] and heroes[1].hits + heroes[1].magic or 0
    local count = 0
    for place = 1, MOST do
        local hero = heroes[place]
        local isShown = hero ~= nil and hero.hits + hero.magic > 0
        if isShown then
            self:showHero(self:row(place), hero, most)
            count = count + 1
        end
        if self.rows[place] then self.rows[place]:SetActive(isShown) end
    end
    self.node:SetActive(count > 0)
    self.node.Rect.Size = Vector2(self.node.Rect.Size.X, EDGE + count * ROW)
    return count > 0
end

function DamageList:row(place)
    if not self.rows[place] then
        local example = self.node:Child("list/hero")
        self.rows[place] = example:Copy(example.Parent)
    end
    return self.rows[place]
end

function DamageList:showHero(row, hero, most)
    Pictures.showHead(row:Child("portrait"), hero.kind)
    row:Child("portrait/ring"):Get(Image).Colour = Colours.STARS[hero.star]
    for star = 1, 3 do row:Child("stars/" .. star):SetActive(star == hero.star) end
    row:Child("number"):Get(TextMulti).Content = tostring(hero.hits + hero.magic)
    -- The hits lie on what both have done.
    row:Child("bar/all"):Get(Slider).Value = (hero.hits + hero.magic) / most
    row:Child("bar/hits"):Get(Slider).Value = hero.hits / most
end
