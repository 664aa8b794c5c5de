-- What lies around the board in a match: the part of the round and its time, the store, gold and level, the players, and what
-- the heroes give each other.
MatchPanel = Panel.new("ui/MatchPanel")

local LAST_SECONDS = 5
-- So long before its end a bid round is seen again.
local RETURN_SECONDS = 2
local FLIP, READY_FLIP, BEAT, BEAT_SIZE = 0.24, 0.16, 0.24, 1.12
local CALM, TOO_MANY = Colour.Parse("5B9CF5"), Colour.Parse("FF8C78")

-- All that the store, the bid stage, the list of fetters and the equipment may show.
function MatchPanel.pictures()
    local pictures = {}
    for list, part in pairs { races = "race", jobs = "job" } do
        for key in pairs(Heroes.kinds()[list]) do
            table.insert(pictures, "pictures/" .. part .. "-" .. key)
            table.insert(pictures, "pictures/" .. part .. "-" .. key .. "-off")
        end
    end
    for quality in ipairs(GetConfData("MatchRules").copies) do table.insert(pictures, "pictures/card-back-" .. quality) end
    for _, hero in ipairs(Heroes.all()) do table.insert(pictures, Pictures.bustOf(hero)) end
    for _, piece in pairs(GetConfData("EquipConf")) do
        table.insert(pictures, "pictures/tile-" .. piece.quality)
        table.insert(pictures, piece.icon1)
    end
    return pictures
end

Events.add("matchBegan", MatchPanel, function()
    Load.ahead { MatchPanel.template }
    Load.ahead(MatchPanel.pictures())
end)
-- A guided match shows only what its steps need.
Events.add("enterFightScene", MatchPanel, function() if not Guide.isRunning then MatchPanel:open() end end)
Events.add("matchLeft", MatchPanel, MatchPanel.close)

function MatchPanel:onOpen(widgets)
    self.phase, self.isReady = nil, false
    local table = widgets.Object:Child("table")
    self.hint = Hint.new(widgets.Object:Child("hint"))
    self.store = StoreCards.new(table:Child("store"), self.hint)
    self.purse = Purse.new(table:Child("purse"), self.hint)
    self.players = PlayersList.new(table:Child("players"))
    self.fetters = FetterList.new(table:Child("fetters"), function() self:showFight() end)
    self.damage = DamageList.new(table:Child("damage"))
    self.rivals = RivalsBar.new(widgets.Object:Child("rivals"))
    self.watched = WatchedTable.new(widgets.Object:Child("watched"))
    self.equipment = EquipmentList.new(table:Child("equipment"), widgets.Object, self.hint)
    self.found = FoundPiece.new(widgets.Object:Child("found"), self.equipment)
    self.tag = HeroTag.new(widgets.Object:Child("tag"))

    self:onClick(widgets.setUpButton, function() SettingsPanel:open() end)
    self:onClick(widgets.fightHelpButton, function() HelpPanel:open() end)
    -- The ring, and the plate that says what it does.
    for _, button in ipairs { widgets.startBattle, widgets.Object:Child("plaque/plate") } do self:onClick(button, self.switchReady) end
    self:onClick(widgets.upgradeButton, Store.train)
    self:onClick(widgets.Object:Child("enter"), function() BidPanel:pressBid() end)
    self:onClick(widgets.Object:Child("escape"), function()
        if not self.equipment:putDown() and not HeldPiece.emptyHand() then SettingsPanel:open() end
    end)
    self:onClick(widgets.heroStoreButton, self.shop)
    self:onClick(widgets.Object:Child("boards"), function() Match.watch(User.info.uid) end)
    self:onClick(table:Child("store/close"), self.openStore, false)
    local train = GetConfData("MatchRules").train
    self.hint:explain(widgets.upgradeButton, function() return Texts.of("match_train", train.experience), Texts.of("match_train_help") end)

    self:onEvent("roundMessageChangedNotify", self.onRound)
    self:onEvent("boardWatched", self.onWatched)
    self:onEvent("onRoleDragTransform", function() Sound.play("drag_start") end)
    self:onEvent("roleSellSuccess", self.onSold)
    self:onEvent("systemSellRoleShowEffect", self.onSentAway)
    self:onEvent("onRoleDragEndTransform", function() self.store:showSale() end)
    -- Which heroes the player has tells which cards fit.
    for _, type in ipairs { "storeChanged", "waitChange", "roleLevelup" } do
        self:onEvent(type, function() self.store:show() end)
    end
    self:onEvent("cardsDealt", function(_, places) self.store:deal(places) end)
    self:onEvent("PlayerPropUpdate", self.showPlayers)
    self:onEvent("userBattleReady", self.showPlayers)
    self:onEvent("damageChanged", self.showFight)
    self:onEvent("onPlayerWeekOut", self.showPlayers)
    self:onEvent("readyChanged", self.showReady)
    self:onEvent("heroSold", self.onHeroSold)
    self:onEvent("equipmentChanged", self.showFight)
    self:onEvent("dropsChanged", self.showFight)
    self:onEvent("rolePointedAt", function(_, role) self.tag:pointAt(role) end)
    self:onEvent("tellAboutRole", function() self.tag:pointAt(nil) end)
    self:onEvent("giveServerId2Lua", function(_, hero) if not self.equipment:onHero(hero) then HeroCard:onHeroClicked(hero) end end)
    self:onEvent("fettersChanged", function() self:showHeroes() end)
    self:onEvent("fetterChosen", function(_, id) self.fetters:choose(id) end)
    -- The players' figures, of whom one strikes the other, stand beside the board.
    self:onEvent("fightEnded", self.moveCamera)
    self:onStage()
end

function MatchPanel:onClose()
    self.clock:Kill()
    Store.setPointedAt(false)
    self:markLeaving({})
end

function MatchPanel:show()
    self.fetters:show()
    self:showPlayers()
    self:showRound()
end

function MatchPanel:onStage()
    self:openStore(Stage.now() == Stage.PREPARE and not Match.watched())
end

function MatchPanel:onRound()
    if Match.isBidding() then Match.goBack() end
    self:onStage()
    self:showRound()
    self:showPlayers()
    if Stage.now() == Stage.PREPARE or Stage.now() == Stage.BID_READY then Sound.play("round_start") end
end

-- Told of the heroes on the board that is being watched.
function MatchPanel:onSold()
    if LuaCallCS.getCurrentViewUid() == User.info.uid then Sound.play("sell") end
end

-- The server had no room for a hero on the board that is seen. Its coins are heard as with any other sale.
-- One whose model is still being loaded hasn't been seen yet.
function MatchPanel:onSentAway(hero)
    if hero then Effects.playAt("sold", hero.Position) end
end

-- The store buys for the player's own board: that is seen again too.
function MatchPanel:shop()
    Match.goBack()
    self:openStore(true)
end

function MatchPanel:openStore(isOpen)
    self.widgets.Object:Child("table/store"):SetActive(isOpen)
    self.widgets.heroStoreButton:SetActive(not isOpen and not Match.isBidding())
    self.hint:hide()
    if isOpen then Events.raise("storeOpened") else self.store:pointAt(false) end
    self:moveCamera()
end

-- Close to a fight, but who buys sees the bench.
function MatchPanel:moveCamera()
    local scene = LuaCallCS.GetCopySceneDataByUserId(User.info.uid)
    local isFighting = Stage.now() == Stage.MEET or Stage.now() == Stage.FIGHT and not (scene and scene.isOver)
    LuaCallCS.watchFightClosely(isFighting and not self.widgets.Object:Child("table/store").IsSelfActive)
end

-- Others change what a hero is worth to the player.
function MatchPanel:showHeroes()
    self.fetters:show()
    self:showFight()
    self.store:show()
    self:showPlaces()
end

-- ---- Whose board is seen ----

-- Above another's board the store would only be in the way.
function MatchPanel:onWatched()
    local isAway = Match.watched() ~= nil
    if isAway ~= self.isAway then self:openStore(Stage.now() == Stage.PREPARE and not isAway) end
    self:showWatched()
end

-- In a bid round either the heroes on offer are seen, or a board with all that belongs to it.
function MatchPanel:showWatched()
    self.isAway = Match.watched() ~= nil
    local node, isAtBids = self.widgets.Object, Match.isBidding() and not self.isAway
    node:Child("table"):SetActive(not isAtBids)
    node:Child("boards"):SetActive(isAtBids and self:canBeReady())
    if BidPanel.node and Match.isBidding() then BidPanel.node:SetActive(isAtBids) end
    self.watched:show()
    self.found:show()
    self.players:show()
end

-- The winners of the bids are shown on the stage.
function MatchPanel:onHeroSold()
    Match.goBack()
    self:showWatched()
    self:showReady()
end

-- ---- The round ----

function MatchPanel:canBeReady()
    return Stage.now() == Stage.PREPARE or Stage.now() == Stage.BIDDING and not next(Bids.buyers)
end

function MatchPanel:switchReady()
    if self:canBeReady() then Match.setReady(not Match.isReady()) end
end

function MatchPanel:showRound()
    local round, plaque = LuaCallCS.getCurrentRoundData(), self.widgets.Object:Child("plaque")
    if self.phase and self.phase ~= Stage.now() then
        Motion.flip(plaque, FLIP, function() self:showPhase() end)
    else
        self:showPhase()
    end
    self.phase = Stage.now()
    self:showFight()
    self:showReady()
    self:showWatched()
    self:runClock(plaque:Child("ready/ring"):Get(Image))
    -- Until the first round the program still knows the last match's.
    self.purse:showIncome(round and Stage.now() > Stage.OPENING and round:getRoundExpandInfoByUid(User.info.uid) or nil)
end

function MatchPanel:showPhase()
    local round = LuaCallCS.getCurrentRoundData()
    self.widgets.gameRoundText.Content = Texts.of("match_round", round and math.max(round.roundNumber, 1) or 1)
    self.widgets.Object:Child("plaque/phase"):Get(TextMulti).Content = Texts.of("match_phase_" .. math.min(Stage.now(), Stage.BIDDING))
end

-- As long as heroes fight, who fights stands above the board, and what they do where the equipment was. What is found then comes
-- to the equipment.
function MatchPanel:showFight()
    local hasRival = self.rivals:show()
    self.widgets.Object:Child("plaque"):SetActive(not hasRival)
    self.found:show()
    self.equipment:show()
    local hasDamage = self.damage:show(hasRival and not Equipment.found())
    if hasDamage or self.fetters.isWhole then self.equipment.node:SetActive(false) end
    if self.fetters.isWhole then self.damage.node:SetActive(false) end
end

function MatchPanel:showReady()
    local ready, plate, isReady = self.widgets.startBattle, self.widgets.Object:Child("plaque/plate"), Match.isReady()
    local function turn()
        ready:Child("can"):SetActive(self:canBeReady() and not Match.isReady())
        ready:Child("is"):SetActive(self:canBeReady() and Match.isReady())
    end
    if isReady and not self.isReady then Motion.flip(ready, READY_FLIP, turn) else turn() end
    self.isReady = isReady
    plate:SetActive(self:canBeReady())
    plate:Child("is"):SetActive(isReady)
    plate:Child("key cap"):SetActive(not isReady)
    self.players:show()
end

function MatchPanel:runClock(ring)
    if self.clock then self.clock:Kill() end
    local left, shown = RoundClock.left(), nil
    self.clock = Tweens.Value(self.node, left, 0, left, function(seconds)
        ring.FillAmount = seconds / RoundClock.seconds
        local whole = math.ceil(seconds)
        if whole == shown then return end
        if shown then self:tick(whole) end
        if whole == RETURN_SECONDS and Match.isBidding() then Match.goBack() end
        shown = whole
        self.widgets.timeDown.Content = tostring(whole)
        self.rivals:showSeconds(whole)
        ring.Colour = whole <= LAST_SECONDS and Colours.WARNING or CALM
        self:showPlaces()
    end):SetEase(Ease.Linear)
end

function MatchPanel:tick(seconds)
    if not self:canBeReady() or seconds > LAST_SECONDS then return end
    Motion.beat(self.widgets.timeDown.Object, BEAT_SIZE, BEAT)
    Sound.play(seconds == 0 and "tick_last" or "tick")
end

-- ---- The player's own ----

function MatchPanel:showPlayers()
    self.rivals:show()
    self.players:show()
    self.store:show()
    local user, rules = LuaCallCS.GetFightUserDataByUId(User.info.uid), GetConfData("MatchRules")
    if not user then return end

    local widgets, level = self.widgets, self.widgets.Object:Child("table/level")
    local needed = rules.toNextLevel[user.level]
    self.purse:show(user.crystal)
    widgets.levelText.Content = tostring(user.level)
    widgets.curExpRate.Content = needed and user.exp .. Colours.tag(Colours.DIM_CREAM, "/" .. needed) or ""
    level:Child("bar"):Get(Slider).Value = needed and user.exp / needed or 1
    widgets.upgradeButton:SetActive(needed ~= nil)
    level:Child("highest"):SetActive(needed == nil)
    widgets.upgradeButton:Get(Button).IsInteractable = user.crystal >= rules.train.gold
    widgets.upgradeButton:Child("label"):Get(TextMulti).Content = Texts.of("match_train", rules.train.experience)
    widgets.upgradeButton:Child("price"):Get(TextMulti).Content = tostring(rules.train.gold)
    self:showPlaces()
end

-- How many heroes stand on the board, of those that may.
function MatchPanel:showPlaces()
    local user, board = LuaCallCS.GetFightUserDataByUId(User.info.uid), LuaCallCS.GetCopyUserData(User.info.uid)
    if not user or not board then return end
    local count = #board:getFightRoleDatas()
    local text = Colours.tag(count > user.population and TOO_MANY or Colours.CREAM, count .. "/" .. user.population)
    self.widgets.Object:Child("table/level/places"):Get(TextMulti).Content = Texts.of("match_places", text)
    Lineup.look()
    Bench.sort()
    self:markLeaving(Lineup.leaving)
end

-- Those who will have to go back to the bench stand on red, as no hero of one's own does otherwise.
function MatchPanel:markLeaving(heroes)
    self:colourStands(self.marked or {}, true)
    self:colourStands(heroes, false)
    self.marked = heroes
end

function MatchPanel:colourStands(heroes, isOwn)
    for _, id in ipairs(heroes) do
        local role = LuaCallCS.onLuaGetRole(id)
        if role and role.Bindler then role.Bindler:showOwner(isOwn, role.roleData.level) end
    end
end
