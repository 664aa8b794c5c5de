-- The equipment of a match. "pieces" holds all that are known, by their server ids: { id, kind, wearer }, with the row of
-- EquipConf and the hero's server id; "mine" the ids of those that lie ready for the player, the oldest first.
-- What still lies on a board: "drops", by id, as the program tells of it. Tells "equipmentChanged" and "dropsChanged".
Equipment = { pieces = {}, mine = {}, drops = {} }

function Equipment.start()
    Events.add("matchBegan", Equipment, Equipment.clear)
    Events.add("dropEquipment", Equipment, Equipment.onDrop)
    Events.add("updateReconnectDrop", Equipment, Equipment.onDrop)
    Events.add("equipmentPickedUp", Equipment, Equipment.onPickedUp)
    Events.add("clearDropList", Equipment, Equipment.clearDrops)
    Link.listen("Fight/houseAddEquip", Equipment, Equipment.onAdded)
    Link.listen("Fight/houseRemoveEquip", Equipment, Equipment.onRemoved)
    Link.listen("Fight/putOnEquipRes", Equipment, Equipment.onPutOn)
    Link.listen("Fight/takeOffEquipRes", Equipment, Equipment.onTakenOff)
    Link.listen("Fight/reconnectEquip", Equipment, Equipment.comeBack)
end

function Equipment.putOn(id, hero)
    Link.act("Fight/putOnEquipReq", { nEquipSvrID = id, nRoleSvrID = hero })
end

function Equipment.takeOff(id)
    Link.act("Fight/takeOffEquipReq", { nEquipSvrID = id, nRoleSvrID = Equipment.pieces[id].wearer })
end

-- What the player has found and not picked up yet.
function Equipment.found()
    for _, drop in pairs(Equipment.drops) do
        if User.isMe(drop.ownerUserId) then return drop end
    end
end

function Equipment.pickUp(drop)
    LuaCallCS.dispatchEventToCs("activePickupEquipment", { mapId = drop.mapId, pos = drop.pos })
end

function Equipment:clear()
    self.pieces, self.mine, self.drops = {}, {}, {}
end

-- ---- On the boards ----

function Equipment:onDrop(drop)
    self.drops[drop.svrID] = drop
    Events.raise("dropsChanged")
end

function Equipment:onPickedUp(id)
    self.drops[id] = nil
    Events.raise("dropsChanged")
end

function Equipment:clearDrops()
    self.drops = {}
    Events.raise("dropsChanged")
end

-- ---- Ready or worn ----

function Equipment:learn(info)
    local id = info.nSvrID
    self.pieces[id] = { id = id, kind = info.nConfID, wearer = info.masterSvrID ~= 0 and info.masterSvrID or nil }
end

function Equipment:onAdded(change)
    for _, info in ipairs(change.listEquipInfo) do
        self:learn(info)
        table.insert(self.mine, info.nSvrID)
    end
    Events.raise("equipmentChanged")
end

function Equipment:onRemoved(change)
    for place, id in ipairs(self.mine) do
        if id == change.nSvrID then table.remove(self.mine, place) break end
    end
    Events.raise("equipmentChanged")
end

function Equipment:onPutOn(change)
    self:learn(change.equipInfo)
    LuaCallCS.dispatchEventToCs("rolePutOnedEquipment", {
        userId = change.userID, roleServerId = change.nRoleSvrID, equipServerId = change.equipInfo.nSvrID, value = 0,
    })
    Events.raise("equipmentChanged")
end

function Equipment:onTakenOff(change)
    local piece = self.pieces[change.nEquipSvrID]
    if piece then piece.wearer = nil end
    LuaCallCS.dispatchEventToCs("rolePutOffedEquipment", {
        userId = change.userID, roleServerId = change.nRoleSvrID, equipServerId = change.nEquipSvrID, valueList = {},
    })
    Events.raise("equipmentChanged")
end

-- Everything that anybody has, after a lost connection.
function Equipment:comeBack(players)
    local worn = {}
    self.pieces, self.mine = {}, {}
    for _, player in ipairs(players.listEquip) do
        for _, info in ipairs(player.listWarehouseEquip) do
            self:learn(info)
            if User.isMe(player.userID) and info.masterSvrID == 0 then table.insert(self.mine, info.nSvrID) end
        end
        for _, use in ipairs(player.listUserEquip) do
            table.insert(worn, { userId = player.userID, roleServerId = use.RoleSvrID, equipServerId = use.EquipSvrID, value = 0 })
        end
    end
    LuaCallCS.dispatchEventToCs("updateReconnectRoleEquip", worn)
    Events.raise("equipmentChanged")
end

-- For the program: what a piece is; nil for one that nobody has heard of.
function GetEquipDataByServerId(id)
    local piece = Equipment.pieces[id]
    if not piece then return nil end
    local row = GetConfData("EquipConf")[piece.kind]
    return { quality = row.quality, icon1 = row.icon1, growProgress = 0 }
end
