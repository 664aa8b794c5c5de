-- Short messages that need no answer. They come one below the other and go by themselves.
-- Above all windows: a button on one may be what is answered.
Toast = Panel.new("ui/Toast", Layer.TOP)

local FADE_SECONDS = 0.25
local MOST = 3

-- Time to read: the bytes of a text go by what it says, in Chinese as in English.
local LEAST_SECONDS, SECONDS_EACH_BYTE = 2, 0.07

-- Said before the panel was there.
local waiting = {}

-- What is shown: a list of { text, node }, the oldest first.
local lines = {}

local function placeOf(key, value)
    for place, line in ipairs(lines) do
        if line[key] == value then return place end
    end
end

local function remove(place)
    table.remove(lines, place).node:Destroy()
end

function showTween(text)
    -- It needs no server.
    if Guide.isRunning then return end
    table.insert(waiting, text)
    if Toast.widgets then Toast:sayAll() else Toast:open() end
end

-- What the player wanted can't be done.
function Toast.refuse(text)
    Sound.play("error")
    showTween(text)
end

function Toast:onOpen()
    self:sayAll()
end

function Toast:sayAll()
    for _, text in ipairs(waiting) do self:say(text) end
    waiting = {}
end

-- The same message again takes the place of the first.
function Toast:say(text)
    local same = placeOf("text", text)
    if same then remove(same) end
    if #lines == MOST then remove(1) end

    local prefab = self.widgets.prefab
    local node = prefab:Copy(prefab.Parent)
    node:Child("text"):Get(TextMulti).Content = text
    node:SetActive(true)
    table.insert(lines, { text = text, node = node })

    Motion.fadeIn(node, FADE_SECONDS)
    Tweens.Value(node, 1, 0, FADE_SECONDS, function(alpha) node:Get(CanvasGroup).Alpha = alpha end)
        :SetDelay(math.max(LEAST_SECONDS, #text * SECONDS_EACH_BYTE))
        :OnComplete(function() remove(placeOf("node", node)) end)
end
