-- The store in a match: five cards, new ones, and keeping them.
StoreCards = {}
StoreCards.__index = StoreCards

local CARDS, QUALITIES = GetConfData("MatchRules").cards, #GetConfData("MatchRules").copies
local PAIR = 2
local TOO_DEAR = 0.55

local DEAL, APART, SLIDE, BUY = 0.26, 0.06, 60, 0.16

local function me()
    return LuaCallCS.GetFightUserDataByUId(User.info.uid)
end

function StoreCards.new(node, hint)
    local self = setmetatable({ node = node, hint = hint, shown = {} }, StoreCards)
    local widgets = node:Get(PanelBindle)
    for place = 1, CARDS do
        local card = self:card(place)
        UIEventListener.Get(card).onLongPress = function() self:tellAbout(place) end
        UIEventListener.Get(card).onClick = function() self:buy(place) end
        hint:explain(card, function() return self:help(place) end, node)
        card:Child("card"):SetActive(false)
    end
    UIEventListener.Get(widgets.RefrushHeroStoreButton).onClick = Store.refresh
    hint:explain(widgets.RefrushHeroStoreButton, function()
        return Texts.of("store_refresh"), Texts.of("store_refresh_help", GetConfData("MatchRules").refresh)
    end, node)
    UIEventListener.Get(widgets.UnLockTeamButton).onClick = function() Store.keep(not Store.isKept) end
    hint:explain(widgets.UnLockTeamButton, function() return Texts.of("store_keep"), Texts.of("store_keep_help") end, node)
    hint:explain(node:Child("odds"), function() return Texts.of("store_odds"), Texts.of("store_odds_help") end, node)
    widgets.refreshPay.Content = tostring(GetConfData("MatchRules").refresh)

    -- A hero that is let go here is sold.
    local ground = UIEventListener.Get(node)
    ground.onEnter = function() self:pointAt(true) end
    ground.onExit = function() self:pointAt(false) end
    return self
end

function StoreCards:pointAt(isPointedAt)
    Store.setPointedAt(isPointedAt)
    self:showSale()
end

-- What the hero brings that is held above the store.
function StoreCards:showSale()
    local hero = Store.isPointedAt and Store.dragged and LuaCallCS.GetRoleDataBySvrId(User.info.uid, Store.dragged)
    local node = self.node:Child("sell")
    node:SetActive(hero and true or false)
    if not hero then return end
    Pictures.showHead(node:Child("portrait"), hero.configId)
    node:Child("text"):Get(TextMulti).Content = Texts.of("store_sell", Store.priceOf(Heroes.find(hero.configId), hero.level))
end

function StoreCards:card(place)
    return self.node:Child("cards/" .. place)
end

function StoreCards:buy(place)
    if (Store.cards[place] or 0) ~= 0 then Store.buy(place) end
end

function StoreCards:tellAbout(place)
    if (Store.cards[place] or 0) == 0 then return end
    self.hint:hide()
    HeroCard:openAt(self:card(place), Store.cards[place], 1)
end

-- What the hero does, its race and job, and why the card is grey.
function StoreCards:help(place)
    if Store.dragged or not Store.cards[place] then return nil end
    local id = Store.cards[place]
    if id == 0 then return Texts.of("store_sold"), Texts.of("store_sold_help") end
    local hero = Heroes.find(id)
    local skill, text = Heroes.skillTexts(hero)
    local missing = hero.quality - me().crystal
    if missing > 0 then text = Texts.of("store_too_dear", missing) .. "\n" .. text end
    return Texts.of("hero_" .. hero.id) .. " · " .. skill, text .. "\n" .. Heroes.kindsOf(hero)
end

-- They can be bought before they lie there.
function StoreCards:deal(places)
    if not self.node.IsActive then return end
    for order, place in ipairs(places) do
        Motion.deal(self:card(place):Child("card"), (order - 1) * APART, SLIDE, DEAL, function() Sound.play("card_flip") end)
    end
end

function StoreCards:show()
    local user = me()
    if not user then return end
    local best = Store.bestKin()
    for place = 1, CARDS do self:showCard(place, Store.cards[place] or 0, user.crystal, place == best) end

    local odds = GetConfData("MatchRules").odds[user.level]
    for quality = 1, QUALITIES do
        self.node:Child("odds/" .. quality .. "/text"):Get(TextMulti).Content = (odds and odds[quality] or 0) .. "%"
    end
    self.node:Child("keep/kept"):SetActive(Store.isKept)
end

function StoreCards:showCard(place, id, gold, isAdvised)
    local node = self:card(place)
    local card = node:Child("card")
    -- Before the first round nothing was dealt yet.
    node:Child("sold"):SetActive(Store.cards[place] == 0)
    if id == 0 then
        if self.shown[place] then
            Motion.shrinkAway(card, BUY)
            self.hint:forget(node)
        end
        self.shown[place] = nil
        return
    end

    local hero, widgets = Heroes.find(id), node:Get(PanelBindle)
    if self.shown[place] ~= hero then
        Motion.comeBack(card)
        self.hint:forget(node)
        self.shown[place] = hero
        Pictures.show(widgets.heroCard, "pictures/card-back-" .. hero.quality)
        Pictures.show(widgets.heroImg, Pictures.bustOf(hero))
        Pictures.show(card:Child("kinds/race"):Get(Image), "pictures/race-" .. hero.race)
        Pictures.show(card:Child("kinds/job"):Get(Image), "pictures/job-" .. hero.job)
    end
    widgets.heroName.Content, widgets.price.Content = Texts.of("hero_" .. hero.id), tostring(hero.quality)
    card:Get(CanvasGroup).Alpha = hero.quality <= gold and 1 or TOO_DEAR

    -- One mark at most: a star is better than a pair, and a pair better than kin.
    local copies = Store.copiesOf(hero)
    local completes = copies >= PAIR
    card:Child("star"):SetActive(completes)
    card:Child("glow"):SetActive(completes)
    widgets.haveCountBg:SetActive(copies == 1)
    widgets.recommond:SetActive(isAdvised)
end
