-- Short messages that need no answer. They come one below the other and go by themselves.
-- Above all windows: a button on one may be what is answered.
Toast = Panel.new("ui/Toast", Layer.TOP)

local FADE_SECONDS = 0.25
local MOST = 3

-- Time to read: the bytes of a text go by what it says, in Chinese as in English.
local LEAST_SECONDS, SECONDS_EACH_BYTE = 2, 0.07

-- Said, and not shown yet.
local waiting = {}

-- What is shown: a list of { text, node, seconds }, the oldest first. So long it stays.
local lines = {}

local function placeOf(text)
    for place, line in ipairs(lines) do
        if line.text == text then return place end
    end
end

local function remove(place)
    table.remove(lines, place).node:Destroy()
end

function showTween(text)
    -- It needs no server.
    if Guide.isRunning then return end
    table.insert(waiting, text)
    if not Toast.widgets then Toast:open() end
end

-- What the player wanted can't be done.
function Toast.refuse(text)
    Sound.play("error")
    showTween(text)
end

-- Each frame. What is covered can't be read: it waits, and so does its end.
function Toast:step(seconds)
    if not self.widgets or #waiting + #lines == 0 or BindlerCommon.instance.uiRoot.loadingPanel.IsActive then return end
    for _, text in ipairs(waiting) do self:say(text) end
    waiting = {}
    for place = #lines, 1, -1 do self:age(place, seconds) end
end

function Toast:age(place, seconds)
    local line = lines[place]
    line.seconds = line.seconds - seconds
    if line.seconds <= 0 then remove(place)
    elseif line.seconds < FADE_SECONDS then line.node:Get(CanvasGroup).Alpha = line.seconds / FADE_SECONDS end
end

-- The same message again takes the place of the first.
function Toast:say(text)
    local same = placeOf(text)
    if same then remove(same) end
    if #lines == MOST then remove(1) end

    local prefab = self.widgets.prefab
    local node = prefab:Copy(prefab.Parent)
    node:Child("text"):Get(TextMulti).Content = text
    node:SetActive(true)
    table.insert(lines, { text = text, node = node, seconds = math.max(LEAST_SECONDS, #text * SECONDS_EACH_BYTE) + FADE_SECONDS })
    Motion.fadeIn(node, FADE_SECONDS)
end
