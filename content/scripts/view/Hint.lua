-- A small sheet that helps as long as the pointer rests on something. It lies beside that, towards the middle of the screen.
Hint = {}
Hint.__index = Hint

local GAP, SIDE = 8, 380

function Hint.new(node)
    return setmetatable({ node = node }, Hint)
end

-- tell: returns the title and the text when they are wanted; nothing when there is nothing to say
function Hint:explain(target, tell)
    local listener = UIEventListener.Get(target)
    listener.onEnter = function() self:show(target, tell()) end
    listener.onExit = function() self.node:SetActive(false) end
end

function Hint:show(target, title, text)
    if not title then return end
    self.node:SetActive(true)
    self.node:Child("title"):Get(TextMulti).Content = title
    self.node:Child("text"):Get(TextMulti).Content = text

    local rect, corners = self.node.Rect, target.Rect:GetWorldCorners()
    local low, high = corners[1], corners[3]
    rect.Pivot = Vector2(0.5, 0.5)
    rect.Position = Vector3((low.X + high.X) / 2, (low.Y + high.Y) / 2, low.Z)
    local middle, size = rect.AnchoredPosition, target.Rect.Size
    local isAbove = middle.Y > 0
    if math.abs(middle.X) > SIDE then
        local way = middle.X > 0 and -1 or 1
        rect.Pivot = Vector2(way > 0 and 0 or 1, isAbove and 1 or 0)
        rect.AnchoredPosition = Vector2(middle.X + way * (size.X / 2 + GAP), middle.Y + (isAbove and 1 or -1) * size.Y / 2)
    else
        rect.Pivot = Vector2(0.5, isAbove and 1 or 0)
        rect.AnchoredPosition = Vector2(middle.X, middle.Y - (isAbove and 1 or -1) * (size.Y / 2 + GAP))
    end
end
