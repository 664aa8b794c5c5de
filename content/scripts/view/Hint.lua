-- A small sheet that helps as long as the pointer rests on something. It lies beside that, towards the middle of the screen.
Hint = {}
Hint.__index = Hint

-- Beside the columns at both sides, and between them.
local GAP, SIDE, MOST = 8, 380, 273

function Hint.new(node)
    return setmetatable({ node = node }, Hint)
end

-- Told to others, who may be in its way.
local SHOWN = "tooltipShown"

-- tell: returns the title and the text when they are wanted; nothing when there is nothing to say
-- clear: a part around the target that has to stay free as well
function Hint:explain(target, tell, clear)
    local listener = UIEventListener.Get(target)
    listener.onEnter = function()
        local title, text = tell()
        if title then self:show(target, clear or target, title, text) end
    end
    listener.onExit = function() self:hide() end
end

function Hint:hide()
    self.target = nil
    self.node:SetActive(false)
    Events.raise(SHOWN, false)
end

-- What it told of a part is no longer so.
function Hint:forget(target)
    if self.target == target then self:hide() end
end

-- The middle of another part, as the sheet sees it, and half its size.
function Hint:measure(other)
    local rect, corners = self.node.Rect, other.Rect:GetWorldCorners()
    local low, high = corners[1], corners[3]
    rect.Pivot = Vector2(0.5, 0.5)
    rect.Position = Vector3((low.X + high.X) / 2, (low.Y + high.Y) / 2, low.Z)
    return rect.AnchoredPosition, other.Rect.Size / 2
end

function Hint:show(target, clear, title, text)
    self.target = target
    self.node:SetActive(true)
    Events.raise(SHOWN, true)
    self.node:Child("title"):Get(TextMulti).Content = title
    self.node:Child("text"):Get(TextMulti).Content = text

    local rect, middle, half = self.node.Rect, self:measure(target)
    local up = middle.Y > 0 and 1 or -1
    if math.abs(middle.X) > SIDE then
        local way = middle.X > 0 and -1 or 1
        rect.Pivot = Vector2(way > 0 and 0 or 1, up > 0 and 1 or 0)
        rect.AnchoredPosition = Vector2(middle.X + way * (half.X + GAP), middle.Y + up * half.Y)
    else
        local around, reach = self:measure(clear)
        rect.Pivot = Vector2(0.5, up > 0 and 1 or 0)
        rect.AnchoredPosition = Vector2(math.max(-MOST, math.min(middle.X, MOST)), around.Y - up * (reach.Y + GAP))
    end
end
