-- A piece of equipment that the player drags onto a hero. It follows the pointer above all else on its panel; the hero who
-- would get it is outlined, and if there is none it glides back.
HeldPiece = {}
HeldPiece.__index = HeldPiece

-- How near it has to be to a hero's body, and how high that is, in the world.
local REACH, BODY = 60, 1.2
local GLIDE_SECONDS, GIVE_SECONDS = 0.2, 0.16

-- The one that the player carries now.
local held

-- top: the panel's node; onClick: for a press without a drag
-- onDrop: gets the id of the hero below, if there is one, and says whether it takes the piece
function HeldPiece.new(node, top, onClick, onDrop)
    local self = setmetatable({ node = node, top = top, home = node.Parent, place = node.Rect.AnchoredPosition, onDrop = onDrop }, HeldPiece)
    local listener = UIEventListener.Get(node)
    -- The end of a drag is a click too.
    listener.onDown = function() self.isDragged = false end
    listener.onClick = function() if not self.isDragged then onClick() end end
    listener.onBeginDrag = function() self:take() end
    -- It follows the pointer until the button is up, also when it was put back meanwhile.
    listener.onDrag = function() if held == self then self:outline(self:heroBelow()) else self:comeHome() end end
    listener.onEndDrag = function() if held == self then self:letGo() else self:comeHome() end end
    return self
end

-- Puts back what the player holds, a piece or a hero. Answers whether there was anything.
function HeldPiece.emptyHand()
    if not held then return LuaCallCS.putRoleDown() end
    held:comeHome()
    return true
end

function HeldPiece:take()
    self:comeHome()
    held = self
    local transform = self.node.Transform
    self.isDragged, self.start, self.order = true, transform.Position, transform.SiblingIndex
    transform:SetParent(self.top.Transform, true)
    -- A hero that waited for its cell isn't meant any more.
    LuaCallCS.putRoleDown()
end

function HeldPiece:letGo()
    local hero = self:heroBelow()
    held = nil
    self:outline(nil)
    if self.onDrop(hero) then
        Tweens.Scale(self.node.Transform, Vector3(0, 0, 1), GIVE_SECONDS):OnComplete(function() self:comeHome() end)
    else
        Tweens.Move(self.node.Transform, self.start, GLIDE_SECONDS):OnComplete(function() self:comeHome() end)
    end
end

-- Lies where it belongs, whatever happened to it.
function HeldPiece:comeHome()
    local transform = self.node.Transform
    Tweens.KillAllOf(transform)
    if held == self then held = nil end
    self:outline(nil)
    transform.LocalScale = Vector3(1, 1, 1)
    if self.order then
        transform:SetParent(self.home.Transform, true)
        transform.SiblingIndex, self.order = self.order, nil
    end
    self.node.Rect.AnchoredPosition = self.place
end

-- The nearest of the player's heroes who can be given something now.
function HeldPiece:heroBelow()
    local nearest, least = nil, REACH
    local at = self.top.Transform:ToLocalPoint(self.node.Transform.Position)
    for _, data in pairs(LuaCallCS.GetCopyUserData(User.info.uid):getMyRoleDatas()) do
        local role = HeroCard:isInHand(data) and LuaCallCS.onLuaGetRole(data.serverId)
        if role and role.transform then
            local place = role.transform.Position
            local seen = self.top.Transform:ToLocalPoint(BindlerCommon.instance:toInterface(Vector3(place.X, place.Y + BODY, place.Z)))
            local distance = Vector2.Distance(Vector2(seen.X, seen.Y), Vector2(at.X, at.Y))
            if distance <= least then nearest, least = data.serverId, distance end
        end
    end
    return nearest
end

function HeldPiece:outline(hero)
    if hero == self.hero then return end
    -- It may have become a part of another meanwhile.
    if self.hero and LuaCallCS.onLuaGetRole(self.hero) then LuaCallCS.dispatchEventToCs("cancelEquipCollideRole", self.hero) end
    if hero then LuaCallCS.dispatchEventToCs("equipmentCollideRole", hero) end
    self.hero = hero
end
