-- The guided first match: whether it runs, and what the program may ask about it. GuideSteps tells its story, GuideServer
-- says what the server would, and GuidePanel shows it.
--
-- "drag" is the cell of a step that wants a hero placed; at all other times the heroes stay where they are.
Guide = { isRunning = false, drag = nil }

local SEEN = "guideSeen"

local function keyOf()
    return SEEN .. User.info.uid
end

-- Not while others count on the player.
function Guide.isPossible()
    return not Match.isRunning and not Guide.isRunning and not MyTable.isSeeking and #MyTable.people == 0
end

-- Whether the player never had a match, and has seen this one; then a real one is next.
function Guide.isOver()
    return LuaCallCS.getLocalBool(keyOf()) and #User.matches == 0
end

-- Whether the player's next match is the guided one: on an account's first.
function Guide.isDue()
    return Guide.isPossible() and not LuaCallCS.getLocalBool(keyOf()) and #User.matches == 0
end

function Guide.start()
    if not Guide.isPossible() then return end
    Guide.isRunning = true
    LuaCallCS.dispatchEventToCs("requestSDK", "enterGuide")
    GuideSteps.start()
end

-- From any step: nothing of it goes on, and the player is in the hall again.
function Guide.leave()
    if not Guide.isRunning then return end
    LuaCallCS.saveLocalBool(keyOf(), true)
    GuideSteps.stop()
    Guide.isRunning, Guide.drag = false, nil
    Match.leave()
end

-- ---- What the program asks ----

function GetIsFightGuiding()
    return Guide.isRunning
end

-- Whether the player may only do what a step asks for.
function GetIsFightGuidingLimit()
    return Guide.isRunning
end

function GetIsDragRoleGuiding()
    return Guide.drag ~= nil
end

-- A table with "endGridIndex".
function GetDragRoleGuideData()
    return Guide.drag
end

-- No step lets the player join heroes by hand.
function GetIsUpgradeRoleGuiding()
    return false
end
