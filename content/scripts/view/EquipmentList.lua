-- The equipment that lies ready. The player drags a piece onto the hero that shall wear it, or presses one and then the other.
EquipmentList = {}
EquipmentList.__index = EquipmentList

local SLOTS = 8
local NEW_SIZE, NEW_SECONDS = 1.6, 0.3
-- What a piece adds to, by the server's numbers.
local GAINS = { [2] = "equip_health", [5] = "equip_attack", [8] = "equip_power" }

-- Draws a piece of a kind.
function EquipmentList.draw(node, kind)
    local conf = GetConfData("EquipConf")[kind]
    Pictures.show(node:Get(Image), "pictures/tile-" .. conf.quality)
    Pictures.show(node:Child("icon"):Get(Image), conf.icon1)
end

-- top: the panel's node, for what the player carries over it
function EquipmentList.new(node, top, hint)
    local self = setmetatable({ node = node, chosen = nil, pieces = {} }, EquipmentList)
    for place = 1, SLOTS do
        local slot = self:slot(place)
        local function choose() self:choose(Equipment.mine[place]) end
        UIEventListener.Get(slot).onClick = choose
        self.pieces[place] = HeldPiece.new(slot:Child("piece"), top, choose, function(hero) return self:give(Equipment.mine[place], hero) end)
        hint:explain(slot, function() return self:help(place) end)
    end
    return self
end

function EquipmentList:slot(place)
    return self.node:Child("slots/" .. place)
end

-- ---- A piece that comes from the board. "awaited" is its id as long as it is on its way ----

-- The node of a piece; of one more than there is room for, the last.
function EquipmentList:find(id)
    for place = 1, SLOTS do
        if Equipment.mine[place] == id then return self.pieces[place].node end
    end
    return self.pieces[SLOTS].node
end

function EquipmentList:receive()
    local piece = self:find(self.awaited)
    self.awaited = nil
    self:show()
    Sound.play("coin")
    Motion.pop(piece, NEW_SIZE, NEW_SECONDS)
end

-- ---- What the player does ----

function EquipmentList:choose(id)
    self.chosen = id ~= self.chosen and id or nil
    -- A hero that waited for its cell isn't meant any more.
    LuaCallCS.putRoleDown()
    self:show()
end

-- Answers whether a piece waited for a hero.
function EquipmentList:putDown()
    if not self.chosen then return false end
    self:choose(nil)
    return true
end

-- A piece was let go, perhaps above a hero. Answers whether it is given; who carries all that he can lets the server say so.
function EquipmentList:give(id, hero)
    self:choose(nil)
    if not id or not hero then return false end
    Equipment.putOn(id, hero)
    return #LuaCallCS.GetRoleDataBySvrId(User.info.uid, hero).equipIds < GetConfData("MatchRules").equipmentEach
end

-- A hero on the board or the bench was pressed. Answers whether the press was for the equipment.
function EquipmentList:onHero(hero)
    if not self.chosen or not User.isMe(hero.userId) then return false end
    Equipment.putOn(self.chosen, hero.serverId)
    self:choose(nil)
    return true
end

function EquipmentList:help(place)
    local id = Equipment.mine[place]
    if not id then return Texts.of("match_equipment"), Texts.of("equip_none") end
    local conf, gains = GetConfData("EquipConf")[Equipment.pieces[id].kind], {}
    for number, property in ipairs(conf.propid) do table.insert(gains, Texts.of(GAINS[property], conf.propvalue[number])) end
    return Texts.of(conf.name), table.concat(gains, "   ") .. "\n" .. Texts.of("equip_how")
end

function EquipmentList:show()
    self.node:SetActive(#Equipment.mine > 0 or Equipment.found() ~= nil)
    self.node:Child("count"):Get(TextMulti).Content = tostring(#Equipment.mine)
    for place = 1, SLOTS do
        local slot, id, piece = self:slot(place), Equipment.mine[place], self.pieces[place].node
        piece:SetActive(id ~= nil and id ~= self.awaited)
        slot:Child("chosen"):SetActive(id ~= nil and id == self.chosen)
        if id then EquipmentList.draw(piece, Equipment.pieces[id].kind) end
    end
end
