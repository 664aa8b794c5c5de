-- The story of the guided match, told from top to bottom in "tell". It runs as a coroutine that goes on once a frame, so a step
-- can wait for the player in the middle of a line.
GuideSteps = {}

local ROWAN, SECOND, THIRD = GuideServer.ROWAN, GuideServer.SECOND, GuideServer.THIRD
local HIS_CELL, NEXT_CELL = 36, 37

-- Seconds: how long a speech stands when there is nothing to do.
local SPEECH = 5
-- Who does nothing is shown the way, told it plainly, and at last it is done for them; also after so many wrong tries.
local REMIND, EXPLAIN, DO_IT, MOST_WRONG = 6, 12, 24, 3
local SHOW = 2.6
-- Of a fight: from the enemy's coming to its first part and to the first step, and after the last fall.
local MEET, TO_FIRST_STEP, LAST_FALL = 3, 5, 2
local LONGEST_FIGHT = 25
local STRIKE, WALK = 3, 1

-- What is said before and after each, what it leaves the rival, and what the player has learnt from it.
local FIGHTS = {
    { before = "guide_meet", after = "guide_won", health = 90, learnt = "fought" },
    { before = "guide_kinds", after = "guide_end", health = 80, learnt = "won" },
}

-- What the program tells of, and the panel: by its name what came with it, since it was last asked for.
local heard = {}
local TOLD = {
    "loadCopySceneComplete", "onRoleDragTransform", "onRoleDragEndTransform", "guideCSBattleActionUpRole",
    "guideCSBattleActionDownRole", "guideCSBattleRoundResult",
}

local story
local isAway = false

for _, type in ipairs(TOLD) do
    Events.add(type, heard, function(_, data) heard[type] = data == nil or data end)
end
Events.add("focusBack", GuideSteps, function() isAway = true end)
Events.add("focusFront", GuideSteps, function() isAway = false end)

-- The player has done something on the panel.
function GuideSteps.hear(name)
    heard[name] = true
end

local function take(name)
    local data = heard[name]
    heard[name] = nil
    return data
end

local function forget()
    for name in pairs(heard) do heard[name] = nil end
end

-- ---- Waiting ----

-- Until the next frame; gives its seconds.
local nextFrame = coroutine.yield

local function pause(seconds)
    while seconds > 0 do seconds = seconds - nextFrame() end
end

local function waitFor(name, atMost)
    local left = atMost or math.huge
    while not heard[name] and left > 0 do left = left - nextFrame() end
    return take(name)
end

-- Whether the player is busy with something else: then no step grows impatient.
local function isBusy()
    -- Not every desktop tells when its window is the front one again.
    if Input.PointerWentDown then isAway = false end
    return isAway or Input.IsPointerDown or SettingsPanel.node or GuideSkipPanel.node
end

-- Rowan says something, with a hop.
local function say(text)
    GuidePanel:say(text)
    GuideFigures.hop(ROWAN)
    Sound.play("place_bench")
end

-- Says what needs no answer; a click brings the next.
local function tellOnly(text)
    say(text)
    local left = SPEECH
    repeat left = left - nextFrame() until left <= 0 or Input.PointerWentDown
end

-- Asks the player to do something, until it is done.
-- step: "text" and "plain" text; "lit" places, until others are; "way" that the hand shows, at once unless "isAlone";
-- isDone(), isWrong(): whether it was, or something else was tried, since the last frame; "hint" answers the latter
local function ask(step)
    local idle, wrong, isDone = 0, 0, false
    forget()
    say(step.text)
    GuidePanel:light(step.lit)
    if not step.isAlone then GuidePanel:showWay(step.way) end
    while not isDone and idle < DO_IT and wrong < MOST_WRONG do
        local before, seconds = idle, nextFrame()
        if not isBusy() then idle = idle + seconds end
        isDone = step.isDone()
        if isDone then
            -- The rest has no time any more.
        elseif step.isWrong and step.isWrong() then
            idle, wrong = 0, wrong + 1
            -- Without a hop: he may be on his way back.
            GuidePanel:say(step.hint)
            GuidePanel:showWay(step.way)
        elseif before < REMIND and idle >= REMIND then
            if step.way.from.hero then GuideFigures.hop(step.way.from.hero) end
            GuidePanel:showWay(step.way)
        elseif before < EXPLAIN and idle >= EXPLAIN and step.plain then
            say(step.plain)
        end
    end

    if not isDone then
        -- He may still be on his way back from the last wrong try.
        GuidePanel:say("guide_self")
        GuidePanel:showWay(step.way)
        pause(SHOW)
    end
    GuidePanel:showWay(nil)
end

-- Asks the player to carry a hero from the bench to a cell.
local function askToPlace(step, hero, cell, count)
    Guide.drag = { endGridIndex = cell }
    GuideServer.light(cell)
    step.hint = "guide_wrong"
    step.lit, step.way = { { hero = hero }, { cell = cell } }, { from = { hero = hero }, to = { cell = cell }, thing = "rowan" }

    function step.isDone()
        local taken, up = take("onRoleDragTransform"), take("guideCSBattleActionUpRole")
        if taken then
            GuideFigures.stop(taken.serverId)
            Sound.play("drag_start")
        end
        if up and up[1] == hero then return true end
        -- Another one was carried away: it goes back to its place.
        if up or take("guideCSBattleActionDownRole") then GuideServer.place(ROWAN, HIS_CELL, 1) end
        return false
    end

    function step.isWrong()
        local dropped = take("onRoleDragEndTransform")
        -- Who only puts him back by a key hasn't tried yet.
        return dropped and dropped ~= true
    end

    ask(step)
    Guide.drag = nil
    GuideServer.unlight()
    GuideServer.place(hero, cell, count)
    Sound.play("place")
end

-- Lets Rowan fight, the player's figure strike the rival's down to a health, and Rowan walk back.
local function fight(round)
    local own = FIGHTS[round]
    GuidePanel:light(nil)
    GuideServer.meet(round, HIS_CELL)
    Sound.play("round_start")
    say(own.before)
    pause(MEET)
    GuideServer.enter(Stage.FIGHT, 30, round)
    pause(TO_FIRST_STEP - MEET)
    GuidePanel:say(nil)
    waitFor("guideCSBattleRoundResult", LONGEST_FIGHT)
    pause(LAST_FALL)

    GuidePanel:learn(own.learnt)
    GuideServer.strike(own.health, 10)
    say(own.after)
    if round == #FIGHTS then
        GuideThings.celebrate()
        Sound.play("win")
    end
    pause(STRIKE)
    GuideServer.endFight()
    GuideServer.enter(Stage.FIGHT_END, 3, round)
    GuideFigures.walk(ROWAN, Cells.placeOf(HIS_CELL), WALK)
    pause(WALK)
    GuideServer.enter(Stage.PREPARE, 30, round + 1)
end

-- Deals a card of Rowan's kind; a click brings him to a place of the bench.
local function deal(text, hero, place)
    GuideThings.deal()
    Sound.play("card_flip")
    ask { text = text, lit = { { thing = "card" } }, way = { from = { thing = "card" } }, isDone = function() return take("card") end }
    GuideThings.giveCard()
    GuideServer.bring(hero, place)
    Sound.play("place_bench")
end

-- ---- The story ----

local function tell()
    Load.ahead { GuidePanel.template, table.unpack(GuidePanel:needs()) }
    GuideServer.open()
    waitFor("loadCopySceneComplete")
    HallPanel:vanish()
    GuideServer.begin()
    GuideServer.enter(Stage.PREPARE, 60, 1)
    GuidePanel:open()
    repeat nextFrame() until GuidePanel.widgets

    -- Rowan, the player's first hero, comes and introduces himself.
    GuideServer.bring(ROWAN, 0)
    GuideFigures.fall(ROWAN)
    GuidePanel:light { { hero = ROWAN } }
    tellOnly("guide_hello")

    askToPlace({ text = "guide_drag", plain = "guide_drag_how" }, ROWAN, HIS_CELL, 1)
    GuidePanel:learn("placed")

    fight(1)

    -- What the enemy has left: a sword.
    GuideServer.dropSword()
    GuideThings.showSword()
    ask { text = "guide_sword", lit = { { thing = "sword" } }, way = { from = { thing = "sword" } }, isDone = function() return take("sword") end }
    GuideServer.pickUpSword()
    GuideThings.takeSword()
    Sound.play("coin")
    pause(0.6)
    ask {
        text = "guide_equip", plain = "guide_equip_how", hint = "guide_equip_how", lit = { { thing = "bag" }, { hero = ROWAN } },
        way = { from = { thing = "bag" }, to = { hero = ROWAN }, thing = "sword" },
        isDone = function() return take("worn") end, isWrong = function() return take("missed") end,
    }
    GuideThings.giveSword()
    GuideServer.wearSword()
    Sound.play("blade")
    GuidePanel:learn("equipped")
    pause(1)

    -- Three Rowans become one.
    deal("guide_card", SECOND, 1)
    askToPlace({ text = "guide_second", plain = "guide_second_how", isAlone = true }, SECOND, NEXT_CELL, 2)
    deal("guide_third", THIRD, 2)
    pause(0.6)
    GuidePanel:light { { hero = ROWAN, size = 2 } }
    pause(GuideFigures.gather({ SECOND, THIRD }, ROWAN))
    GuideServer.join()
    Sound.play("star_up")
    GuidePanel:learn("star")
    LuaCallCS.onLuaGetRole(ROWAN):win()
    tellOnly("guide_star")

    fight(2)
    GuideThings.offerNext()
    say("guide_gold")
    Sound.play("coin")
end

function GuideSteps.start()
    forget()
    story = coroutine.create(tell)
    GuideSteps.goOn(0)
end

function GuideSteps.stop()
    story = nil
end

-- Once a frame.
function GuideSteps.goOn(seconds)
    if not story or coroutine.status(story) == "dead" then return end
    local running = story
    local isWell, problem = coroutine.resume(running, seconds)
    if not isWell then error(debug.traceback(running, problem), 0) end
end
