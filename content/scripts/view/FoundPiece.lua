-- The piece of equipment that the player finds on the own board after some rounds. A click picks it up, or else the next round
-- does; then it flies to the others.
FoundPiece = {}
FoundPiece.__index = FoundPiece

local HEIGHT, FALL_SECONDS, FLY_SECONDS = 120, 0.3, 0.45

-- list: the EquipmentList that it comes to
function FoundPiece.new(node, list)
    local self = setmetatable({ node = node, list = list, id = nil }, FoundPiece)
    UIEventListener.Get(node).onClick = function()
        local drop = Equipment.found()
        if drop then Equipment.pickUp(drop) end
    end
    return self
end

function FoundPiece:show()
    local drop = Equipment.found()
    if self.id and Equipment.pieces[self.id] then self:fly() end
    if self.list.awaited then return end

    -- On another board it would be heard, and not seen.
    local isSeen = drop ~= nil and User.isMe(LuaCallCS.getCurrentViewUid())
    self.node:SetActive(isSeen)
    if not isSeen then return end
    self.node.Transform.Position = BindlerCommon.instance:toInterface(Cells.placeOf(drop.pos))
    if drop.svrID ~= self.id then self:fall(drop) end
end

function FoundPiece:fall(drop)
    self.id = drop.svrID
    EquipmentList.draw(self.node:Child("piece"), drop.goodsConfID)
    local rect = self.node.Rect
    local place = rect.AnchoredPosition
    rect.AnchoredPosition = place + Vector2(0, HEIGHT)
    Tweens.AnchoredMove(rect, place, FALL_SECONDS)
    Sound.play("card_flip")
end

-- The player has it.
function FoundPiece:fly()
    Tweens.KillAllOf(self.node.Rect)
    self.list.awaited, self.id = self.id, nil
    self.node:SetActive(true)
    Tweens.Move(self.node.Transform, self.list:find(self.list.awaited).Transform.Position, FLY_SECONDS):OnComplete(function()
        self.node:SetActive(false)
        self.list:receive()
    end)
end
