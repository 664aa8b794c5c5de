-- The tag below a hero on the bid stage: its least price, how many bid for it, the player's own bid, and who gets it.
BidTag = {}
BidTag.__index = BidTag

-- As many signs of people as there is room for; more are counted.
local MOST_SIGNS = 4
local RISE, RISE_SECONDS = 6, 0.12
local QUALITY = { Colour.Parse("D6CDBB"), Colour.Parse("63B25E"), Colour.Parse("4A86DC"), Colour.Parse("9A63CF"), Colour.Parse("EC8D2F") }
local MINE, SOLD = Colour.Parse("3A78DC"), Colours.LIGHT_WOOD

function BidTag.new(node, offer)
    local self = setmetatable({ node = node, offer = offer, hero = Heroes.find(offer.configId), count = 0 }, BidTag)
    node:Child("quality"):Get(Image).Colour = QUALITY[self.hero.quality]
    node:Child("price"):Get(TextMulti).Content = tostring(offer.minPrice)
    Pictures.show(node:Child("race"):Get(Image), "pictures/race-" .. self.hero.race)
    Pictures.show(node:Child("job"):Get(Image), "pictures/job-" .. self.hero.job)
    return self
end

-- isOver: nobody can bid any more
function BidTag:show(isChosen, isMine, isOver)
    self.node:Child("name"):Get(TextMulti).Content = Texts.of("hero_" .. self.hero.id)
    self.node:Child("glow"):SetActive(isChosen)
    self:showBidders(Bids.counts[self.offer.serverId] or 0)

    local buyer, state = Bids.buyers[self.offer.serverId], self.node:Child("state"):Get(TextMulti)
    self.node:Get(Button).IsInteractable = not isOver
    local bar = self.node:Child("mine")
    bar:SetActive(isMine or buyer ~= nil)
    bar:Get(Image).Colour = (buyer == nil or User.isMe(buyer)) and MINE or SOLD
    state.Colour = (isMine or buyer) and Colours.CREAM or Colours.BLUE_INK
    if buyer then
        state.Content = User.isMe(buyer) and Texts.of("bid_yours") or LuaCallCS.GetFightUserDataByUId(buyer).name
    elseif isOver and not isMine then
        state.Content = ""
    else
        state.Content = isMine and Texts.of("bid_mine", Bids.mine.price) or Texts.of(isChosen and "bid_chosen" or "bid_choose")
    end
end

function BidTag:showBidders(count)
    for place = 1, MOST_SIGNS do self.node:Child("people/" .. place):SetActive(place <= count and (count <= MOST_SIGNS or place == 1)) end
    local number = self.node:Child("people/count")
    number:SetActive(count == 0 or count > MOST_SIGNS)
    number:Get(TextMulti).Content = count == 0 and "–" or tostring(count)
    if count > self.count then self:rise() end
    self.count = count
end

-- Somebody has just bid.
function BidTag:rise()
    local rect = self.node.Rect
    self.place = self.place or rect.AnchoredPosition
    Sound.play("bid")
    Tweens.Value(self.node, 0, 1, 2 * RISE_SECONDS, function(way)
        rect.AnchoredPosition = Vector2(self.place.X, self.place.Y + RISE * (1 - math.abs(2 * way - 1)))
    end)
end
