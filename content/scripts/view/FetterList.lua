-- What the heroes on the player's board give each other: the strongest first, and help for each.
FetterList = {}
FetterList.__index = FetterList

local MOST, ROW, EDGE = 7, 35, 16
local LIT, DIM = Colour.Parse("FFF3DC"), Colour.Parse("D9BF96")

function FetterList.new(node, hint)
    return setmetatable({ node = node, hint = hint, rows = {} }, FetterList)
end

local function inOrder()
    local fetters = { table.unpack(Fetters.of(User.info.uid)) }
    table.sort(fetters, function(a, b)
        if a.level ~= b.level then return a.level > b.level end
        if a.roleNum ~= b.roleNum then return a.roleNum > b.roleNum end
        return a.groupID < b.groupID
    end)
    return fetters
end

function FetterList:show()
    for _, row in ipairs(self.rows) do row:Destroy() end
    self.rows = {}
    for place, fetter in ipairs(inOrder()) do
        if place <= MOST and fetter.roleNum > 0 then table.insert(self.rows, self:add(fetter)) end
    end
    self.node:SetActive(#self.rows > 0)
    self.node.Rect.Size = Vector2(self.node.Rect.Size.X, EDGE + #self.rows * ROW)
end

function FetterList:add(fetter)
    local example = self.node:Child("list/fetter")
    local row, conf = example:Copy(example.Parent), GetConfData("GroupBuffConf")[fetter.groupID]
    local part, isLit = Fetters.partOf(fetter.groupID), fetter.level > 0
    local needed = conf.upStarNumNeed[math.min(fetter.level + 1, #conf.upStarNumNeed)]
    Pictures.show(row:Child("kind"):Get(Image), "pictures/" .. part .. "-" .. conf.icon .. (isLit and "" or "-off"))
    local name, count = row:Child("name"):Get(TextMulti), row:Child("count"):Get(TextMulti)
    name.Content, name.Colour = Texts.of(part .. "_" .. conf.icon), isLit and LIT or DIM
    count.Content, count.Colour = fetter.roleNum .. "/" .. needed, isLit and LIT or DIM

    self.hint:explain(row, function()
        local levels = {}
        for level, percent in ipairs(conf.percents) do table.insert(levels, Texts.of("book_level", conf.upStarNumNeed[level], percent)) end
        return name.Content, Texts.of("fetter_gain_" .. fetter.groupID) .. "\n" .. table.concat(levels, "      ")
    end)
    row:SetActive(true)
    return row
end
