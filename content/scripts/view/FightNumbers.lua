-- What a blow or a healing does, in numbers that rise from the heroes; also words, such as that a blow has missed.
FightNumbers = {}

local TEMPLATE = "ui/parts/fight-number"
local GROW_SECONDS, RISE_SECONDS, SHRINK_SECONDS = 0.12, 0.7, 0.14

-- From the chest on, in the world's units above the feet. A hero's own bar is above that, and the bar of who stands in front below.
local CHEST, RISE = 2.2, 22

-- Where a number may stand, the nearest place first: rather beside the others than below.
local PLACES = {}
for _, y in ipairs { 0, -24, -48 } do
    for _, x in ipairs { 0, 30, -30, 46, -46 } do table.insert(PLACES, { x = x, y = y, far = math.abs(x) + 2 * math.abs(y) }) end
end
table.sort(PLACES, function(a, b) return a.far < b.far end)

-- Of a number's size: as wide is a digit, as high a row.
local DIGIT_WIDTH, ROW_HEIGHT = 0.56, 0.8

local function look(size, top, bottom)
    return { size = size, gradient = Gradient.Parse(("0: %s, 1: %s"):format(bottom, top)) }
end

local HIT, MAGIC, HEALING = look(25, "FFF6E0", "F3C98A"), look(27, "E6F3FF", "6FB0FF"), look(25, "EAFFD6", "6FD062")
local CRITICAL, WORD = look(38, "FFF2A0", "FF8A2A"), look(20, "FFFFFF", "D8CFC4")

-- Numbers that the program gives to looks, and to hits that come by "cs2LuaShowHurtText" instead.
local CRITICAL_STYLE, CRITICAL_HIT = 1, 2
local PLAIN = 0

-- Nodes that wait for the next number; and the numbers that rise now, with the place and time at which they began.
local free, rising = {}, {}

-- Blows that follow each other so quickly count together, or nobody could read them.
local TOGETHER_SECONDS = 0.35
-- By hero: the sum, its look, and the node that shows it.
local sums = {}

local function make()
    local template = LuaCallCS.getAssetsById(TEMPLATE)
    return template and template:Create(BindlerCommon.instance.uiRoot.HeroHeadRoot.Object)
end

-- How far a number has risen by now, as its tween moves it.
local function risen(number)
    local left = 1 - math.min((Time.Now - number.time) / RISE_SECONDS, 1)
    return RISE * (1 - left * left)
end

-- How much of it others would cover, now or later: the later one follows the earlier up to the same height.
local function covered(number, x, y)
    local sum = 0
    for other in pairs(rising) do
        local above = y - other.y
        local apart = math.max(-above, above - risen(other), 0)
        local wide = (number.width + other.width) / 2 - math.abs(x - other.x)
        local high = (number.height + other.height) / 2 - apart
        if wide > 0 and high > 0 then sum = sum + wide * high end
    end
    return sum
end

-- The nearest place where nothing stands, or else the emptiest.
local function findPlace(number, x, y)
    local best, least
    for _, place in ipairs(PLACES) do
        local much = covered(number, x + place.x, y + place.y)
        if not least or much < least then best, least = place, much end
        if much == 0 then break end
    end
    number.x, number.y = x + best.x, y + best.y
end

local function rise(node, text, size)
    local chest = node.Rect.AnchoredPosition
    local number = { time = Time.Now, width = DIGIT_WIDTH * size * utf8.len(text), height = ROW_HEIGHT * size }
    findPlace(number, chest.X, chest.Y)
    rising[number] = true
    node.Rect.AnchoredPosition = Vector2(number.x, number.y)
    Tweens.AnchoredMove(node.Rect, Vector2(number.x, number.y + RISE), RISE_SECONDS)
    node.Transform.LocalScale = Vector3(0.4, 0.4, 1)
    Tweens.Scale(node.Transform, Vector3(1, 1, 1), GROW_SECONDS):OnComplete(function()
        Tweens.Scale(node.Transform, Vector3(0, 0, 1), SHRINK_SECONDS):SetDelay(RISE_SECONDS - GROW_SECONDS):OnComplete(function()
            node:SetActive(false)
            rising[number] = nil
            table.insert(free, node)
        end)
    end)
end

-- place: of the feet, in the world
local function show(text, style, place)
    local seen = BindlerCommon.instance:toInterface(Vector3(place.X, place.Y + CHEST, place.Z))
    local node = seen and (table.remove(free) or make())
    if not node then return nil end

    local label = node:Get(TextMulti)
    label.Content, label.FontSize = text, style.size
    node:Get(UIGradient).gradient = style.gradient
    node.Transform.Position = seen
    -- In front of the bars: they are still there when it has gone.
    node.Transform.SiblingIndex = node.Parent.Transform.ChildCount - 1
    node:SetActive(true)
    rise(node, text, style.size)
    return node
end

local function showChange(hero, change, style)
    local id = change.roleId
    local sum = sums[id]
    if not sum or sum.style ~= style then
        local node = show(tostring(change.dtHp), style, hero.transform.Position)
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
    free, rising, sums = {}, {}, {}
end

Events.add("matchBegan", FightNumbers, function() Load.ahead { TEMPLATE } end)
Events.add("cs2LuaRoleUpdataHpMp", FightNumbers, onChange)
Events.add("cs2LuaShowHurtText", FightNumbers, onText)
Events.add("matchLeft", FightNumbers, clear)
