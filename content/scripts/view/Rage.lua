-- Late in a fight every blow counts twice: the board glows, and the music presses on.
Rage = {}

local TEMPLATE, PARTS = "effect/rage", { "glow", "embers" }
-- Until the last ember has gone out.
local FADE_SECONDS = 2

-- What glows, none while there is no rage; and whether the music knows.
local node, isPressing

function Rage:show()
    local template = LuaCallCS.getAssetsById(TEMPLATE)
    if node or not template then return end

    node = template:Create()
    if not isPressing then Sound.play("music_rage") end
    isPressing = true
end

function Rage:hide()
    if not node then return end

    local ended = node
    node = nil
    for _, part in ipairs(PARTS) do ended:Child(part):Get(ParticleSystem):Stop() end
    Tweens.After(ended, FADE_SECONDS, function() ended:Destroy() end)
    -- When another board is shown, the rage only ends to begin again at once.
    Tweens.After(ended, 0, Rage.calmDown)
end

function Rage.calmDown()
    if node then return end

    isPressing = false
    -- After the fight another music plays.
    if Stage.now() == Stage.FIGHT then Sound.play("music_fight") end
end

Events.add("matchBegan", Rage, function() Load.ahead { TEMPLATE } end)
Events.add("showKuangbaoEffect", Rage, Rage.show)
Events.add("hideKuangbaoEffect", Rage, Rage.hide)
Events.add("fightEnded", Rage, Rage.hide)
Events.add("matchLeft", Rage, Rage.hide)
