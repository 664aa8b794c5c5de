-- Short movements that many things share. They never stand in the way of a press.
Motion = {}

local function stretch(node, x, y)
    node.Transform.LocalScale = Vector3(x, y, 1)
end

-- Something that can't be seen yet becomes visible; gives the tween.
function Motion.fadeIn(node, seconds)
    local group = node:Get(CanvasGroup) or node:Add(CanvasGroup)
    group.Alpha = 0
    return (node:Get(CustomTweenFun) or node:Add(CustomTweenFun)):FadeIn(node.Transform, seconds)
end

-- Turns something over, like a plaque; the other side is made in the middle.
function Motion.flip(node, seconds, turn)
    local isTurned = false
    Tweens.KillAllOf(node)
    Tweens.Value(node, 1, -1, seconds, function(side)
        if side <= 0 and not isTurned then
            isTurned = true
            turn()
        end
        stretch(node, 1, math.abs(side))
    end):SetEase(Ease.Linear)
end

-- Something new falls into its place.
function Motion.pop(node, from, seconds)
    Tweens.KillAllOf(node)
    Tweens.Value(node, from, 1, seconds, function(size) stretch(node, size, size) end)
end

-- Grows for a moment.
function Motion.beat(node, most, seconds)
    Tweens.KillAllOf(node)
    Tweens.Value(node, -1, 1, seconds, function(way)
        local size = 1 + (most - 1) * (1 - math.abs(way))
        stretch(node, size, size)
    end):SetEase(Ease.Linear)
end

-- A card comes from the right, after those before it. What else moves it meanwhile goes on.
function Motion.deal(card, delay, slide, seconds, begin)
    local group = card.Parent:Get(CanvasGroup)
    Tweens.KillAllOf(group)
    group.Alpha = 0
    Tweens.Value(group, 0, 1, seconds, function(way)
        group.Alpha = way
        card.Rect.AnchoredPosition = Vector2(slide * (1 - way), 0)
    end):SetDelay(delay):OnStart(begin)
end

function Motion.shrinkAway(node, seconds)
    Tweens.KillAllOf(node)
    Tweens.Value(node, 1, 0, seconds, function(size) stretch(node, size, size) end):OnComplete(function() node:SetActive(false) end)
end

-- Back again in its own size, whatever moved it.
function Motion.comeBack(node)
    Tweens.KillAllOf(node)
    stretch(node, 1, 1)
    node:SetActive(true)
end
