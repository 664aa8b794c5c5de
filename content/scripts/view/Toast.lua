-- Short messages that need no answer. They come one below the other and go by themselves.
-- Above all windows: a button on one may be what is answered.
Toast = Panel.new("ui/Toast", Layer.TOP)

local STAY_SECONDS, FADE_SECONDS = 2, 0.25

-- Said before the panel was there.
local waiting = {}

function showTween(text)
    table.insert(waiting, text)
    if Toast.widgets then Toast:sayAll() else Toast:open() end
end

function Toast:onOpen()
    self:sayAll()
end

function Toast:sayAll()
    for _, text in ipairs(waiting) do self:say(text) end
    waiting = {}
end

function Toast:say(text)
    local prefab = self.widgets.prefab
    local line = prefab:Copy(prefab.Parent)
    line:Child("text"):Get(TextMulti).Content = text
    line:SetActive(true)

    local group = line:Get(CanvasGroup)
    group.Alpha = 0
    Tweens.Value(line, 0, 1, FADE_SECONDS, function(alpha) group.Alpha = alpha end)
    Tweens.Value(line, 1, 0, FADE_SECONDS, function(alpha) group.Alpha = alpha end)
        :SetDelay(STAY_SECONDS)
        :OnComplete(function() line:Destroy() end)
end
