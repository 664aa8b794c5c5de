-- A bid round: the player chooses one of the heroes on the stage and says a price. The highest bid wins. In the end the
-- panel tells who gets which.
BidPanel = Panel.new("ui/BidPanel")

local PLACES = GetConfData("MatchRules").bidHeroes

function BidPanel:onRound(round)
    if round.stageValue < Stage.BIDDING or round.stageValue > Stage.BID_END then
        self:close()
    elseif self.widgets and round.stageValue > Stage.BIDDING then
        self:endBidding()
    else
        self:open()
    end
end

Events.add("matchBegan", BidPanel, function() Load.ahead({ BidPanel.template }) end)
Events.add("roundMessageChangedNotify", BidPanel, BidPanel.onRound)
Events.add("matchLeft", BidPanel, BidPanel.close)

local function gold()
    return LuaCallCS.GetFightUserDataByUId(User.info.uid).crystal
end

function BidPanel:onOpen(widgets)
    self.offers, self.tags, self.chosen, self.isOver = {}, {}, nil, false
    for place, offer in pairs(LuaCallCS():GetBidRoundData().roleList) do self.offers[place] = offer end
    for place = 1, PLACES do
        local tag, offer = widgets.buyGrid:Child(tostring(place)), self.offers[place]
        tag:SetActive(offer ~= nil)
        if offer then
            self.tags[place] = BidTag.new(tag, offer)
            self:onClick(tag, self.choose, offer)
            UIEventListener.Get(tag).onLongPress = function() HeroCard:openAt(tag, offer.configId, offer.level) end
        end
    end
    self:onClick(widgets.minusButton, self.change, -1)
    self:onClick(widgets.addButton, self.change, 1)
    self:onClick(widgets.buyButton, self.bid)
    self:onClick(widgets.giveUpButton.Object, Bids.withdraw)
    self:onEvent("bidsChanged", function() self:show(widgets) end)
    self:onEvent("heroSold", self.onSold)
    self:onEvent("PlayerPropUpdate", function() self:show(widgets) end)
    self:onEvent("boardWatched", self.onWatched)
    self:addPeople(widgets.Object:Child("people/person"))
    self:onEvent("readyChanged", self.showReady)
    self:choose(self:myOffer() or self.offers[1])
    if Bids.sold then self:showSale(Bids.sold) end
    if Stage.now() > Stage.BIDDING then self:endBidding() end
end

-- Those who may bid.
function BidPanel:addPeople(example)
    self.people = {}
    for _, user in pairs(LuaCallCS.GetFightUserDataList()) do
        if user.hp > 0 then
            local person = example:Copy(example.Parent)
            Pictures.showHead(person:Child("portrait"), user.headIcon)
            person:SetActive(true)
            self.people[user.uid] = person
        end
    end
    self:showReady()
end

function BidPanel:showReady()
    for uid, person in pairs(self.people) do person:Child("ready"):SetActive(Match.ready[uid] == true) end
end

function BidPanel:myOffer()
    for _, offer in ipairs(self.offers) do
        if Bids.mine and Bids.mine.hero == offer.serverId then return offer end
    end
end

-- ---- What the player does ----

function BidPanel:choose(offer)
    if not offer or self.isOver then return end
    self.chosen = offer
    self.price = self:myOffer() == offer and Bids.mine.price or offer.minPrice
    Pictures.showHead(self.widgets.Object:Child("bar/portrait"), offer.configId)
    -- The stage puts its light on the hero.
    LuaCallCS.dispatchEventToCs("bidActionClickRole", offer.serverId)
    self:show(self.widgets)
end

-- Back from a board the stage has forgotten who was lit.
function BidPanel:onWatched()
    if self.chosen and not Match.watched() then LuaCallCS.dispatchEventToCs("bidActionClickRole", self.chosen.serverId) end
end

function BidPanel:change(step)
    if not self.chosen then return end
    self.price = math.max(self.chosen.minPrice, math.min(self.price + step, gold()))
    self:show(self.widgets)
end

function BidPanel:pressBid()
    if self.widgets and not self.isOver and self.widgets.buyButton:Get(Button).IsInteractable then self:bid() end
end

function BidPanel:bid()
    if self.chosen then Bids.bid(self.chosen.serverId, self.price) end
end

-- ---- What is seen ----

function BidPanel:show(widgets)
    if not self.chosen then return end
    local mine, chosen = self:myOffer(), self.chosen
    for place, offer in ipairs(self.offers) do self.tags[place]:show(offer == chosen, offer == mine, self.isOver) end

    self:showNews(widgets.Object:Child("about"):Get(TextMulti))
    widgets.hasGoldTxt.Content, widgets.buyPriceTxt.Content = tostring(gold()), tostring(self.price)
    widgets.roleNameTxt.Content = Texts.of("hero_" .. Heroes.find(chosen.configId).id)
    widgets.buttonTxt.Content = Texts.of(mine == chosen and "bid_change" or "bid_bid")
    widgets.buyButton:Get(Button).IsInteractable = self.price <= gold() and not (mine == chosen and Bids.mine.price == self.price)
    widgets.giveUpButton.Object:SetActive(mine ~= nil)
    widgets.Object:Child("bar/missing"):Get(TextMulti).Content = self.price > gold() and Texts.of("store_too_dear", self.price - gold()) or ""
end

function BidPanel:endBidding()
    self.isOver = true
    self.widgets.panelGroup:SetActive(false)
    self:show(self.widgets)
end

-- The light goes to each hero that somebody gets.
function BidPanel:onSold(hero)
    Sound.play("bid_hammer")
    self:showSale(hero)
end

function BidPanel:showSale(hero)
    LuaCallCS.dispatchEventToCs("bidActionClickRole", hero)
    for _, offer in ipairs(self.offers) do
        if offer.serverId == hero then self.chosen = offer end
    end
    self:endBidding()
end

-- What it is about, and then who gets what.
function BidPanel:showNews(label)
    label.sId = ""
    if not Bids.sold then
        label.Content = Texts.of("bid_about")
        return
    end
    local buyer, name = Bids.buyers[Bids.sold], Texts.of("hero_" .. Heroes.find(self.chosen.configId).id)
    label.Content = User.isMe(buyer) and Texts.of("bid_won", name) or Texts.of("bid_sold", LuaCallCS.GetFightUserDataByUId(buyer).name, name)
end
