-- The things of the guided match: a sword to find and to give, cards to click, paper bits, and the coin at the end. They lie on
-- the panel, and tell GuideSteps what the player does with them.
GuideThings = {}

local FLY_SECONDS, SHRINK_SECONDS = 0.45, 0.25
local CARD_HEIGHT = 260

local panel, sword, bag, card, cardPlace

function GuideThings.start(guidePanel)
    panel = guidePanel
    local node = panel.widgets.Object
    sword, bag, card = node:Child("sword"), node:Child("bag"), node:Child("card")
    cardPlace = card.Rect.AnchoredPosition
    panel:onClick(sword, function() GuideSteps.hear("sword") end)
    panel:onClick(card, function() GuideSteps.hear("card") end)
    GuideThings.handlePiece(bag:Child("piece"))
end

-- ---- The sword ----

-- On its cell.
function GuideThings.showSword()
    local at = panel:placeOf { cell = GuideServer.swordCell }
    sword.Rect.AnchoredPosition = Vector2(at.X, at.Y + 20)
    sword:SetActive(true)
end

-- It flies into the bag.
function GuideThings.takeSword()
    bag:SetActive(true)
    local at = panel:placeOf { thing = "bag/slot" }
    Tweens.AnchoredMove(sword.Rect, Vector2(at.X, at.Y), FLY_SECONDS):OnComplete(function()
        sword:SetActive(false)
        bag:Child("piece"):SetActive(true)
    end)
end

-- The player drags it to Rowan, or clicks on it and then on him.
function GuideThings.handlePiece(piece)
    local isChosen = false
    local function choose(isNow)
        isChosen = isNow
        piece:Child("chosen"):SetActive(isNow)
    end

    HeldPiece.new(piece, panel.widgets.Object, function() choose(not isChosen) end, function(hero)
        choose(false)
        GuideSteps.hear(hero == GuideServer.ROWAN and "worn" or "missed")
        return hero == GuideServer.ROWAN
    end)
    panel:onEvent("giveServerId2Lua", function(_, hero)
        -- The press was for the sword, or for nothing; it begins no move.
        LuaCallCS.putRoleDown()
        if isChosen and hero.serverId == GuideServer.ROWAN then GuideSteps.hear("worn") end
    end)
end

function GuideThings.giveSword()
    bag:SetActive(false)
end

-- ---- Cards ----

function GuideThings.deal()
    local rect = card.Rect
    rect.AnchoredPosition = Vector2(cardPlace.X, cardPlace.Y + CARD_HEIGHT)
    card.Transform.LocalScale = Vector3(1, 1, 1)
    card:SetActive(true)
    Tweens.AnchoredMove(rect, cardPlace, FLY_SECONDS)
end

function GuideThings.giveCard()
    Tweens.Scale(card.Transform, Vector3(0, 0, 1), SHRINK_SECONDS):OnComplete(function() card:SetActive(false) end)
end

-- ---- The end ----

function GuideThings.celebrate()
    PaperBits.rain(panel.widgets.Object:Child("paper"))
end

-- A coin falls beside Rowan, and below him the player chooses.
function GuideThings.offerNext()
    EntryPanel.loadAhead()
    local at, coin, choice = panel:placeOf({ hero = GuideServer.ROWAN }, 0), panel.widgets.Object:Child("coin"), panel.widgets.Object:Child("end")
    coin:SetActive(true)
    coin.Rect.AnchoredPosition = Vector2(at.X + 72, at.Y + 300)
    Tweens.AnchoredMove(coin.Rect, Vector2(at.X + 72, at.Y), FLY_SECONDS)
    choice:SetActive(true)
    -- There is nothing left to skip.
    panel.widgets.guideOut:SetActive(false)
    choice.Rect.AnchoredPosition = Vector2(at.X, at.Y - 110)
end
