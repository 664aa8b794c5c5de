-- The player's store in a match: "cards" are the ids of the heroes on offer, 0 where one was bought. What a click asks for is
-- refused by the server with a reason, which the player reads. Tells "storeChanged", and "cardsDealt" with the places
-- of those that are new.
Store = { cards = {}, isKept = false }

-- A pair, or two kin on the board, are reason enough to advise a card.
local PAIR, KIN = 1, 2
local CARDS_FOR_STAR = 3

function Store.start()
    Events.add("matchBegan", Store, Store.clear)
    Events.add("onRoleDragTransform", Store, Store.onDrag)
    Events.add("onRoleDragEndTransform", Store, Store.onDrop)
    Link.listen("Fight/storeInfoRes", Store, Store.onCards)
    Link.listen("Fight/storeBuyRes", Store, Store.onBought)
    Link.listen("Fight/storeLockRes", Store, Store.onKept)
end

-- place: from 1
function Store.buy(place)
    Link.act("Fight/storeBuyReq", { nBuyIndex = place - 1 })
end

-- New cards, for gold. The player's mouse shows it.
function Store.refresh()
    Link.act("Fight/storeRefreshReq", nil, function() LuaCallCS.dispatchEventToCs("battleRefreshOfferPlayer", User.info.uid) end)
end

-- Keeps the cards for the next round, or no longer.
function Store.keep(isKept)
    Link.act("Fight/storeLockReq", { bLock = isKept })
end

-- Experience, for gold.
function Store.train()
    Link.act("Fight/buyExpReq")
end

-- id: the server's id of the hero
function Store.sell(id)
    Link.act("Fight/sellRoleReq", { serverID = id })
end

-- What a hero brings when it is sold: all that its cards cost.
function Store.priceOf(hero, star)
    return hero.quality * math.tointeger(CARDS_FOR_STAR ^ (star - 1))
end

-- How many of a hero with one star the player has.
function Store.copiesOf(hero)
    local board, count = LuaCallCS.GetCopyUserData(User.info.uid), 0
    if not board then return 0 end
    for _, role in pairs(board:getMyRoleDatas()) do
        if role.configId == hero.id and role.level == 1 then count = count + 1 end
    end
    return count
end

-- How many others on the player's board share a hero's race or job.
function Store.kinOf(hero)
    local board, kin, count = LuaCallCS.GetCopyUserData(User.info.uid), {}, 0
    if not board then return 0 end
    for _, role in pairs(board:getFightRoleDatas()) do
        local other = Heroes.find(role.configId)
        -- The same hero counts once.
        if other ~= hero and not kin[other] and (other.race == hero.race or other.job == hero.job) then
            kin[other], count = true, count + 1
        end
    end
    return count
end

-- Whether a hero would fit to those that the player has: it makes a pair or a star, or shares its race or job with two on the board.
function Store.isAdvised(heroId)
    local hero = Heroes.find(heroId)
    return Store.copiesOf(hero) >= PAIR or Store.kinOf(hero) >= KIN
end

-- The place of the card that fits best to the heroes on the board, of those that make no pair; none if none fits.
function Store.bestKin()
    local best, most = nil, KIN - 1
    for place, id in ipairs(Store.cards) do
        local hero = id ~= 0 and Heroes.find(id)
        local kin = hero and Store.copiesOf(hero) == 0 and Store.kinOf(hero) or 0
        if kin > most then best, most = place, kin end
    end
    return best
end

-- ---- A hero is dragged onto the store to be sold ----

-- The store's panel says whether the pointer is over it.
function Store.setPointedAt(isPointedAt)
    Store.isPointedAt = isPointedAt
end

function Store:onDrag(view)
    self.dragged = view.serverId
end

-- hero: none when the drag was broken off
function Store:onDrop(hero)
    if hero and self.dragged and self.isPointedAt then LuaCallCS.dispatchEventToCs("autoSellRole", self.dragged) end
    self.dragged = nil
end

-- ---- What the server tells ----

function Store:clear()
    self.cards, self.isKept, self.isPointedAt, self.dragged = {}, false, false, nil
end

function Store:onCards(store)
    local before, wereKept, new = self.cards, self.isKept, {}
    self.cards, self.isKept = store.listCardID, store.bLock
    for place, card in ipairs(self.cards) do
        -- Another copy of the same hero may come, but not in place of a card that was kept.
        if not wereKept or card ~= before[place] then table.insert(new, place) end
    end
    Events.raise("storeChanged")
    if table.concat(self.cards, " ") ~= table.concat(before, " ") then Events.raise("cardsDealt", new) end
end

function Store:onBought(purchase)
    self.cards[purchase.nBuyIndex + 1] = 0
    Events.raise("storeChanged")
end

function Store:onKept(change)
    self.isKept = change.bLock
    Events.raise("storeChanged")
end
