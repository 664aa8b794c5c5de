-- Name, race and job of the hero at whom the player points, on a board or a bench, above the hero's head.
HeroTag = {}
HeroTag.__index = HeroTag

local HEIGHT, REST_SECONDS = 4.4, 0.25
-- What lies above the board, from the upper edge: the round, and who fights.
local PLAQUE = 62

function HeroTag.new(node)
    return setmetatable({ node = node, pointer = Input.PointerPosition }, HeroTag)
end

-- role: none when the pointer leaves the hero
function HeroTag:pointAt(role)
    if self.rest then self.rest:Kill() end
    self.node:SetActive(false)
    -- In a fight heroes also come to a pointer that rests.
    local pointer = Input.PointerPosition
    local hasMoved = Vector2.Distance(pointer, self.pointer) > 0
    self.pointer = pointer
    if role and hasMoved then self.rest = Tweens.After(self.node, REST_SECONDS, function() self:show(role) end) end
end

function HeroTag:show(role)
    if not role.transform then return end
    local hero, place = Heroes.find(role.roleData.configId), role.transform.Position
    self.node:Child("name"):Get(TextMulti).Content = Texts.of("hero_" .. hero.id)
    self.node:Child("kinds"):Get(TextMulti).Content = Heroes.kindsOf(hero)
    self.node.Transform.Position = BindlerCommon.instance:toInterface(Vector3(place.X, HEIGHT, place.Z))
    local rect = self.node.Rect
    local highest = self.node.Parent.Rect.Size.Y / 2 - PLAQUE - rect.Size.Y
    rect.AnchoredPosition = Vector2(rect.AnchoredPosition.X, math.min(rect.AnchoredPosition.Y, highest))
    self.node:SetActive(true)
end
