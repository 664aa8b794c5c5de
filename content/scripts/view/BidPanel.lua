-- A bid round: the player chooses one of the heroes on the stage and says a price. The highest bid wins.
BidPanel = Panel.new("ui/BidPanel")

local BIDDING = 7
local PLACES = 6
local QUALITY = { Colour.Parse("D6CDBB"), Colour.Parse("63B25E"), Colour.Parse("4A86DC"), Colour.Parse("9A63CF"), Colour.Parse("EC8D2F") }
local CREAM, BLUE = Colour.Parse("FFF3DC"), Colour.Parse("2F62B8")

function BidPanel:onRound(round)
    if round.stageValue == BIDDING then self:open() else self:close() end
end

Events.add("matchBegan", BidPanel, function() Load.ahead({ BidPanel.template }) end)
Events.add("roundMessageChangedNotify", BidPanel, BidPanel.onRound)
Events.add("matchLeft", BidPanel, BidPanel.close)

local function gold()
    return LuaCallCS.GetFightUserDataByUId(User.info.uid).crystal
end

function BidPanel:onOpen(widgets)
    self.offers, self.chosen = {}, nil
    for place, offer in pairs(LuaCallCS.GetBidRoundData().roleList) do self.offers[place] = offer end
    for place = 1, PLACES do
        local tag, offer = widgets.buyGrid:Child(tostring(place)), self.offers[place]
        tag:SetActive(offer ~= nil)
        if offer then
            self:describe(tag, offer)
            self:onClick(tag, self.choose, offer)
        end
    end
    self:onClick(widgets.minusButton, self.change, -1)
    self:onClick(widgets.addButton, self.change, 1)
    self:onClick(widgets.buyButton, self.bid)
    self:onClick(widgets.giveUpButton.Object, Bids.withdraw)
    self:onEvent("bidsChanged", function() self:show(widgets) end)
    self:onEvent("PlayerPropUpdate", function() self:show(widgets) end)
    self:addPeople(widgets.Object:Child("people/person"))
    self:onEvent("readyChanged", self.showReady)
    self:choose(self:myOffer() or self.offers[1])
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

function BidPanel:describe(tag, offer)
    local hero = Heroes.find(offer.configId)
    tag:Child("quality"):Get(Image).Colour = QUALITY[hero.quality]
    tag:Child("price"):Get(TextMulti).Content = tostring(offer.minPrice)
    Pictures.show(tag:Child("race"):Get(Image), "pictures/race-" .. hero.race)
    Pictures.show(tag:Child("job"):Get(Image), "pictures/job-" .. hero.job)
end

-- ---- What the player does ----

function BidPanel:choose(offer)
    self.chosen = offer
    if not offer then return end
    self.price = self:myOffer() == offer and Bids.mine.price or offer.minPrice
    Pictures.showHead(self.widgets.Object:Child("bar/portrait"), offer.configId)
    -- The stage puts its light on the hero.
    LuaCallCS.dispatchEventToCs("bidActionClickRole", offer.serverId)
    self:show(self.widgets)
end

function BidPanel:change(step)
    if not self.chosen then return end
    self.price = math.max(self.chosen.minPrice, math.min(self.price + step, gold()))
    self:show(self.widgets)
end

function BidPanel:bid()
    if self.chosen then Bids.bid(self.chosen.serverId, self.price) end
end

-- ---- What is seen ----

function BidPanel:show(widgets)
    if not self.chosen then return end
    local mine, chosen = self:myOffer(), self.chosen
    for place, offer in ipairs(self.offers) do self:showTag(widgets.buyGrid:Child(tostring(place)), offer, offer == mine) end

    widgets.hasGoldTxt.Content, widgets.buyPriceTxt.Content = tostring(gold()), tostring(self.price)
    widgets.roleNameTxt.Content = Texts.of("hero_" .. Heroes.find(chosen.configId).id)
    widgets.buttonTxt.Content = Texts.of(mine == chosen and "bid_change" or "bid_bid")
    widgets.buyButton:Get(Button).IsInteractable = self.price <= gold() and not (mine == chosen and Bids.mine.price == self.price)
    widgets.giveUpButton.Object:SetActive(mine ~= nil)
end

function BidPanel:showTag(tag, offer, isMine)
    local count, state = Bids.counts[offer.serverId] or 0, tag:Child("state"):Get(TextMulti)
    tag:Child("name"):Get(TextMulti).Content = Texts.of("hero_" .. Heroes.find(offer.configId).id)
    tag:Child("count"):Get(TextMulti).Content = count > 0 and tostring(count) or "–"
    tag:Child("people"):SetActive(count > 0)
    tag:Child("glow"):SetActive(offer == self.chosen)
    tag:Child("mine"):SetActive(isMine)
    state.Content = isMine and Texts.of("bid_mine", Bids.mine.price) or Texts.of(offer == self.chosen and "bid_chosen" or "bid_choose")
    state.Colour = isMine and CREAM or BLUE
end
