-- What the heroes on the player's board give each other: the strongest first. Pressing one tells all about it.
FetterList = {}
FetterList.__index = FetterList

local MOST, ROW, EDGE = 7, 35, 16
local MORE = 20
local SMALL_COLOUR = Colour.Parse("CBB48F")
local SIZE, DIM_SIZE, SMALL = 21, 14, 12

-- grow: called when the list begins to lie over what is below it, and when it doesn't any more
function FetterList.new(node, grow)
    local self = setmetatable({ node = node, rows = {}, isWhole = false }, FetterList)
    UIEventListener.Get(node:Child("more")).onClick = function()
        self.isWhole = not self.isWhole
        self:show()
        grow()
    end
    return self
end

local function inOrder()
    local fetters = {}
    for _, fetter in ipairs(Fetters.of(User.info.uid)) do
        if fetter.roleNum > 0 then table.insert(fetters, fetter) end
    end
    table.sort(fetters, function(a, b)
        if a.level ~= b.level then return a.level > b.level end
        if a.roleNum ~= b.roleNum then return a.roleNum > b.roleNum end
        return a.groupID < b.groupID
    end)
    return fetters
end

function FetterList:show()
    local fetters = inOrder()
    local hidden = #fetters - MOST
    if hidden <= 0 then self.isWhole = false end
    local count = self.isWhole and #fetters or math.min(#fetters, MOST)
    for place = 1, math.max(count, #self.rows) do
        self:row(place):SetActive(place <= count)
        if place <= count then self:showFetter(self:row(place), fetters[place]) end
    end

    self.node:SetActive(count > 0)
    self.node.Rect.Size = Vector2(self.node.Rect.Size.X, EDGE + count * ROW + (hidden > 0 and MORE or 0))
    self:showMore(hidden)
end

-- How many fit no more; pressing it shows them, and hides them again.
function FetterList:showMore(hidden)
    local node = self.node:Child("more")
    node:SetActive(hidden > 0)
    if hidden <= 0 then return end
    node:Child("text"):Get(TextMulti).Content = self.isWhole and Texts.of("fetter_fewer") or Texts.of("fetter_more", hidden)
    node:Child("icon").Transform.LocalScale = Vector3(1, self.isWhole and -1 or 1, 1)
end

function FetterList:row(place)
    if self.rows[place] then return self.rows[place] end
    local example = self.node:Child("list/fetter")
    local row = example:Copy(example.Parent)
    self.rows[place] = row
    return row
end

function FetterList:showFetter(row, fetter)
    local id, isLit = fetter.groupID, fetter.level > 0
    local part, icon = Fetters.partOf(id), GetConfData("GroupBuffConf")[id].icon
    Pictures.show(row:Child("kind"):Get(Image), "pictures/" .. part .. "-" .. icon .. (isLit and "" or "-off"))
    local name, count = row:Child("name"):Get(TextMulti), row:Child("count"):Get(RichText)
    name.Content, name.Colour, name.FontSize = Texts.of(part .. "_" .. icon), isLit and Colours.CREAM or Colours.DIM_CREAM, isLit and 16 or 14
    count.Content, count.Colour, count.FontSize = Fetters.countText(fetter, SMALL, SMALL_COLOUR), isLit and Colours.CREAM or Colours.DIM_CREAM, isLit and SIZE or DIM_SIZE
    row:Child("chosen"):SetActive(id == self.chosen)
    UIEventListener.Get(row).onClick = function() FetterSheet:open(id) end
end

-- The one whose sheet is open.
function FetterList:choose(id)
    self.chosen = id
    self:show()
end
