-- What a blow or a healing does, in numbers that rise from the heroes; also words, such as that a blow has missed.
FightNumbers = {}

local TEMPLATE = "ui/parts/fight-number"
local GROW_SECONDS, RISE_SECONDS, SHRINK_SECONDS = 0.12, 0.7, 0.14

-- From the feet on, and not as high as the hero's bar.
local START, RISE = 22, 30

-- Several at once stand beside and below each other.
local PLACES = { { 0, 0 }, { 32, -6 }, { -32, -4 }, { 18, -24 }, { -18, -22 } }

local function look(size, top, bottom)
    return { size = size, top = Colour.Parse(top), bottom = Colour.Parse(bottom) }
end

local HIT, MAGIC, HEALING = look(25, "FFF6E0", "F3C98A"), look(27, "E6F3FF", "6FB0FF"), look(25, "EAFFD6", "6FD062")
local CRITICAL, WORD = look(38, "FFF2A0", "FF8A2A"), look(20, "FFFFFF", "D8CFC4")

-- Numbers that the program gives to looks, and to hits that come by "cs2LuaShowHurtText" instead.
local CRITICAL_STYLE, CRITICAL_HIT = 1, 2
local PLAIN = 0

-- Nodes that wait for the next number, and how many were shown.
local free, count = {}, 0

-- Blows that follow each other so quickly count together, or nobody could read them.
local TOGETHER_SECONDS = 0.35
-- By hero: the sum, its look, and the node that shows it.
local sums = {}

local function make()
    local template = LuaCallCS.getAssetsById(TEMPLATE)
    return template and template:Create(BindlerCommon.instance.uiRoot.HeroHeadRoot.Object)
end

local function rise(node)
    local feet, aside = node.Rect.AnchoredPosition, PLACES[count % #PLACES + 1]
    local x, y = feet.X + aside[1], feet.Y + START + aside[2]
    node.Rect.AnchoredPosition = Vector2(x, y)
    Tweens.AnchoredMove(node.Rect, Vector2(x, y + RISE), RISE_SECONDS)
    node.Transform.LocalScale = Vector3(0.4, 0.4, 1)
    Tweens.Scale(node.Transform, Vector3(1, 1, 1), GROW_SECONDS):OnComplete(function()
        Tweens.Scale(node.Transform, Vector3(0, 0, 1), SHRINK_SECONDS):SetDelay(RISE_SECONDS - GROW_SECONDS):OnComplete(function()
            node:SetActive(false)
            table.insert(free, node)
        end)
    end)
end

-- place: in the world
local function show(text, style, place)
    local seen = BindlerCommon.instance:toInterface(place)
    local node = seen and (table.remove(free) or make())
    if not node then return nil end

    count = count + 1
    local label, colours = node:Get(TextMulti), node:Get(TwoColours)
    label.Content, label.FontSize = text, style.size
    colours.Top, colours.Bottom = style.top, style.bottom
    node.Transform.Position = seen
    -- Behind the bars.
    node.Transform.SiblingIndex = 0
    node:SetActive(true)
    rise(node)
    return node
end

local function showChange(hero, change, style)
    local id = change.roleId
    local sum = sums[id]
    if not sum or sum.style ~= style then
        local node = show("", style, hero.transform.Position)
        if not node then return end
        sum = { node = node, style = style, change = 0 }
        sums[id] = sum
        Tweens.After(node, TOGETHER_SECONDS, function()
            if sums[id] == sum then sums[id] = nil end
        end)
    end
    sum.change = sum.change + change.dtHp
    sum.node:Get(TextMulti).Content = (sum.change > 0 and "+" or "") .. math.abs(sum.change)
end

local function onChange(_, change)
    local hero = change.dtHp ~= 0 and change.hitType ~= CRITICAL_HIT and LuaCallCS.onLuaGetRole(change.roleId)
    if not hero or not hero.transform then return end
    local style = change.dtHp > 0 and HEALING or change.hurtType == PLAIN and HIT or MAGIC
    showChange(hero, change, style)
end

-- data: the place of the hero or avatar, the text or number, and the number of its look
local function onText(_, data)
    local isNumber = type(data[2]) == "number"
    show(tostring(isNumber and math.abs(data[2]) or data[2]), data[3] == CRITICAL_STYLE and CRITICAL or WORD, data[1])
end

local function clear()
    for _, node in ipairs(free) do node:Destroy() end
    free, sums = {}, {}
end

Events.add("matchBegan", FightNumbers, function() Load.ahead { TEMPLATE } end)
Events.add("cs2LuaRoleUpdataHpMp", FightNumbers, onChange)
Events.add("cs2LuaShowHurtText", FightNumbers, onText)
Events.add("matchLeft", FightNumbers, clear)
