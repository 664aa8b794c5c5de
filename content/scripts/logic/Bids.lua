-- The player's bid in a bid round, and how many bid for each hero. The heroes themselves: LuaCallCS():GetBidRoundData().
-- "mine" is { hero, price }, by the hero's id on the stage; "buyers" tells who got which in the end, "sold" which went last. Tells "bidsChanged".
Bids = { mine = nil, counts = {}, buyers = {}, sold = nil }

function Bids.start()
    Events.add("matchBegan", Bids, Bids.clear)
    Events.add("bidRoundStart", Bids, Bids.clear)
    Events.add("onBidResultShowAction", Bids, Bids.onSold)
    Link.listen("Fight/rushBuyBidPush", Bids, Bids.onCount)
    Link.listen("Fight/reconnectRush", Bids, Bids.comeBack)
end

-- There is one bid for each player: a later one raises it, or moves it to another hero.
function Bids.bid(hero, price)
    Link.ask("Fight/rushBuyBid", { roleSvrID = hero, price = price }, Bids, function(self, reply)
        self:take(reply, { hero = reply.roleSvrID, price = reply.price })
    end)
end

function Bids.withdraw()
    if not Bids.mine then return end
    Link.ask("Fight/rushBuyUnBid", { roleSvrID = Bids.mine.hero }, Bids, function(self, reply) self:take(reply, nil) end)
end

function Bids:take(reply, bid)
    if reply.nCode ~= 0 then
        Toast.refuse(LuaGetErrorCodeText(reply.nCode))
        return
    end
    self.mine = bid
    Events.raise("bidsChanged")
end

function Bids:clear()
    self.mine, self.counts, self.buyers, self.sold = nil, {}, {}, nil
    Events.raise("bidsChanged")
end

function Bids:onCount(push)
    self.counts[push.rushBuyRoleSvrId] = push.buyCount
    Events.raise("bidsChanged")
end

-- Once for each hero that somebody gets; told "heroSold" with its id on the stage.
function Bids:onSold(outcomes)
    for place = 1, #outcomes do
        local outcome = outcomes[place]
        if not outcome.isPassBuy then
            self.buyers[outcome.rushBuyRoleId], self.sold = outcome.userId, outcome.rushBuyRoleId
            Events.raise("heroSold", outcome.rushBuyRoleId)
        end
    end
end

function Bids:comeBack(bids)
    local own = bids.listBidInfo[1]
    self.mine, self.counts, self.buyers, self.sold = own and { hero = own.roleSvrID, price = own.price }, {}, {}, nil
    for _, push in ipairs(bids.bidData) do self.counts[push.rushBuyRoleSvrId] = push.buyCount end
    Events.raise("bidsChanged")
end
