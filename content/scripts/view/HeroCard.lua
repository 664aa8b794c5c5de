-- All about one hero: after a right click or a long press on it, on a board, in the store or on the bid stage.
HeroCard = Panel.new("ui/HeroCard")

local PIECES = GetConfData("MatchRules").equipmentEach
local GAP, EDGE = 56, 12
-- The columns of panels at both sides, and what lies above the board with the store open and without it.
local SIDE, STORE, PLAQUE = 216, 256, 64
local REFRESH_SECONDS = 0.25
local COLOURS = { [HeroValues.HEALTH] = Colour.Parse("B03A30"), [HeroValues.ATTACK] = Colour.Parse("8C5424"), [HeroValues.POWER] = Colours.BLUE_INK }

Events.add("matchBegan", HeroCard, function() Load.ahead { HeroCard.template } end)
Events.add("matchLeft", HeroCard, HeroCard.close)
Events.add("roundMessageChangedNotify", HeroCard, HeroCard.close)
Events.add("tellAboutRole", HeroCard, function(self, clicked)
    -- There is nothing to sell or take off yet.
    if Guide.isRunning then return end
    self:open { role = clicked.role.roleData, place = BindlerCommon.instance:toInterface(Vector3(clicked.x, 1, clicked.z)) }
end)

-- A hero that nobody has yet, by its id: the card opens at a node of the interface.
function HeroCard:openAt(node, id, star)
    local corners = node.Rect:GetWorldCorners()
    self:open { id = id, star = star, place = Vector3((corners[1].X + corners[3].X) / 2, (corners[1].Y + corners[3].Y) / 2, corners[1].Z) }
end

-- A hero was clicked: one that can't be moved now is asked about.
function HeroCard:onHeroClicked(clicked)
    if not self:isInHand(clicked.role.roleData) then Events.raise("tellAboutRole", clicked) end
end

-- Whether the player may move or sell the hero at the moment.
function HeroCard:isInHand(role)
    return role ~= nil and User.isMe(role.ownerUserID) and (role.inWait or Stage.now() == Stage.PREPARE)
end

function HeroCard:onOpen(widgets)
    self.window, self.gains = self.node:Child("window"), {}
    self.foot = self.window:Child("foot")
    for place = 1, PIECES do self:onClick(self.foot:Child(tostring(place)), self.takeOff, place) end
    self:onClick(widgets.soldRoleBtn, self.sell)
    self:onClick(self.node:Child("close"), self.close)
    self:onEvent("ClickNotContainGameTipsItem", self.close)
    self:onEvent("clickIsNone", self.close)
    self:onEvent("fightEnded", self.close)
    self:onEvent("onRoleDragTransform", self.close)
    self:onEvent("equipmentChanged", function() self:show(widgets) end)
    self:onEvent("fettersChanged", function() self:show(widgets) end)
    self:followHealth(self.node)
end

-- ---- What the player does ----

function HeroCard:sell()
    Store.sell(self.data.role.serverId)
    self:close()
end

function HeroCard:takeOff(place)
    local piece = self:piece(place)
    if piece and self:isInHand(self.data.role) then Equipment.takeOff(piece.id) end
end

-- ---- What is seen ----

function HeroCard:show(widgets)
    local data, role = self.data, self.data.role
    local hero, star = Heroes.find(role and role.configId or data.id), role and role.level or data.star
    self.values = HeroValues.of(hero, star, role)
    self:showHead(widgets, hero, star)
    self:showHealth()
    widgets.roleAttack.Content = tostring(self.values.attack)
    widgets.spellPower.Content = self.values.skill and tostring(self.values.skill) or ""
    self.window:Child("skill/label"):Get(TextMulti).Content, widgets.roleSkillDesc.Content = Heroes.skillTexts(hero)
    self:showGains()
    self:showFoot(widgets, hero, star)
    self:moveBeside(data.place)
end

function HeroCard:showHead(widgets, hero, star)
    local head = self.window:Child("head")
    widgets.roleName.Content = Texts.of("hero_" .. hero.id)
    Pictures.show(head:Child("portrait"):Get(Image), "pictures/tile-" .. hero.quality)
    Pictures.show(widgets.roleAvator, Pictures.bustOf(hero))
    Pictures.show(widgets.roleStars:Get(Image), "pictures/stars-" .. star)
    for _, part in ipairs { "race", "job" } do
        Pictures.show(head:Child(part):Get(Image), "pictures/" .. part .. "-" .. hero[part])
        head:Child(part .. " name"):Get(TextMulti).Content = Texts.of(part .. "_" .. hero[part])
    end
end

-- In a fight also what is left of it.
function HeroCard:showHealth()
    local role, most = self.data.role, self.values.health
    local isHurt = role and role.hp < role.maxHp
    self.widgets.roleHpValue.Content = isHurt and role.hp .. "/" .. role.maxHp or tostring(most)
end

function HeroCard:followHealth(node)
    Tweens.After(node, REFRESH_SECONDS, function()
        if self.node ~= node then return end
        self:showHealth()
        self:followHealth(node)
    end)
end

function HeroCard:showGains()
    for _, node in ipairs(self.gains) do node:Destroy() end
    self.gains = {}
    local list = self.window:Child("gains")
    for _, gain in ipairs(self.values.gains) do
        local node = list:Child("gain"):Copy(list)
        local from, icon, text = node:Child("from"):Get(Image), node:Child("icon"), node:Child("text"):Get(TextMulti)
        Pictures.show(from, gain.quality and "pictures/tile-" .. gain.quality or gain.picture)
        icon:SetActive(gain.quality ~= nil)
        if gain.quality then Pictures.show(icon:Get(Image), gain.picture) end
        text.Content, text.Colour = "+" .. gain.amount .. (gain.isPercent and "%" or ""), COLOURS[gain.value]
        node:SetActive(true)
        table.insert(self.gains, node)
    end
    list:SetActive(#self.gains > 0)
end

function HeroCard:piece(place)
    local role = self.data.role
    local id = role and role.equipIds[place]
    return id and Equipment.pieces[id]
end

function HeroCard:showFoot(widgets, hero, star)
    local isInHand = self:isInHand(self.data.role)
    for place = 1, PIECES do
        local slot, piece = self.foot:Child(tostring(place)), self:piece(place)
        slot:Child("piece"):SetActive(piece ~= nil)
        slot:Child("off"):SetActive(piece ~= nil and isInHand)
        if piece then
            local row = GetConfData("EquipConf")[piece.kind]
            Pictures.show(slot:Child("piece"):Get(Image), "pictures/tile-" .. row.quality)
            Pictures.show(slot:Child("piece/icon"):Get(Image), row.icon1)
        end
    end
    widgets.soldRoleBtn:SetActive(isInHand)
    widgets.soldRoleMoney.Content = tostring(Store.priceOf(hero, star))
    self.foot:SetActive(isInHand or self:piece(1) ~= nil)
end

-- Beside the hero, on the side with more room, and clear of the panels around the board.
function HeroCard:moveBeside(place)
    self.window:Get(ContentSizeFitter):FitNow()
    local rect, half = self.window.Rect, self.node.Rect.Size / 2
    rect.Pivot = Vector2(0.5, 0.5)
    rect.Position = place
    local hero, size = rect.AnchoredPosition, rect.Size
    local left = hero.X > 0 and hero.X - GAP - size.X or hero.X + GAP
    -- Neither the bench nor the tags of the bid stage are covered; in a fight it keeps to its hero.
    local stage = Stage.now()
    local top, isFight = half.Y - (stage == Stage.PREPARE and STORE or PLAQUE), stage > Stage.PREPARE and stage < Stage.BID_READY
    rect.Pivot = Vector2(0, 1)
    rect.AnchoredPosition = Vector2(
        math.max(SIDE - half.X, math.min(left, half.X - SIDE - size.X)),
        not isFight and top or math.min(top, math.max(hero.Y + size.Y * 0.75, size.Y + EDGE - half.Y)))
end
